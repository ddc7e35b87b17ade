using System.Globalization;
using Quenta.Compiler;

if (args is not ([_, _] or [_, "--show", _, ..] or [_, "--play", _, _]))
{
    Console.Error.WriteLine("""
        Quenta.Compiler CONTENT OUTPUT               makes the catalogue files
        Quenta.Compiler CONTENT --show NUMBER ...    prints pieces as tablature
        Quenta.Compiler CONTENT --play NUMBER FILE   writes a piece as a MIDI file
        """);
    return 2;
}

try
{
    var workshop = new Workshop(args[0]);
    if (args.Length == 2) Catalogue.Write(workshop.MakeAll(), args[1]);
    else if (args[1] == "--show") foreach (var number in args[2..]) Show(Piece(number));
    else
    {
        using var file = File.Create(args[3]);
        Midi.Write(Piece(args[2]), file);
    }
    return 0;

    Piece Piece(string number) => workshop.Piece(int.Parse(number, CultureInfo.InvariantCulture));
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
