using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests;

/// <summary>
/// A program just installed and started: nothing stored, the play state at its defaults, and a clock that stands still.
/// Dispose of it, and nothing remains for the next test.
/// </summary>
public sealed class Installation : IDisposable
{
    private static readonly List<(FieldInfo Field, object? Value)> Defaults = [];

    private readonly ManualClock _clock = new();

    public Installation(string now = "2024-03-07 12:00")
    {
        FrameTime.Clock = _clock;
        SetNow(now);
        Device.Settings = new MemorySettings();
        Device.RunRecord = new MemorySettings();
        Device.Players = new MemorySettings();
        Device.Credentials = new MemoryCredentials();
        Device.System = new PlainSystem();
        Restart();
    }

    public void SetNow(string now) => _clock.SetNow(DateTime.Parse(now, CultureInfo.InvariantCulture));

    /// <summary>What happens when the program ends and starts again: only what was stored remains.</summary>
    public void Restart()
    {
        ProgressStore.Flush();
        foreach (var (field, value) in Defaults) field.SetValue(null, value);
    }

    public void Dispose()
    {
        Restart();
        Device.Settings = new MemorySettings();
        Device.RunRecord = new MemorySettings();
        Device.Players = new MemorySettings();
        Device.Credentials = new MemoryCredentials();
        Device.System = new PlainSystem();
        FrameTime.Clock = new SystemClock();
    }

    [ModuleInitializer]
    internal static void RememberDefaults()
    {
        const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var type in typeof(GameInfo).Assembly.GetTypes().Where(type => type.Namespace is "Quenta.Foundation" or "Quenta.Backend" && !type.ContainsGenericParameters))
            foreach (var field in type.GetFields(Statics).Where(field => !field.IsInitOnly && !field.IsLiteral))
                Defaults.Add((field, field.GetValue(null)));
    }
}
