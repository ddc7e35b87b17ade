using System.Numerics;
using Quenta.Content;

namespace Quenta.Highway;

/// <summary>One note on the highway: what to play, how it sounds and where it lies. Shared by reference, and compared so.</summary>
public sealed class NoteObject : IHighwayObject
{
    private const int DeadStrokePitch = 27;

    private int pitch;

    /// <summary>0 sounds, 1 is damped with the palm, 2 is a dead stroke. Negative: the same, but another note of the chord bears the mark.</summary>
    public int mute;

    /// <summary>0 melody, 1 rhythm chords, 2 drums.</summary>
    public int trackIndex;

    /// <summary>1 when accented.</summary>
    public int accent;

    /// <summary>1 to 127; not above 0 when the sheet gives none.</summary>
    public int velocity;

    /// <summary>0 is the high E string, 5 the low one; negative without a string.</summary>
    public int stringNumber;

    /// <summary>1 is the right hand.</summary>
    public int handNumber;

    /// <summary>The left hand's finger, or empty.</summary>
    public string finger = "";

    /// <summary>Beats a minute at this note.</summary>
    public float tempo = 60;

    public int fretNumber;

    /// <summary>Length along the highway, and height.</summary>
    public Vector2 size;

    /// <summary>Start along the highway, and height of its string.</summary>
    public Vector2 position;

    public RightHand rightHand;

    /// <summary>Strings that the stroke crosses; 0 when no arrow is shown.</summary>
    public int strokeNotesCount;

    /// <summary>Length of the bow that ends at this note.</summary>
    public float slurWidth;

    public NoteIndex noteIndex;

    /// <summary>Last of its pass.</summary>
    public bool lastNoteInSequence;

    /// <summary>Lies in the practised range, and is judged.</summary>
    public bool isPlayable = true;

    /// <summary>In standard notation: how many notes the left hand plays at once with this one.</summary>
    public int leftHandNoteCount;

    /// <summary>In standard notation: how many notes the right hand plays at once with this one.</summary>
    public int rightHandNoteCount;

    /// <summary>Counts the notes of a pass from 1.</summary>
    public int noteNumber;

    /// <summary>As in MIDI; on the drum track the percussion key. A dead stroke has a pitch of its own.</summary>
    public int pitchNumber
    {
        get => Math.Abs(mute) == 2 ? DeadStrokePitch : pitch;
        set => pitch = value;
    }

    public float startPosition => position.X;

    public float endPosition => position.X + size.X;

    /// <summary>Whether the note lies in a stretch of its sheet, both ends included.</summary>
    public bool IsWithinAnnotationRange(AnnotationRange range)
    {
        var place = (noteIndex.rehearsal, noteIndex.measure, noteIndex.playEvent);
        return place.CompareTo((range.R1, range.M1, range.P1)) >= 0 && place.CompareTo((range.R2, range.M2, range.P2)) <= 0;
    }
}

/// <summary>The finger that plucks, by its Spanish letter, or the direction of a strum.</summary>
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

