namespace Quenta.Compiler;

/// <summary>
/// Sets how loud each note is played. A score only says how loud a part is relative to the others. To sound natural, the first beat
/// is stronger, notes between the beats are softer, and each phrase gets louder toward its middle. In the end all pieces are
/// equally loud, however many notes they have.
/// </summary>
public static class Expression
{
    private const int Plain = 50;
    private const int Accented = 80;

    // The program's loudest velocity is 150, and it plays the player's part louder than the accompaniment.
    private const int Loudest = 150;
    private const double OwnPart = 1.43;

    private const double Power = 34000;
    private const double PowerBesideDrums = 26000;
    private const double LongestDecay = 0.5;

    public static Piece Play(Piece piece)
    {
        var power = Energy(piece.Melody.Score, OwnPart) + (piece.Rhythm is { } rhythm ? Energy(rhythm.Score, 1) : 0);
        var gain = Math.Clamp(Math.Sqrt((piece.Drums is null ? Power : PowerBesideDrums) * piece.Melody.Score.Seconds / power), 1.2, 2.9);
        return piece with { Melody = Play(piece.Melody, gain), Rhythm = piece.Rhythm is { } other ? Play(other, gain) : null };
    }

    private static Part Play(Part part, double gain) => new(Play(part.Score, gain), [.. part.Drills.Select(drill => Play(drill, gain))]);

    private static Score Play(Score score, double gain) => score with
    {
        Onsets = [.. score.Onsets.Select(onset => onset with { Notes = [.. onset.Notes.Select(note => note with { Velocity = Velocity(Own(onset, note) * gain * Weight(score.Meter, onset.At) * Swell(score, onset.At)) })] })],
    };

    // In steps of five: nobody hears the difference, and the files compress better.
    private static int Velocity(double loudness) => Math.Clamp((int)Math.Round(loudness / 5) * 5, 5, Loudest);

    // A string loses most of its sound within a second.
    private static double Energy(Score score, double volume) => score.Onsets.Sum(onset => onset.Notes.Sum(note =>
        Math.Pow(Own(onset, note) * volume, 2) * LongestDecay * (1 - Math.Exp(-note.Length * 60.0 / Score.Quarter / score.Tempo / LongestDecay))));

    // The more notes are played together, the softer each one is.
    private static double Own(Onset onset, Note note) => note.Velocity > 0 ? note.Velocity : (onset.Accent ? Accented : Plain) * Math.Pow(onset.Notes.Count, -0.25);

    private static double Weight(Meter meter, int at) =>
        at % meter.Bar == 0 ? 1.06 : meter.Beats % 2 == 0 && at % (meter.Bar / 2) == 0 ? 1.02 : at % (meter.BeatType == 8 ? 3 * meter.Beat : meter.Beat) == 0 ? 0.97 : 0.9;

    private static double Swell(Score score, int at)
    {
        var (from, to) = (0, score.Length);
        foreach (var end in score.PhraseEnds)
            if (end <= at) from = end;
            else
            {
                to = end;
                break;
            }
        return 0.94 + 0.12 * Math.Sin(Math.PI * (at - from) / (to - from));
    }
}
