using Quenta.Audio;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>
/// Decides whether a note that is due was struck. The strikes that the detector reports can also be ringing strings or overtones. So there
/// must first be a stroke, which counts for the notes that are due at that time, and then the right notes.
/// </summary>
internal sealed class StrokeJudge(HighwayState state)
{
    /// <summary>How many seconds earlier than its notes a stroke is detected.</summary>
    private const float Lead = .036f;

    // How clearly a single note was struck: the share of its harmonics that have grown, minus this weight for each halving of its strength
    // relative to the strongest struck note, because overtones are weaker.
    private const double Weight = .6;
    private const double Weakest = 1 / 8.0;
    private const double LeastClarity = .25;

    /// <summary>The share of harmonics that must have grown for the first note of a chord.</summary>
    private const double LeastOfChord = .1;

    // The share of the sound that must belong to the notes that are due: of the new sound for a single note, and of the whole sound for a
    // chord, whose strings may already ring. A voice or a band that happens to contain the right notes brings many other sounds.
    private const double LeastOfNew = .3;
    private const double LeastOfAll = .25;

    /// <summary>A chord also counts if this part of the new sound belongs to it. On a piano, held notes can be much louder.</summary>
    private const double LeastOfNewChord = .6;

    /// <summary>
    /// In a chord of at most this many notes, the fifth must have this part of the root's strength. Half of its overtones are also those of the
    /// root, which alone would make it ring, too.
    /// </summary>
    private const double LeastOfFifth = .5;
    private const int FewNotes = 3;
    private const int Fifth = 7;

    /// <summary>
    /// If a chord already rang, this share of the sound must be new, and this share of the new sound must belong to the chord. Ringing strings
    /// beat, which sounds like a weak stroke.
    /// </summary>
    private const double LeastAgain = .05;

    /// <summary>If both hands play while the highway waits, this share of the sound must be new.</summary>
    private const double LeastOfHand = .25;

    // If both hands play, lower notes are too faint to be heard beside the others, and higher ones have too few harmonics in the spectrum.
    private const int LowestOfTwoHands = 31;
    private const int HighestOfTwoHands = 90;

    private const float SameStart = .001f;

    /// <summary>The maximum duration of a strum in seconds. Its strings may cause several strokes.</summary>
    private const double Strum = .1;

    /// <summary>A stroke may be this many seconds closer to the last struck notes and still count for the next ones, because players are early or late.</summary>
    private const float Preference = .15f;

    /// <summary>The number of windows after a stroke that still contain older sound.</summary>
    private const int UntilNew = 3;

    /// <summary>The number of windows after a stroke in which a chord that already rang can count.</summary>
    private const int UntilOld = 7;

    /// <summary>The number of windows after a stroke in which a wrong note can be told. Later ones are old strings that beat.</summary>
    private const int UntilTold = 12;

    /// <summary>A note that is struck while it rings becomes this much louder.</summary>
    private const double LeastLouder = 1.5;

    /// <summary>How slowly the memory of a note's strength fades, per window. It must outlast a gap in the microphone's sound.</summary>
    private const double Fading = .97;

    private readonly NoteBands _due = new();
    private readonly HandJudge _hands = new(state);

    // The notes that rang in the last window, and in the window before the last stroke.
    private readonly bool[] _rang = new bool[DetectionOutput.NoteCount];
    private readonly bool[] _rangBefore = new bool[DetectionOutput.NoteCount];
    private int _sinceStroke;

    // How strong each note was recently, and before the last stroke.
    private readonly double[] _strength = new double[DetectionOutput.NoteCount];
    private readonly double[] _strengthBefore = new double[DetectionOutput.NoteCount];

    // The positions of the last struck notes and of those before, which may still be detected, and the time of the last stroke.
    private float _struck = float.NaN;
    private float _struckBefore = float.NaN;
    private double _time = double.NegativeInfinity;

    /// <summary>Call it when other notes replace those on the highway.</summary>
    public void Forget() => _struck = _struckBefore = float.NaN;

    /// <summary>Receives each window. A stroke in it counts for the notes that are due.</summary>
    public void Hear(in DetectionOutput heard)
    {
        var due = heard.isStroke ? Due() : float.NaN;
        var isNew = heard.isStroke && FrameTime.Now >= _time + StrumUntil(due);
        if (isNew)
        {
            (_struckBefore, _struck, _time) = (_struck, due, FrameTime.Now);
            _rang.CopyTo(_rangBefore, 0);
            _strength.CopyTo(_strengthBefore, 0);
        }
        _sinceStroke = isNew ? 0 : _sinceStroke + 1;
        heard.noteRingings.CopyTo(_rang, 0);
        for (var i = 0; i < _strength.Length; i++) _strength[i] = Math.Max(heard.noteMaxes[i], Fading * _strength[i]);
        _hands.Hear(heard, isNew);
    }

    /// <param name="heard">The newest window.</param>
    /// <param name="chord">All notes that are due at the same time, including this one.</param>
    public bool IsStruck(in DetectionOutput heard, NoteView note, List<NoteView> chord)
    {
        var i = note.noteObject.pitchNumber - DetectionOutput.LowestPitch;
        if (heard.noteAttacks.Length == 0) return i is >= 0 and < DetectionOutput.NoteCount && heard.noteStrikes[i];
        if (!WasStruck(note)) return false;
        _hands.Expect(note);
        if (!CanTell(note, _hands.AreBothDue)) return AreOthersStruck(chord, _hands.AreBothDue);

        // A player who has struck one note of a chord has struck all that ring.
        if (IsChordBegun(note)) return heard.noteRingings[i];
        // The strings of held keys beat, which looks like a stroke. While the highway waits, it would sooner or later count as the second hand's.
        if (_hands.AreBothDue) return heard.noteRingings[i] && (state.Setup.RunsOn || heard.newShare >= LeastOfHand) && _hands.IsStruck(heard);
        if (chord.Count == 1) return IsClear(heard, note.noteObject.pitchNumber);

        // The same chord rang already, so it may only ring on.
        if (Math.Abs(note.startPosition - _struck) < SameStart && MostRing(_rangBefore, chord) && !IsStruckAgain(heard, chord)) return false;

        // A voice or another chord may contain one of the notes, but hardly most of them.
        return heard.noteRingings[i] && heard.noteGrowths[i] >= LeastOfChord && MostRing(heard.noteRingings, chord) && HasItsFifth(heard.noteMaxes, chord)
            && (ShareOf(heard.noteSpectrum, chord) >= LeastOfAll || ShareOf(heard.newSound, chord) >= LeastOfNewChord);
    }

    /// <summary>
    /// The single note that was struck in place of this one, as clearly as the right one must be; null if there is none. Octaves don't count,
    /// because they may be overtones.
    /// </summary>
    public int? FindWrongNote(in DetectionOutput heard, NoteView due)
    {
        if (heard.noteAttacks.Length == 0 || _sinceStroke > UntilTold || !WasStruck(due)) return null;
        for (var pitch = DetectionOutput.LowestPitch; pitch < DetectionOutput.LowestPitch + DetectionOutput.NoteCount; pitch++)
            if ((pitch - due.noteObject.pitchNumber) % 12 != 0 && IsLouder(heard, pitch) && IsClear(heard, pitch)) return pitch;
        return null;
    }

    /// <summary>The wrong key that a pianist surely struck in place of this note. Null if there is none, and in all windows but one after a stroke.</summary>
    public int? FindSlip(in DetectionOutput heard, NoteView due) =>
        // In a quiet room, noise can look like a stroke, but no key rings.
        WasStruck(due) && _hands.FindSlip(due) is { } key && DetectionOutput.Reaches(key) && heard.noteRingings[key - DetectionOutput.LowestPitch] ? key : null;

    /// <summary>False for a note that only rings on. If the microphone loses a moment, it comes back like a stroke.</summary>
    private bool IsLouder(in DetectionOutput heard, int pitch) =>
        heard.noteMaxes[pitch - DetectionOutput.LowestPitch] >= LeastLouder * _strengthBefore[pitch - DetectionOutput.LowestPitch];

    /// <summary>Whether a single note was struck. Overtones and ringing strings aren't clear enough.</summary>
    private bool IsClear(in DetectionOutput heard, int pitch)
    {
        var i = pitch - DetectionOutput.LowestPitch;
        if (heard.noteAttacks[i] <= 0 || Clarity(heard, i) < LeastClarity) return false;
        _due.Clear();
        _due.Add(pitch);
        return _due.ShareOf(heard.newSound) >= LeastOfNew;
    }

    /// <summary>Whether a chord that already rang was struck again. Right after a stroke, a different chord can't be told from it.</summary>
    private bool IsStruckAgain(in DetectionOutput heard, List<NoteView> chord) =>
        _sinceStroke is >= UntilNew and <= UntilOld && heard.newShare >= LeastAgain && ShareOf(heard.newSound, chord) >= LeastAgain;

    /// <summary>The position of the notes that a stroke counts for now: the next ones if the highway waits, or else the nearest.</summary>
    private float Due()
    {
        var at = state.Line.Center + Lead * state.Line.Speed;
        var due = float.NaN;
        var least = float.PositiveInfinity;
        foreach (var note in state.Notes.InSight)
        {
            if (!state.Setup.RunsOn && note.state == NoteView.NoteState.Normal) return note.startPosition;
            var distance = Math.Abs(note.startPosition - at) + (WasStruck(note) ? Preference * state.Line.Speed : 0);
            if (distance < least) (least, due) = (distance, note.startPosition);
        }
        return due;
    }

    /// <summary>
    /// How many seconds another stroke still belongs to the last strum. After a single note, it is less, because the next note may follow at
    /// once.
    /// </summary>
    private double StrumUntil(float due)
    {
        var struck = 0;
        foreach (var note in state.Notes.InSight)
            if (Math.Abs(note.startPosition - _struck) < SameStart) struck++;
        return struck == 1 && due > _struck + SameStart ? Math.Min(Strum, (due - _struck) / state.Line.Speed / 2) : Strum;
    }

    private bool WasStruck(NoteView note) => Math.Abs(note.startPosition - _struck) < SameStart || Math.Abs(note.startPosition - _struckBefore) < SameStart;

    /// <summary>Whether the player has already hit another note of the chord. While the highway waits, that one is no longer due.</summary>
    private bool IsChordBegun(NoteView note)
    {
        foreach (var other in state.Notes.InSight)
            if (other != note && other.state != NoteView.NoteState.Normal && other.StartsWith(note) && other.IsInHandOf(note)) return true;
        return false;
    }

    private double ShareOf(double[] sound, List<NoteView> chord)
    {
        _due.Clear();
        foreach (var note in chord) _due.Add(note.noteObject.pitchNumber);
        return _due.ShareOf(sound);
    }

    /// <summary>False for dead notes and the outermost keys of a piano, which would never count.</summary>
    private static bool CanTell(NoteView note, bool areBothDue) =>
        DetectionOutput.Reaches(note.noteObject.pitchNumber) && (!areBothDue || note.noteObject.pitchNumber is >= LowestOfTwoHands and <= HighestOfTwoHands);

    /// <summary>A note that can't be told counts with the rest of its chord, or with any stroke if there is no rest.</summary>
    private static bool AreOthersStruck(List<NoteView> chord, bool areBothDue)
    {
        foreach (var note in chord)
            if (note.state == NoteView.NoteState.Normal && CanTell(note, areBothDue)) return false;
        return true;
    }

    private static bool MostRing(bool[] ringings, List<NoteView> chord)
    {
        int ringing = 0, reached = 0;
        foreach (var note in chord)
        {
            if (!DetectionOutput.Reaches(note.noteObject.pitchNumber)) continue;
            reached++;
            if (ringings[note.noteObject.pitchNumber - DetectionOutput.LowestPitch]) ringing++;
        }
        return 2 * ringing > reached;
    }

    private static bool HasItsFifth(double[] strengths, List<NoteView> chord)
    {
        if (chord.Count > FewNotes) return true;
        foreach (var root in chord)
            foreach (var note in chord)
                if (note.noteObject.pitchNumber == root.noteObject.pitchNumber + Fifth && StrengthOf(note) < LeastOfFifth * StrengthOf(root)) return false;
        return true;

        double StrengthOf(NoteView note) => DetectionOutput.Reaches(note.noteObject.pitchNumber) ? strengths[note.noteObject.pitchNumber - DetectionOutput.LowestPitch] : double.NaN;
    }

    private static double Clarity(in DetectionOutput heard, int i) =>
        heard.noteGrowths[i] + Weight * Math.Log2(Math.Clamp(heard.noteAttacks[i], Weakest, 1));
}
