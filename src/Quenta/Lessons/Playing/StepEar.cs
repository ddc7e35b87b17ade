using Quenta.Audio;

namespace Quenta.Lessons;

/// <summary>Hears whether a step is played.</summary>
/// <param name="ringTime">Seconds that a single note has to ring, so that a muted one doesn't count.</param>
internal sealed class StepEar(double ringTime)
{
    /// <summary>Seconds for which a note that can't be heard any more still sounds. On the screen a chord may come string by string.</summary>
    private const double Memory = .625;

    /// <summary>Seconds after a stroke in which a note has to become clear.</summary>
    private const double Latest = .3;

    /// <summary>How clear a note has to be, in powers of two.</summary>
    private const double Clear = 1.8;

    /// <summary>How much of a lower note there may be at the most, beside the one whose overtones would sound alike.</summary>
    private const double MostBelow = .45;

    /// <summary>Windows for which a single note has rung when it can be struck again.</summary>
    private const int LongRinging = 6;

    /// <summary>Seconds after a stroke until it is no longer expected to become the due step.</summary>
    private const double Patience = .8;

    /// <summary>An octave, a twelfth and two octaves lower a note has this one among its overtones.</summary>
    private static readonly int[] Below = [12, 19, 24];

    // Where one thing after the other is struck, a note has to ring for so many seconds, and a chord to stay clear for so many
    // windows: only who has found it stays with it.
    private const double BustleRingTime = .45;
    private const int BustleWindows = 5;

    private readonly ChordEar _chord = new();
    private readonly Bustle _bustle = new();
    private readonly NoteMix _mix = new();
    private readonly Dictionary<int, double> _heardAt = [];
    private double _strokeAt = double.NegativeInfinity;
    private double? _struckAt;
    private int _chordWindows;
    private double _judgedAt = double.PositiveInfinity;

    /// <summary>How far the step has come, 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>Something else was played, as it has turned out just now.</summary>
    public bool IsOther { get; private set; }

    /// <summary>What sounds already doesn't count.</summary>
    public void Forget()
    {
        IsOther = false;
        _judgedAt = double.PositiveInfinity;
        _chord.Forget();
        _chordWindows = 0;
        _bustle.Forget();
        _mix.Reset();
        _strokeAt = double.NegativeInfinity;
        Relax();
    }

    /// <summary>The step was played: what follows is the player's too.</summary>
    public void GoOn()
    {
        _bustle.Trusts();
        Forget();
    }

    /// <summary>True when the step is complete.</summary>
    public bool Hear(DetectionOutput heard, PlayStep step, double now)
    {
        // An instrument on the screen leaves no doubt.
        var isCertain = heard.noteAttacks.Length == 0;
        if (!isCertain) _bustle.Hear(heard);
        IsOther = isCertain ? HasOther(heard.noteStrikes, step) : IsLeftOver(now);
        if (step.IsChord && !isCertain)
        {
            _chordWindows = _chord.Hear(heard, step) ? _chordWindows + 1 : 0;
            Progress = _chord.Progress;
            return _chordWindows >= (_bustle.IsOn ? BustleWindows : 1);
        }
        if (!isCertain) Listen(heard, now);
        foreach (var note in step.Notes)
        {
            var isStruck = isCertain ? Has(heard.noteStrikes, note) : IsClear(heard, note.pitchNumber, now);
            if (isStruck) _struckAt ??= now;
            // One note has to be struck anew; a chord may use what rings.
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

    private static bool HasOther(bool[] strikes, PlayStep step)
    {
        for (var i = 0; i < strikes.Length; i++)
            if (strikes[i] && !step.Notes.Any(note => note.pitchNumber - DetectionOutput.LowestPitch == i))
                return true;
        return false;
    }

    private bool IsLeftOver(double now)
    {
        if (_bustle.IsStruck) _judgedAt = now + Patience;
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
        if (!heard.isStroke) return;
        _strokeAt = now;
        if (_bustle is { IsOn: true, IsStruck: true }) Relax();
    }

    /// <summary>A note is clear when it is strong, and when what is new can't be explained by others, least of all by one a half step away.</summary>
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
