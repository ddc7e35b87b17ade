using System.Diagnostics;

namespace Quenta.Platform.Tests;

/// <summary>Uses a separate PulseAudio server without any devices.</summary>
public sealed class PulseMicrophonesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly Process _server;

    public PulseMicrophonesTests()
    {
        var start = new ProcessStartInfo("pulseaudio") { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["XDG_RUNTIME_DIR"] = start.Environment["HOME"] = _folder;
        foreach (var word in new[] { "-n", "-C", "--daemonize=no", "--use-pid-file=no", "--exit-idle-time=-1", "-L", $"module-native-protocol-unix auth-anonymous=1 socket={Socket}", "-L", "module-null-sink" })
            start.ArgumentList.Add(word);
        _server = Process.Start(start)!;
        _server.OutputDataReceived += (_, _) => { };
        _server.ErrorDataReceived += (_, _) => { };
        _server.BeginOutputReadLine();
        _server.BeginErrorReadLine();
    }

    private string Socket => Path.Combine(_folder, "socket");

    public void Dispose()
    {
        _server.Kill();
        _server.WaitForExit();
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [PulseFact]
    public void Loudspeakers_that_can_be_recorded_are_no_microphone()
    {
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Socket), 5000));
        using var microphones = new PulseMicrophones(Socket);

        foreach (var (command, expected) in new[] { ("", false), ("load-module module-sine-source", true), ("unload-module module-sine-source", false) })
        {
            _server.StandardInput.WriteLine(command);
            Assert.True(SpinWait.SpinUntil(() => microphones.AreThere == expected, 5000), command);
        }
    }

    private sealed class PulseFactAttribute : FactAttribute
    {
        public PulseFactAttribute()
        {
            if (!(Environment.GetEnvironmentVariable("PATH") ?? "").Split(':').Any(folder => File.Exists(Path.Combine(folder, "pulseaudio")))) Skip = "Needs PulseAudio.";
        }
    }
}
