/*
 * Runs the compiler from the command line: the shape of the arguments picks one task, which builds
 * a workshop on the content and prints pieces, writes a MIDI file, surveys the levels or writes
 * the catalogue. The exit code is 0 on success, 1 after a reported error and 2 when the arguments
 * fit no task. A FormatException or AggregateException becomes lines on the error stream; other
 * exceptions pass through.
 */
using System.Globalization;
using Quenta.Compiler;

try
{
    switch (args)
    {
        // Without a number after --show this case fails, and the folder case refuses the dash, so
        // the usage text appears.
        case [var content, "--show", .. { Length: > 0 } numbers]:
            var workshop = new Workshop(content);
            foreach (var number in numbers) Show(Piece(workshop, number));
            return 0;
        case [var content, "--play", var number, var path]:
            // The piece is made before the file is created, so a piece that fails leaves an
            // existing file untouched.
            var piece = Piece(new(content), number);
            using (var file = File.Create(path)) Midi.Write(piece, file);
            return 0;
        case [var content, "--levels"]:
            Survey.Write(new Workshop(content).MakeAll(), Console.Out);
            return 0;
        case [var content, var folder] when !folder.StartsWith('-'):
            Catalogue.Write(new Workshop(content).MakeAll(), folder);
            return 0;
        default:
            Console.Error.WriteLine("""
                Quenta.Compiler CONTENT OUTPUT               makes the catalogue files
                Quenta.Compiler CONTENT --show NUMBER ...    prints pieces as tablature
                Quenta.Compiler CONTENT --play NUMBER FILE   writes a piece as a MIDI file
                Quenta.Compiler CONTENT --levels             says how hard the songs of each level are
                """);
            return 2;
    }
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

static Piece Piece(Workshop workshop, string number) => workshop.Piece(int.Parse(number, CultureInfo.InvariantCulture));

static void Show(Piece piece)
{
    Console.WriteLine($"{piece.Number} {piece.Title}, level {piece.Level}, {piece.Melody.Score.Tempo} a minute\n{Tablature.Of(piece.Melody.Score)}");
    foreach (var (drill, i) in piece.Melody.Drills.Select((drill, i) => (drill, i))) Console.WriteLine($"drill {i} {drill.Section}\n{Tablature.Of(drill)}");
    if (piece.Rhythm is { } rhythm) Console.WriteLine($"chords, {rhythm.Drills.Count} drills\n{Tablature.Of(rhythm.Score)}");
}
