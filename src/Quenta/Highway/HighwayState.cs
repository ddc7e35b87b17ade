using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>What there is to see on the highway. The rules change it, the <see cref="InstrumentArea"/> paints it.</summary>
public sealed class HighwayState
{
    private const float FlashTime = .2f;

    /// <summary>What the game has to say about the run.</summary>
    public RunState RunState { get; } = new();

    /// <summary>What is played now.</summary>
    public RunSetup Setup => RunState.Setup;

    /// <summary>How notes are written on a staff.</summary>
    public Spelling Spelling { get; set; }

    public PlayLine Line { get; } = new();

    /// <summary>The stretch that is practised; the rest of the piece lies in the dark.</summary>
    public PracticeRange Range { get; } = new();

    public Lane<NoteView> Notes { get; } = new();

    public Lane<BeatIndicatorObject> Beats { get; } = new();

    /// <summary>Where notes begin; shown while the notes themselves are hidden.</summary>
    public Lane<BeatIndicatorObject> Onsets { get; } = new();

    public Lane<BeatIndicatorObject> Pedals { get; } = new();

    public Lane<ChordObject> Chords { get; } = new();

    /// <summary>Light of the notes that are not judged yet; who plays by heart is left in the dark.</summary>
    public float NoteAlpha { get; set; } = 1;

    /// <summary>Time of play at which the player last struck something, be it right or wrong.</summary>
    public double StruckAt { get; set; } = double.NegativeInfinity;

    public BallPath Ball { get; set; } = new();

    public float BallAlpha { get; set; }

    /// <summary>Opacity of the play line's strip.</summary>
    public float PlayLineAlpha { get; set; } = 1;

    /// <summary>The beat that the play line crossed last, and when; or is about to cross before the next frames.</summary>
    public BeatIndicatorObject? CrossedBeat { get; set; }

    public double CrossedAt { get; set; }

    /// <summary>Light of the last crossing, from 1 to 0.</summary>
    internal float SinceCrossing => CrossedBeat is null || FrameTime.Now < CrossedAt ? 0 : 1 - Ease.SmoothStep(Math.Clamp((float)(FrameTime.Now - CrossedAt) / FlashTime, 0, 1));

    /// <summary>Night over all but the notes that were brought to the front, 0 to 1.</summary>
    public float Darkness { get; set; }

    /// <summary>Share of the sky that is won, 0 to 1.</summary>
    public float Charge { get; set; }

    /// <summary>How near the run is to failing, 0 to 1.</summary>
    public float Fail { get; set; }

    /// <summary>The piece is heard: the charge sleeps.</summary>
    public bool IsListening { get; set; }

    /// <summary>The piece is passed: play line and sky are green.</summary>
    public bool IsPassed
    {
        get;
        set
        {
            if (value && !field) PassedAt = FrameTime.Now;
            field = value;
        }
    }

    internal double PassedAt { get; private set; }

    /// <summary>Notes are played by ear: none is shown before the player gives up.</summary>
    internal bool HidesNotes => Setup.IsByEar && !RunState.isRetired;

    /// <summary>What the player is told of a hit. Where notes wait for him it is only whether he needed help.</summary>
    public NotePlayedTiming ShownTiming(NoteView note) =>
        !Setup.IsInstantPause ? note.timing : note.hasMissed ? NotePlayedTiming.Late : NotePlayedTiming.Great;

    /// <summary>Puts everything out of sight, and forgets how notes were played.</summary>
    public void Clear()
    {
        foreach (var note in Notes.All) note.Reset();
        Notes.Clear();
        Beats.Clear();
        Onsets.Clear();
        Pedals.Clear();
        Chords.Clear();
        CrossedBeat = null;
    }

    public void LookAt(float from, float to)
    {
        Notes.LookAt(from, to);
        Beats.LookAt(from, to);
        Onsets.LookAt(from, to);
        Pedals.LookAt(from, to);
        Chords.LookAt(from, to);
    }
}
