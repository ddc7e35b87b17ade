using Quenta.Audio;

namespace Quenta.Highway;

/// <summary>Decides for each hand of a pianist whether it struck, where both have something to play at the same time.</summary>
internal sealed class HandJudge(HighwayState state)
{
    // In windows after the stroke: before, the notes can't be told apart, and after that they only ring on.
    private const int First = 2;
    private const int Last = 5;

    /// <summary>What part of what has begun to sound has to belong to the notes of both hands. A voice or a band brings much else.</summary>
    private const double LeastOfNew = .5;

    private readonly HandMix _mix = new();
    private readonly NoteBands _due = new();
    private readonly List<int> _own = [];
    private readonly List<int> _other = [];
    private int _sinceStroke;

    public void Hear(in DetectionOutput heard, bool isStroke)
    {
        _sinceStroke = isStroke ? 0 : _sinceStroke + 1;
        _mix.Hear(heard.spectrum, isStroke);
    }

    /// <summary>Whether the other hand has to strike together with a note, be it that it did already.</summary>
    public bool AreBothDue(NoteView note)
    {
        _own.Clear();
        _other.Clear();
        foreach (var each in state.Notes.InSight)
            if (each.StartsWith(note)) (each.IsInHandOf(note) ? _own : _other).Add(each.noteObject.pitchNumber);
        return _other.Count > 0;
    }

    /// <summary>Whether the hand struck of which <see cref="AreBothDue"/> was just asked.</summary>
    public bool IsStruck(in DetectionOutput heard)
    {
        if (_sinceStroke is < First or > Last) return false;
        _due.Clear();
        foreach (var pitch in _own) _due.Add(pitch);
        foreach (var pitch in _other) _due.Add(pitch);
        return _due.ShareOf(heard.newSound) >= LeastOfNew && _mix.IsStruck(_own, _other);
    }
}
