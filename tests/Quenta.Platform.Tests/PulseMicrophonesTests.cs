/*
 * Checks how PulseMicrophones follows a real PulseAudio server that starts, gains and loses a
 * source, and stops. The test starts the server as a child process with its socket in a temporary
 * folder and sends it commands through standard input. One PulseMicrophones lives through two such
 * rounds, so it has to connect again by itself. PulseFact skips the test where PulseAudio isn't
 * installed.
 */
using System.Diagnostics;

namespace Quenta.Platform.Tests;

/// <summary>Uses a separate PulseAudio server without any devices.</summary>
public sealed class PulseMicrophonesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private Process? _server;

    private string Socket => Path.Combine(_folder, "socket");

    /// <summary>
    /// The server goes first, since it keeps its socket and other files in the folder.
    /// </summary>
    public void Dispose()
    {
        StopServer();
        Directory.Delete(_folder, recursive: true);
    }

    [PulseFact]
    public void Loudspeakers_that_can_be_recorded_are_no_microphone()
    {
        // The server may start later than the program, and start again.
        using var microphones = new PulseMicrophones(Socket);
        for (var start = 0; start < 2; start++)
        {
            StartServer();
            // The null sink brings a monitor source, which can be recorded but is no microphone.
            // The sine source counts as one.
            Expect(false);
            _server!.StandardInput.WriteLine("load-module module-sine-source");
            Expect(true);
            _server.StandardInput.WriteLine("unload-module module-sine-source");
            Expect(false);
            StopServer();
            // Without a server nothing is known about the devices, and microphones are then
            // reported as there.
            Expect(true);
        }

        // News from the server arrives with a delay, so this polls for up to a minute instead of
        // checking once.
        void Expect(bool areThere) => Assert.True(SpinWait.SpinUntil(() => microphones.AreThere == areThere, TimeSpan.FromMinutes(1)));
    }

    private void StartServer()
    {
        var start = new ProcessStartInfo("pulseaudio") { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true };
        // Keeps the server's state and runtime files away from those of the user's own server.
        start.Environment["XDG_RUNTIME_DIR"] = start.Environment["HOME"] = _folder;
        // The program doesn't share memory with its server, either.
        foreach (var word in new[] { "-n", "-C", "--disable-shm=yes", "--daemonize=no", "--use-pid-file=no", "--exit-idle-time=-1", "-L", $"module-native-protocol-unix auth-anonymous=1 socket={Socket}", "-L", "module-null-sink" })
            start.ArgumentList.Add(word);
        _server = Process.Start(start)!;
        // The output is read and dropped, because a full pipe would block the server.
        _server.OutputDataReceived += (_, _) => { };
        _server.ErrorDataReceived += (_, _) => { };
        _server.BeginOutputReadLine();
        _server.BeginErrorReadLine();
    }

    private void StopServer()
    {
        // Does nothing when no server runs, so Dispose can call it after the test has already
        // stopped the server, or when it failed halfway.
        _server?.Kill();
        _server?.WaitForExit();
        _server?.Dispose();
        _server = null;
    }

    private sealed class PulseFactAttribute : FactAttribute
    {
        public PulseFactAttribute()
        {
            // Setting Skip in the constructor makes xUnit report the test as skipped instead of
            // failing to start the program.
            if (!(Environment.GetEnvironmentVariable("PATH") ?? "").Split(':').Any(folder => File.Exists(Path.Combine(folder, "pulseaudio")))) Skip = "Needs PulseAudio.";
        }
    }
}
