using System.Reflection;

// benchmarks [WORD]   measures every figure whose name holds the word
//
// Every public static method in Figures/ without parameters is one; it says what it found with Measure.
#if DEBUG
Console.Error.WriteLine("These are the figures of a debug build. Say -c Release.");
#endif
var figures =
    from type in Assembly.GetExecutingAssembly().GetTypes()
    where type.Namespace == "Quenta.Benchmarks.Figures" && type.IsPublic
    from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public)
    where method.GetParameters().Length == 0
    let name = $"{type.Name}.{method.Name}"
    where args.Length == 0 || name.Contains(args[0], StringComparison.OrdinalIgnoreCase)
    orderby name
    select (name, method);
foreach (var (name, method) in figures)
{
    Console.WriteLine(name);
    method.Invoke(null, null);
}
