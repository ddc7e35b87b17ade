/*
 * Plays a score several times with an uneven pianist, sends each take through the sound of one
 * room and the detector, and prints the share of notes that the referee accepts. The take number
 * seeds both the performance and the room, so a rerun repeats the same takes.
 */
using MeltySynth;
using Quenta.Audio;
using Quenta.MusicXML;
using Quenta.Platform;

namespace Quenta.Listen;

/// <summary>Measures how much of a score counts when a pianist plays it correctly. For music that the catalogue lacks, such as fast notes.</summary>
internal static class ScoreSurvey
{
    private const int Takes = 4;
    private const double LeadIn = .7;

    public static void Print(SoundFont font, string file)
    {
        var piece = ScoreSheet.Of(new Song(file), Foundation.Instrument.Piano) ?? throw new InvalidDataException($"There are no notes to play in {file}.");
        var notes = Referee.NotesOf(piece);
        // Negative if the piece starts at once: a first note at 0 s gives -0.7, so it sounds 0.7 s
        // into the recording and has room to come early.
        var begin = notes[0].startPosition / Referee.UnitsPerSecond - LeadIn;
        var strokes = notes.GroupBy(note => note.startPosition).Select(stroke => stroke.ToArray()).ToArray();
        var seconds = strokes[^1][0].startPosition / Referee.UnitsPerSecond - begin + 1;
        var counted = 0;
        for (var take = 0; take < Takes; take++)
        {
            var recording = new Musician(font, program: 0).Play(strokes, begin, seconds, new Random(take)).Recording;
            var heard = Room.All[0].Record(recording.ToMono(AudioController.sampleRate), take);
            counted += Referee.Judge(piece, begin, Hearing.Windows(heard)).Count(verdict => verdict.Counts);
        }
        Console.WriteLine($"{100.0 * counted / (Takes * notes.Length),5:0.0} % of {notes.Length} notes  {piece.DisplayName}");
    }
}
