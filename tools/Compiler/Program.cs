using System.Globalization;
using Quenta.Compiler;

if (args is not [var content, ..] || args is not [_, _] and not [_, "--show", ..])
{
    Console.Error.WriteLine("""
        Quenta.Compiler CONTENT OUTPUT               makes the catalogue files
        Quenta.Compiler CONTENT --show NUMBER ...    prints pieces as tablature
        """);
    return 2;
}

try
{
    var workshop = new Workshop(content);
    if (args[1] != "--show") Catalogue.Write(workshop.MakeAll(), args[1]);
    else foreach (var number in args[2..]) Show(workshop.Piece(int.Parse(number, CultureInfo.InvariantCulture)));
    return 0;
}
catch (AggregateException faults)
{
    foreach (var fault in faults.InnerExceptions) Console.Error.WriteLine("error: " + fault.Message);
    return 1;
}
catch (FormatException fault)
{
    Console.Error.WriteLine("error: " + fault.Message);
    return 1;
}

static void Show(Piece piece)
{
    Console.WriteLine($"{piece.Number} {piece.Title}, level {piece.Level}, {piece.Melody.Score.Tempo} a minute\n{Tablature.Of(piece.Melody.Score)}");
    foreach (var (drill, i) in piece.Melody.Drills.Select((drill, i) => (drill, i))) Console.WriteLine($"drill {i} {drill.Section}\n{Tablature.Of(drill)}");
    if (piece.Rhythm is { } rhythm) Console.WriteLine($"chords, {rhythm.Drills.Count} drills\n{Tablature.Of(rhythm.Score)}");
}
