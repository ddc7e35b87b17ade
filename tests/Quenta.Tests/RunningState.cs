/*
 * Notes the values of the writable static fields in Quenta.Foundation and Quenta.Backend before
 * other code of this assembly runs, and writes them back in Forget, which imitates a new start
 * within the same process.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using Quenta.Foundation;

namespace Quenta.Tests;

/// <summary>The program's state in static fields. The gallery uses this file, too.</summary>
internal static class RunningState
{
    /// <summary>
    /// Holds references, not copies: an object that was changed in place stays changed after
    /// Forget.
    /// </summary>
    private static readonly List<(FieldInfo Field, object? Value)> Defaults = [];

    /// <summary>Ends the program: only stored data remains.</summary>
    public static void Forget()
    {
        // Has to come first, while the fields still hold the state of this run.
        ProgressStore.Flush();
        foreach (var (field, value) in Defaults) field.SetValue(null, value);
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
