using System.Numerics;

namespace Quenta.Highway;

/// <summary>A note on the highway: what to play, its sound and its position. Notes are shared and compared by reference.</summary>
public sealed class NoteObject : IHighwayObject
{
    private const int DeadStrokePitch = 27;

    private int pitch;

    /// <summary>0 is a normal note, 1 is muted with the palm, 2 is a dead note. Negative: the same, but another note of the chord shows the mark.</summary>
    public int mute;

    /// <summary>0 melody, 1 rhythm chords, 2 drums.</summary>
    public int trackIndex;

    /// <summary>1 if accented.</summary>
    public int accent;

    /// <summary>From 1 to 127; 0 or less if the sheet has none.</summary>
    public int velocity;

    /// <summary>0 is the high E string, 5 the low one; negative without a string.</summary>
    public int stringNumber;

    /// <summary>1 is the right hand.</summary>
    public int handNumber;

    /// <summary>The finger of the left hand, or empty.</summary>
    public string finger = "";

    /// <summary>Beats per minute at this note.</summary>
    public float tempo = 60;

    public int fretNumber;

    /// <summary>Length along the highway, and height.</summary>
    public Vector2 size;

    /// <summary>Start on the highway, and height of the string.</summary>
    public Vector2 position;

    public RightHand rightHand;

    /// <summary>The number of strings that the stroke crosses; 0 shows no arrow.</summary>
    public int strokeNotesCount;

    /// <summary>The length of the slur that ends at this note.</summary>
    public float slurWidth;

    public NoteIndex noteIndex;

    /// <summary>The last note of its pass.</summary>
    public bool lastNoteInSequence;

    /// <summary>The note is in the practiced range, so it is judged.</summary>
    public bool isPlayable = true;

    /// <summary>The number of the note in its pass, from 1.</summary>
    public int noteNumber;

    /// <summary>As in MIDI; on the drum track, the percussion key. Dead notes have a pitch of their own.</summary>
    public int pitchNumber
    {
        get => Math.Abs(mute) == 2 ? DeadStrokePitch : pitch;
        set => pitch = value;
    }

    public float startPosition => position.X;

    public float endPosition => position.X + size.X;
}

/// <summary>The plucking finger, by its Spanish letter, or the direction of a strum.</summary>
public enum RightHand
{
    None,
    a,
    m,
    i,
    p,
    Up,
    Down,
}

