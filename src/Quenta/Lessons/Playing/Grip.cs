using Quenta.Audio;
using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>
/// Detects whether a chord is held correctly. The possible mistakes are known: a finger is missing or a fret off, or a string doesn't
/// sound. So each note must be clearer than its own mistakes, and clear enough among the other notes. Strings that don't belong to the
/// chord may sound, too.
/// </summary>
internal sealed class Grip
{
    /// <summary>How clear a note must be.</summary>
    private const double Clear = .07;

    /// <summary>How much other sounds raise that requirement.</summary>
    private const double Weight = 1.5;

    /// <summary>Above this share of the sound, the strings count as undisturbed. Clearer ones must not make up for one that is muted.</summary>
    private const double Undisturbed = .25;

    /// <summary>
    /// How strong a note must be beside its own mistakes. Overtones of a lower string can make a missing note look clear, but the
    /// wrong note is stronger then.
    /// </summary>
    private const float LeastBesideSlip = .8f;

    /// <summary>
    /// The same for a note that the chord also has an octave higher. The higher string takes half of its overtones, and a loud one most of
    /// its share, so this is all that such a note needs.
    /// </summary>
    private const float LeastUnderOctave = 1.3f;

    /// <summary>
    /// An open string that doesn't belong to the chord may sound an octave below one of its notes, and takes most of that note's overtones.
    /// This much of its share is returned to the note.
    /// </summary>
    private const float Returned = .3f;

    /// <summary>The share of the sound that must be new. Ringing strings can look like a new stroke when they beat or fade.</summary>
    private const float LeastNews = .25f;

    /// <summary>
    /// In a chord of at most this many notes, an open string may also sound two frets higher: that is how a power chord sounds when it is
    /// played one string too low. In larger chords, that pitch shares too many overtones with the other notes.
    /// </summary>
    private const int FewNotes = 3;

    /// <summary>
    /// In such a chord, each note also needs this part of the average share. Less can come from other notes with the same overtones, most of
    /// all for a missing root.
    /// </summary>
    private const float LeastOfAverage = .27f;

    /// <summary>It also needs this part of the share that it has two frets away, where the same shape is another power chord.</summary>
    private const float LeastBesideMoved = .5f;

    /// <summary>The share that even a silent pitch is assumed to have.</summary>
    private const float Faint = .001f;

    private readonly int _notes;
    private readonly int _strings;
    private readonly int[][] _slips;
    private readonly int[][] _moved;
    private readonly int[] _below;
    private readonly bool[] _isUnderOctave;
    private readonly StringMix _mix;

    public Grip(PlayStep step)
    {
        var lowest = step.Notes.Min(note => note.fret);
        int[] asked = [.. step.Notes.Select(note => note.pitchNumber).Distinct()];
        int[] strings = [.. asked.Union(Technical.OpenStrings)];
        var slips = step.Notes.Select(note => SlipsOf(note, lowest, asked.Length <= FewNotes).Except(asked).ToArray()).ToArray();
        int[][] moved = [.. asked.Select(pitch => asked.Length <= FewNotes ? new[] { pitch - 2, pitch + 2 }.Except(strings).ToArray() : [])];
        int[] pitches = [.. strings.Union(slips.Concat(moved).SelectMany(each => each))];
        _notes = asked.Length;
        _strings = strings.Length;
        _slips = [.. asked.Select(pitch => slips.Where((_, i) => step.Notes[i].pitchNumber == pitch).SelectMany(each => each).Select(slip => Array.IndexOf(pitches, slip)).ToArray())];
        _moved = [.. moved.Select(each => each.Select(pitch => Array.IndexOf(pitches, pitch)).ToArray())];
        _below = [.. asked.Select(pitch => asked.Contains(pitch - 12) ? -1 : Array.IndexOf(strings, pitch - 12))];
        _isUnderOctave = [.. asked.Select(pitch => asked.Contains(pitch + 12))];
        _mix = new StringMix(pitches);
    }

    /// <summary>The share of the chord's notes that are clear, from 0 to 1.</summary>
    /// <param name="sound">The sound since the stroke.</param>
    /// <param name="before">The sound before the stroke, of the same length.</param>
    public float Hear(ReadOnlySpan<float> sound, ReadOnlySpan<float> before)
    {
        _mix.Hear(sound, before);
        if (_mix.News < LeastNews) return 0;
        float notes = 0, strings = 0;
        for (var i = 0; i < _strings; i++) strings += _mix.Share(i);
        for (var i = 0; i < _notes; i++) notes += Share(i);
        var needed = Clear * notes / _notes / Math.Pow(Math.Min(strings, Undisturbed), Weight);
        var clear = 0;
        for (var i = 0; i < _notes; i++)
        {
            var slip = Faint;
            foreach (var other in _slips[i]) slip = Math.Max(slip, Share(other));
            var isClear = _isUnderOctave[i] ? Share(i) >= LeastUnderOctave * slip : Share(i) >= LeastBesideSlip * slip && Share(i) * Share(i) > needed * slip;
            if (isClear && !IsFromOthers(i, notes / _notes)) clear++;
        }
        return (float)clear / _notes;
    }

    /// <summary>Whether a note of a small chord is missing, and only seems to sound because other notes have the same overtones.</summary>
    private bool IsFromOthers(int note, float average)
    {
        if (_notes > FewNotes) return false;
        foreach (var other in _moved[note])
            if (Share(note) < LeastBesideMoved * Share(other)) return true;
        return Share(note) < LeastOfAverage * average;
    }

    private float Share(int index) =>
        _mix.Share(index) + Faint + (index < _notes && _below[index] >= 0 ? Returned * _mix.Share(_below[index]) : 0);

    /// <summary>Pitches of a string whose finger is missing or a fret off. If it is missing, a barre may press the string instead.</summary>
    private static int[] SlipsOf(InteractiveNote note, int lowestFret, bool isSmall) =>
        note.fret == 0 ? isSmall ? [note.pitchNumber + 1, note.pitchNumber + 2] : [note.pitchNumber + 1]
        : [note.pitchNumber - 1, note.pitchNumber + 1, note.pitchNumber - note.fret, note.pitchNumber - note.fret + lowestFret];
}
