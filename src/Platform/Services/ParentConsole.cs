using System.Runtime.InteropServices;

namespace Quenta.Platform;

/// <summary>The console from which the program was started. On Windows, a program with windows of its own isn't connected to it.</summary>
public static partial class ParentConsole
{
    private const uint Parent = uint.MaxValue;

    /// <summary>Call this before anything is printed. Output that goes to a file or another program stays there.</summary>
    public static void Attach()
    {
        if (OperatingSystem.IsWindows() && Console.OpenStandardOutput() == Stream.Null) AttachConsole(Parent);
    }

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(uint process);
}
