using Quenta.Audio;

namespace Quenta.Lessons;

/// <summary>Detects whether a step was played.</summary>
/// <param name="ringTime">How many seconds a single note must ring, so that a muted one doesn't count.</param>
internal sealed class StepEar(double ringTime)
{
    /// <summary>Seconds for which a note still counts after it has faded. On the screen, a chord may be played string by string.</summary>
    private const double Memory = .625;

    /// <summary>Seconds after a stroke within which a note must become clear.</summary>
    private const double Latest = .3;

    /// <summary>How clear a note must be, in powers of two.</summary>
    private const double Clear = 1.8;

    /// <summary>A lower note with more than this share of the power explains the higher one as its overtone.</summary>
    private const double MostBelow = .45;

    /// <summary>The smallest share of new sound in a stroke on a string that rings already. Strings also swell by themselves, but less.</summary>
    private const double LeastNew = .25;

    /// <summary>After ringing for this many windows, a single note can be struck again.</summary>
    private const int LongRinging = 6;

    /// <summary>Seconds after a stroke until it counts as something else than the current step.</summary>
    private const double Patience = .8;

    /// <summary>Seconds after a right note in which a stroke can't be a wrong one: it may be the click that confirms the note.</summary>
    private const double TimeOfClick = .4;

    /// <summary>A note must ring for this many windows to be told from a noise.</summary>
    private const int LeastRinging = 5;

    /// <summary>Lower notes that have this one as an overtone: by an octave, a twelfth, and two octaves.</summary>
    private static readonly int[] Below = [12, 19, 24];

    // During continuous sounds, a note must ring for this many seconds, and a chord must stay clear for this many windows: only a
    // player who has found it holds it that long.
    private const double BustleRingTime = .45;
    private const int BustleWindows = 5;

    private readonly ChordEar _chord = new();
    private readonly Bustle _bustle = new();
    private readonly NoteMix _mix = new();
    private readonly Dictionary<int, double> _heardAt = [];
    private double _now;
    private double _strokeAt = double.NegativeInfinity;
    private double _newAt = double.NegativeInfinity;
    private double? _struckAt;
    private int _chordWindows;
    private double _judgedAt = double.PositiveInfinity;
    private double _rightAt = double.NegativeInfinity;
    private int? _ringing;

    /// <summary>How much of the step was played, from 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>The player has just played something else.</summary>
    public bool IsOther { get; private set; }

    /// <summary>The pitch of what was played instead; null if it was only a noise. For a chord, this can be any of its notes.</summary>
    public int? Other => IsOther ? _ringing : null;

    /// <summary>A stroke was heard whose note may still become clear, or must ring for a moment longer.</summary>
    public bool IsUndecided => _now - _strokeAt <= Latest || _struckAt is not null;

    /// <summary>Ignores everything that is already sounding.</summary>
    public void Forget()
    {
        IsOther = false;
        _judgedAt = double.PositiveInfinity;
        _chord.Forget();
        _chordWindows = 0;
        _bustle.Forget();
        _mix.Reset();
        _strokeAt = _newAt = double.NegativeInfinity;
        Relax();
    }

    /// <summary>The step was played, so what follows is probably the player, too.</summary>
    public void GoOn()
    {
        _rightAt = _now;
        _bustle.Trusts();
        Forget();
    }

    /// <summary>True when the step is complete.</summary>
    /// <param name="ringsOn">The player has just played the same note, so it may still be ringing.</param>
    public bool Hear(DetectionOutput heard, PlayStep step, double now, bool ringsOn)
    {
        _now = now;
        // Notes from an on-screen instrument are certain.
        var isCertain = heard.noteAttacks.Length == 0;
        if (!isCertain) _bustle.Hear(heard);
        _ringing = isCertain ? OtherOf(heard.noteStrikes, step) : RingingOf(heard);
        IsOther = isCertain ? _ringing is not null : IsLeftOver(now);
        if (step.IsChord && !isCertain)
        {
            _chordWindows = _chord.Hear(heard, step) ? _chordWindows + 1 : 0;
            Progress = _chord.Progress;
            return _chordWindows >= (_bustle.IsOn ? BustleWindows : 1);
        }
        if (!isCertain) Listen(heard, now);
        foreach (var note in step.Notes)
        {
            var isStruck = isCertain ? Has(heard.noteStrikes, note) : IsClear(heard, note.pitchNumber, now) && !(ringsOn && now - _newAt > Latest);
            if (isStruck) _struckAt ??= now;
            // A single note must be struck again, but a chord can include strings that still ring.
            if (isStruck || (Has(heard.noteRingings, note) && (step.IsChord || _struckAt is not null))) _heardAt[note.pitchNumber] = now;
        }
        var sounding = step.Notes.Count(note => _heardAt.TryGetValue(note.pitchNumber, out var last) && now - last <= Memory);
        if (sounding == 0) Relax();
        if (_struckAt is not { } struck) return false;
        var needed = _bustle.IsOn ? Math.Max(BustleRingTime, ringTime) : ringTime;
        var share = step.IsChord || needed == 0 ? 1 : Has(heard.noteRingings, step.Notes[0]) ? (now - struck) / needed : 0;
        Progress = (float)Math.Clamp(share * sounding / step.Notes.Count, 0, 1);
        return share >= 1 && sounding == step.Notes.Count;
    }

    private static int? OtherOf(bool[] strikes, PlayStep step)
    {
        for (var i = 0; i < strikes.Length; i++)
            if (strikes[i] && !step.Notes.Any(note => note.pitchNumber - DetectionOutput.LowestPitch == i))
                return i + DetectionOutput.LowestPitch;
        return null;
    }

    /// <summary>The note that has rung last since the latest stroke.</summary>
    private int? RingingOf(DetectionOutput heard)
    {
        var lowest = Array.FindIndex(heard.noteRingingsCount, static windows => windows >= LeastRinging);
        if (lowest >= 0) return lowest + DetectionOutput.LowestPitch;
        return _bustle.IsStruck ? null : _ringing;
    }

    private bool IsLeftOver(double now)
    {
        if (_bustle.IsStruck && now - _rightAt > TimeOfClick) _judgedAt = now + Patience;
        if (now < _judgedAt) return false;
        _judgedAt = double.PositiveInfinity;
        return _bustle is { IsMeant: true, IsOn: false };
    }

    private void Relax()
    {
        _heardAt.Clear();
        _struckAt = null;
        Progress = 0;
    }

    private void Listen(DetectionOutput heard, double now)
    {
        _mix.Hear(heard.spectrum);
        if (heard.newShare >= LeastNew) _newAt = now;
        if (!heard.isStroke) return;
        _strokeAt = now;
        if (_bustle is { IsOn: true, IsStruck: true }) Relax();
    }

    /// <summary>A note is clear if it is strong, and other notes, in particular those a half step away, don't explain the new sound.</summary>
    private bool IsClear(DetectionOutput heard, int pitch, double now)
    {
        if (pitch is <= NoteMix.LowestPitch or >= NoteMix.HighestPitch || now - _strokeAt > Latest || IsOvertone(pitch)) return false;
        var i = pitch - DetectionOutput.LowestPitch;
        var clarity = Power(heard.noteMaxes[i] / heard.thresholds[i], -3, 1.5) + Power(_mix.Lead(pitch), -5, 5) / 3 + Power(_mix.Share(pitch), -6, 0) / 2;
        return clarity >= Clear || (heard.noteStrikes[i] && heard.noteRingingsCount[i] > LongRinging);
    }

    private bool IsOvertone(int pitch)
    {
        foreach (var below in Below)
            if (pitch - below >= NoteMix.LowestPitch && _mix.Share(pitch - below) > MostBelow * _mix.Share(pitch)) return true;
        return false;
    }

    private static double Power(double ratio, double least, double most) => Math.Clamp(Math.Log2(ratio), least, most);

    private static bool Has(bool[] notes, InteractiveNote note) =>
        note.pitchNumber - DetectionOutput.LowestPitch is >= 0 and var index && index < notes.Length && notes[index];
}
