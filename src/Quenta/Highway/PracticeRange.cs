namespace Quenta.Highway;

/// <summary>The beats of a run in seconds of its sheet, and the stretch between two of them that is practised.</summary>
public sealed class PracticeRange
{
    /// <summary>Times are rounded, so what lies so little before a beat belongs to it.</summary>
    private const float Rounding = .001f;

    private static readonly (float, float) Everywhere = (float.NegativeInfinity, float.PositiveInfinity);

    private float[] _beatTimes = [];
    private NoteObject[] _notes = [];
    private float _speed = 1;
    private float _passSeconds = 1;
    private int _passNotes;

    /// <summary>All of the piece is practised.</summary>
    public bool isFullRange { get; private set; } = true;

    /// <summary>Where on the highway the stretch begins and ends; all of it counts while the whole piece does.</summary>
    public (float From, float To) Place { get; private set; } = Everywhere;

    /// <summary>Share of a pass's notes in the range, 0 to 1.</summary>
    public float rangePercentage { get; private set; } = 1;

    /// <summary>Begins with the whole piece.</summary>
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

    /// <summary>The beat at or before a time; the time itself before the first and after the last one.</summary>
    public float getClosestBeatTime(float time)
    {
        for (var i = 0; i + 1 < _beatTimes.Length; i++)
            if (_beatTimes[i] <= time + Rounding && time + Rounding < _beatTimes[i + 1])
                return _beatTimes[i];
        return time;
    }

    /// <summary>Time of the song for a share of a pass; before 0 it is a lead-in.</summary>
    public float TimeOf(float share) => getClosestBeatTime(_passSeconds * share) - Rounding;

    /// <summary>Only notes between two shares of a pass are judged from now on.</summary>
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
