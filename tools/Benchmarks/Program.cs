using System.Reflection;
using Quenta.Audio;
using Quenta.Benchmarks;
using Quenta.Platform;
using Quenta.Tests;

// benchmarks [--once] [WORD]   measures every figure whose name contains the word
//
// Every public static method without parameters in Figures/ is a figure; it prints its result with Measure. With --once, each one
// runs only briefly, to see that it still works: the times mean little.
#if DEBUG
Console.Error.WriteLine("These figures are from a debug build. Use -c Release.");
#endif
var words = args.ToList();
Measure.IsBrief = words.Remove("--once");
var figures =
    from type in Assembly.GetExecutingAssembly().GetTypes()
    where type.Namespace == "Quenta.Benchmarks.Figures" && type.IsPublic
    from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public)
    where method.GetParameters().Length == 0
    let name = $"{type.Name}.{method.Name}"
    where words.Count == 0 || name.Contains(words[0], StringComparison.OrdinalIgnoreCase)
    orderby name
    select (name, method);
var failed = 0;
foreach (var (name, method) in figures)
{
    Console.WriteLine(name);
    // Nothing remains from the figure before.
    using var installation = new Installation();
    try
    {
        method.Invoke(null, null);
        if (Measure.IsBrief) Console.WriteLine($"passed: {name}");
    }
    catch (TargetInvocationException error)
    {
        failed++;
        Console.WriteLine($"{error.InnerException}\nfailed: {name}");
    }
    AudioController.StopMic();
    (Device.Audio, Device.Microphone, Device.Web) = (new SilentAudioOutput(), new NoMicrophone(), new NoWeb());
}
return failed > 0 ? 1 : 0;
