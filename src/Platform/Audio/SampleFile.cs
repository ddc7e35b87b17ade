using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Quenta.Platform;

/// <summary>
/// The samples of a long sound, in a temporary file: five minutes would take fifty megabytes of memory. Any part can be read at any
/// time; parts not written yet are silent.
/// </summary>
internal sealed class SampleFile
{
    private readonly SafeFileHandle _file;

    public SampleFile()
    {
        var path = Path.Combine(Folder(), Path.GetRandomFileName());
        _file = File.OpenHandle(path, FileMode.CreateNew, FileAccess.ReadWrite, FileShare.None, FileOptions.DeleteOnClose);
        // Systems other than Windows keep a deleted file until it is closed, so not even a crash leaves it behind.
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

    // On most Linux systems /tmp is in memory.
    private static string Folder() => OperatingSystem.IsLinux() && Directory.Exists("/var/tmp") ? "/var/tmp" : Path.GetTempPath();
}
