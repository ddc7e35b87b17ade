using System.Reflection;

// benchmarks [WORD]   measures every figure whose name contains the word
//
// Every public static method without parameters in Figures/ is a figure; it prints its result with Measure.
#if DEBUG
Console.Error.WriteLine("These figures are from a debug build. Use -c Release.");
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
