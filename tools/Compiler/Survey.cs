/*
 * Measures the melody of each song once, then writes one table per instrument with a row per
 * level, the songs that stray from their level's median, and at the end the quickest leaps of the
 * guitar songs. Pieces that aren't songs are left out. Levels are handled in ascending order,
 * because the count of new chords builds on the levels before.
 */
using System.Globalization;

namespace Quenta.Compiler;

/// <summary>Prints how hard the songs of each level are, and lists songs that don't fit. The figures of a level are medians.</summary>
public static class Survey
{
    // A song is listed if it is this many times as hard, or as easy, as the median of its level.
    private const double StandsOut = 1.3;
    private const int Leaps = 20;

    private sealed record Song(Piece Piece, Demand Demand);

    public static void Write(IEnumerable<Piece> pieces, TextWriter text)
    {
        var songs = pieces.Where(piece => piece.IsSong).Select(piece => new Song(piece, Demand.Of(piece.Melody.Score))).ToArray();
        foreach (var instrument in songs.GroupBy(song => song.Piece.Instrument))
        {
            Line($"{instrument.Key}\nlevel  songs  strikes/s  slowest  quickest  notes/strike  leaps  stretch  demand  bars  new chords");
            // Shared by all levels of one instrument: Add returns true only the first time, so a
            // chord counts for the lowest level that uses it. If C appears at levels 1 and 2, only
            // level 1 counts it.
            var known = new HashSet<string>();
            var levels = instrument.GroupBy(song => song.Piece.Level).OrderBy(level => level.Key).ToArray();
            foreach (var level in levels)
            {
                // Sorted, so that the first is the slowest and the last the quickest. A group has
                // at least one song, so both exist.
                var speeds = level.Select(song => song.Demand.Speed).Order().ToArray();
                var chords = level.SelectMany(song => song.Piece.Melody.Score.Onsets.Concat(song.Piece.Rhythm is { Drills.Count: > 0 } rhythm ? rhythm.Score.Onsets : []))
                    .Where(onset => onset.Notes.Count > 1 && onset.Chord != "").Select(onset => onset.Chord).Distinct().Count(known.Add);
                Line($"{level.Key,5}  {speeds.Length,5}  {Middle(level, song => song.Demand.Speed),9:0.0}  {speeds[0],7:0.0}  {speeds[^1],8:0.0}  {Middle(level, song => song.Demand.Voices),12:0.0}  {Middle(level, song => song.Demand.Leaps),5:0.0}  {Middle(level, song => song.Demand.Stretch),7:0.0}  {Middle(level, song => song.Demand.Total),6:0.0}  {Middle(level, song => song.Piece.Melody.Score.Bars),4:0}  {chords,10}");
            }

            Line($"\nWhat stands out on the {instrument.Key}:");
            foreach (var level in levels)
            {
                // With a median of 10, songs above 13 or below about 7.7 are listed.
                var middle = Middle(level, song => song.Demand.Total);
                foreach (var (piece, demand) in level.Where(song => song.Demand.Total > middle * StandsOut || song.Demand.Total < middle / StandsOut).OrderBy(song => song.Demand.Total))
                    Line($"{piece.Level,5}  {piece.Number,5} {piece.Name}: {demand.Total / middle:0.0} times as hard as its level; {demand.Speed:0.0} strikes/s, {demand.Voices:0.0} notes each, leaps {demand.Leaps:0.0}, stretch {demand.Stretch:0.0}");
            }
            Line($"");
        }

        Line($"The quickest leaps on the neck:");
        // Sorting comes first, so Take keeps the quickest. Leaps of the same piece with equal way
        // and time give one line, however often the passage returns.
        foreach (var (piece, leap) in songs.Where(song => Leap.IsGuitar(song.Piece.Melody.Score)).SelectMany(song => Leap.Of(song.Piece.Melody.Score), (song, leap) => (song.Piece, Leap: leap))
            .OrderByDescending(leap => leap.Leap.Speed).DistinctBy(leap => (leap.Piece.Number, leap.Leap.Way, leap.Leap.Seconds)).Take(Leaps))
            Line($"{piece.Level,5}  {piece.Number,5} {piece.Name}, bar {leap.At / piece.Melody.Score.Meter.Bar + 1}: {leap.Way} frets in {leap.Seconds:0.00} s");

        // Takes a FormattableString so that numbers get a decimal point on every computer. A plain
        // string doesn't convert to it, which is why even fixed texts are written with a dollar
        // sign.
        void Line(FormattableString line) => text.WriteLine(line.ToString(CultureInfo.InvariantCulture));
    }

    private static double Middle(IEnumerable<Song> songs, Func<Song, double> figure)
    {
        // For an even count this is the upper of the two middle values: of four songs, the third.
        // An empty sequence would throw.
        var sorted = songs.Select(figure).Order().ToArray();
        return sorted[sorted.Length / 2];
    }
}
