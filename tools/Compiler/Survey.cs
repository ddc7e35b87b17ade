using System.Globalization;

namespace Quenta.Compiler;

/// <summary>Says in figures how hard the songs are, level by level. Each figure is the one in the middle of its level.</summary>
public static class Survey
{
    public static void Write(IEnumerable<Piece> pieces, TextWriter text)
    {
        foreach (var instrument in pieces.Where(piece => piece.IsSong).GroupBy(piece => piece.Instrument))
        {
            var isGuitar = instrument.Key == "guitar";
            text.WriteLine(instrument.Key);
            text.WriteLine("level  songs  tunes  strikes/s  slowest  quickest  notes/strike  bars  frets or keys  moves/bar  new chords");
            var known = new HashSet<string>();
            foreach (var level in instrument.GroupBy(piece => piece.Level).OrderBy(level => level.Key))
            {
                var scores = level.Select(piece => piece.Melody.Score).ToArray();
                var speeds = scores.Select(Speed).Order().ToArray();
                var chords = scores.SelectMany(score => score.Onsets).Concat(level.SelectMany(piece => piece.Rhythm is { Drills.Count: > 0 } rhythm ? rhythm.Score.Onsets : []))
                    .Where(onset => onset.Notes.Count > 1 && onset.Chord != "").Select(onset => onset.Chord).Distinct().Count(known.Add);
                text.WriteLine(string.Create(CultureInfo.InvariantCulture,
                    $"{level.Key,5}  {scores.Length,5}  {level.DistinctBy(piece => piece.Name).Count(),5}  {Middle(speeds),9:0.0}  {speeds[0],7:0.0}  {speeds[^1],8:0.0}  {Middle(scores.Select(Voices)),12:0.0}  {Middle(scores.Select(score => (double)score.Bars)),4:0}  {Middle(scores.Select(score => Span(score, isGuitar))),13:0}  {Middle(scores.Select(score => Moves(score, isGuitar))),9:0.0}  {chords,10}"));
            }
        }
    }

    /// <summary>Strikes a second, without the rests at both ends.</summary>
    public static double Speed(Score score) =>
        score.Onsets.Count < 2 ? 0 : (score.Onsets.Count - 1) * score.Tempo * Score.Quarter / 60.0 / (score.Onsets[^1].At - score.Onsets[0].At);

    private static double Voices(Score score) => score.Onsets.Average(onset => onset.Notes.Count);

    private static double Span(Score score, bool isGuitar)
    {
        var places = score.Onsets.SelectMany(onset => onset.Notes).Select(note => isGuitar ? note.Fret : note.Pitch).Where(place => place > 0).DefaultIfEmpty().ToArray();
        return places.Max() - places.Min() + 1;
    }

    // How often the hand goes to another place on the neck; on the piano, how often the right one leaps.
    private static double Moves(Score score, bool isGuitar)
    {
        var places = score.Onsets.SelectMany(onset => onset.Notes.Where(note => isGuitar ? note.Finger > 0 : note.Hand == 1).Take(1))
            .Select(note => isGuitar ? note.Fret - note.Finger : PianoFingering.Key(note.Pitch) - note.Finger).ToArray();
        return places.Zip(places.Skip(1)).Count(pair => Math.Abs(pair.First - pair.Second) > 1) / (double)score.Bars;
    }

    private static double Middle(IEnumerable<double> figures)
    {
        var sorted = figures.Order().ToArray();
        return sorted[sorted.Length / 2];
    }
}
