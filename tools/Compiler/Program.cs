using Quenta.Compiler;

if (args.Length != 2)
{
    Console.Error.WriteLine("Usage: Quenta.Compiler CONTENT-FOLDER OUTPUT-FOLDER");
    return 2;
}
var pieces = Order.Read(Path.Combine(args[0], "pieces.tsv")).AsParallel().AsOrdered().Select(Workshop.Make).ToArray();
Catalogue.Write(pieces, args[1]);
Console.WriteLine($"{pieces.Length} pieces");
return 0;
