namespace Quenta.Highway;

/// <summary>The beats of a run, in seconds of its sheet, and the part between two of them that the player practices.</summary>
public sealed class PracticeRange
{
    /// <summary>Times are rounded, so a time this little before a beat belongs to it.</summary>
    private const float Rounding = .001f;

    private static readonly (float, float) Everywhere = (float.NegativeInfinity, float.PositiveInfinity);

    private float[] _beatTimes = [];
    private NoteObject[] _notes = [];
    private float _speed = 1;
    private float _passSeconds = 1;
    private int _passNotes;

    /// <summary>The player practices the whole piece.</summary>
    public bool isFullRange { get; private set; } = true;

    /// <summary>Start and end of the range on the highway. They are infinite for the whole piece.</summary>
    public (float From, float To) Place { get; private set; } = Everywhere;

    /// <summary>The share of a pass's notes within the range, from 0 to 1.</summary>
    public float rangePercentage { get; private set; } = 1;

    /// <summary>Loads a piece, and selects all of it.</summary>
    public void Fill(NoteParserInfo info, float speed)
    {
        _beatTimes = [.. info.beatIndicatorObjects.Select(beat => beat.startPosition / speed)];
        _notes = info.noteObjects;
        _speed = speed;
        _passSeconds = info.oneIterLength;
        _passNotes = info.sequenceNoteCount;
        isFullRange = true;
        Place = Everywhere;
        rangePercentage = 1;
    }

    /// <summary>The beat at or before a time. Before the first beat and after the last one, the time itself.</summary>
    public float getClosestBeatTime(float time)
    {
        for (var i = 0; i + 1 < _beatTimes.Length; i++)
            if (_beatTimes[i] <= time + Rounding && time + Rounding < _beatTimes[i + 1])
                return _beatTimes[i];
        return time;
    }

    /// <summary>The time in the song for a share of a pass. Negative values are before the start.</summary>
    public float TimeOf(float share) => getClosestBeatTime(_passSeconds * share) - Rounding;

    /// <summary>Limits judging to the notes between two shares of a pass.</summary>
    public void Choose(float from, float to)
    {
        var first = TimeOf(from) * _speed;
        var end = to >= 1 && from < .00001f ? float.PositiveInfinity : TimeOf(to) * _speed;
        var inRange = 0;
        foreach (var note in _notes)
        {
            note.isPlayable = first <= note.startPosition && note.startPosition < end;
            if (note.isPlayable && note.noteIndex.seq == 0) inRange++;
        }
        isFullRange = inRange == _passNotes;
        Place = isFullRange ? Everywhere : (first, end);
        rangePercentage = _passNotes == 0 ? 1 : (float)inRange / _passNotes;
    }
}
