using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Quenta.Platform;

/// <summary>
/// The samples of a long sound, in a file that goes with it: five minutes would take fifty megabytes of memory. Any part can be
/// read at any time; it is silent where nothing was written yet.
/// </summary>
internal sealed class SampleFile
{
    private readonly SafeFileHandle _file;

    public SampleFile()
    {
        var path = Path.Combine(Folder(), Path.GetRandomFileName());
        _file = File.OpenHandle(path, FileMode.CreateNew, FileAccess.ReadWrite, FileShare.None, FileOptions.DeleteOnClose);
        // There a file lives on without its name, and nothing is left behind even by a crash.
        if (!OperatingSystem.IsWindows()) File.Delete(path);
    }

    public void Write(ReadOnlySpan<short> samples, int at) => RandomAccess.Write(_file, MemoryMarshal.AsBytes(samples), (long)at * sizeof(short));

    public void Read(Span<short> samples, int at)
    {
        var bytes = MemoryMarshal.AsBytes(samples);
        for (int done = 0, count; done < bytes.Length; done += count)
        {
            count = RandomAccess.Read(_file, bytes[done..], (long)at * sizeof(short) + done);
            if (count > 0) continue;
            bytes[done..].Clear();
            return;
        }
    }

    // What most systems hold in /tmp is in memory after all.
    private static string Folder() => OperatingSystem.IsLinux() && Directory.Exists("/var/tmp") ? "/var/tmp" : Path.GetTempPath();
}
