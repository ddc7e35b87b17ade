using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>Everything visible on the highway. The rules change it, and the <see cref="InstrumentArea"/> paints it.</summary>
public sealed class HighwayState
{
    private const float FlashTime = .2f;
    private const float MissTime = .32f;

    /// <summary>Information from the game about the run.</summary>
    public RunState RunState { get; } = new();

    /// <summary>The current piece, instrument and rules.</summary>
    public RunSetup Setup => RunState.Setup;

    /// <summary>How notes are spelled on a staff.</summary>
    public Spelling Spelling { get; set; }

    public PlayLine Line { get; } = new();

    /// <summary>The part of the piece that the player practices. The rest is darkened.</summary>
    public PracticeRange Range { get; } = new();

    public Lane<NoteView> Notes { get; } = new();

    public Lane<BeatIndicatorObject> Beats { get; } = new();

    /// <summary>The starts of notes, shown while the notes themselves are hidden.</summary>
    public Lane<BeatIndicatorObject> Onsets { get; } = new();

    public Lane<BeatIndicatorObject> Pedals { get; } = new();

    public Lane<ChordObject> Chords { get; } = new();

    /// <summary>The opacity of notes that aren't judged yet; 0 for a player who plays by heart.</summary>
    public float NoteAlpha { get; set; } = 1;

    /// <summary>The game time when the player last struck a note, right or wrong.</summary>
    public double StruckAt { get; set; } = double.NegativeInfinity;

    public BallPath Ball { get; set; } = new();

    public float BallAlpha { get; set; }

    /// <summary>The opacity of the play line's strip.</summary>
    public float PlayLineAlpha { get; set; } = 1;

    /// <summary>The beat that the play line crossed last, or will cross before the next frame.</summary>
    public BeatIndicatorObject? CrossedBeat { get; set; }

    public double CrossedAt { get; set; }

    /// <summary>The brightness of the last crossing, from 1 to 0.</summary>
    internal float SinceCrossing => CrossedBeat is null || FrameTime.Now < CrossedAt ? 0 : 1 - Ease.SmoothStep(Math.Clamp((float)(FrameTime.Now - CrossedAt) / FlashTime, 0, 1));

    /// <summary>When a player by ear last missed a note. The note stays hidden, so the play line flashes.</summary>
    public double HiddenMissAt { get; set; } = double.NegativeInfinity;

    /// <summary>The brightness of that flash, from 1 to 0.</summary>
    internal float SinceHiddenMiss => 1 - Math.Clamp((float)(FrameTime.Now - HiddenMissAt) / MissTime, 0, 1);

    /// <summary>Darkens everything except the notes in front, from 0 to 1.</summary>
    public float Darkness { get; set; }

    /// <summary>The charge, from 0 to 1. It fills the sky.</summary>
    public float Charge { get; set; }

    /// <summary>How close the run is to failing, from 0 to 1.</summary>
    public float Fail { get; set; }

    /// <summary>The player listens to the piece, and the charge is inactive.</summary>
    public bool IsListening { get; set; }

    /// <summary>The piece is passed, so play line and sky turn green.</summary>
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

    /// <summary>The player plays by ear, so notes are hidden until the player gives up.</summary>
    internal bool HidesNotes => Setup.IsByEar && !RunState.isRetired;

    /// <summary>The timing shown to the player. If notes wait, it only says whether the player needed help.</summary>
    public NotePlayedTiming ShownTiming(NoteView note) =>
        !Setup.IsInstantPause ? note.timing : note.hasMissed ? NotePlayedTiming.Late : NotePlayedTiming.Great;

    /// <summary>Removes everything from view, and forgets how notes were played.</summary>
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
