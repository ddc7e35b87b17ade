using Quenta.Audio;

namespace Quenta.Highway;

/// <summary>Decides for each hand of a pianist whether it struck, when both have to play at the same time.</summary>
internal sealed class HandJudge(HighwayState state)
{
    /// <summary>The least part of the new sound that belongs to the notes of both hands. Voices and other music contain much else.</summary>
    private const double LeastOfNew = .3;

    /// <summary>How many half steps beside the right key a finger may land.</summary>
    private const int Reach = 7;

    /// <summary>How many more votes than the right keys a wrong one needs. Notes also get votes for the sound of their neighbors.</summary>
    private const float Clearly = 7;

    private readonly HandVotes _votes = new();
    private readonly NoteBands _due = new();
    private readonly List<int> _own = [];
    private readonly List<int> _other = [];
    private readonly List<int> _beside = [0];

    public void Hear(in DetectionOutput heard, bool isStroke) => _votes.Hear(heard.spectrum, isStroke);

    /// <summary>Whether the other hand has notes at the same time, played or not. Remembers the notes of both for <see cref="IsStruck"/>.</summary>
    public bool AreBothDue(NoteView note)
    {
        _own.Clear();
        _other.Clear();
        foreach (var each in state.Notes.InSight)
            if (each.StartsWith(note)) (each.IsInHandOf(note) ? _own : _other).Add(each.noteObject.pitchNumber);
        return _other.Count > 0;
    }

    /// <summary>Whether the hand struck that plays the note last given to <see cref="AreBothDue"/>.</summary>
    public bool IsStruck(in DetectionOutput heard)
    {
        if (!_votes.CanTell) return false;
        _due.Clear();
        foreach (var pitch in _own) _due.Add(pitch);
        foreach (var pitch in _other) _due.Add(pitch);
        if (_due.ShareOf(heard.newSound) < LeastOfNew) return false;
        if (!AreOctavesAbove(_own, _other)) return _votes.IsStruck(_own, _other);
        // All harmonics of a note are also harmonics of the note an octave below, which can hide it. So the upper hand counts with the lower one,
        // unless it has struck a wrong key, which isn't hidden.
        return (_votes.IsStruck(_own, _other) || _votes.IsStruck(_other, _own)) && !HasSlipped();
    }

    /// <summary>Whether a key beside the hand's own explains the sound much better.</summary>
    private bool HasSlipped()
    {
        var least = _votes.CountFor(_own, _other) + Clearly;
        foreach (var pitch in _own)
            for (var key = pitch - Reach; key <= pitch + Reach; key++)
            {
                if (_own.Contains(key) || _other.Contains(key)) continue;
                _beside[0] = key;
                if (_votes.CountFor(_beside, _other) > least) return true;
            }
        return false;
    }

    private static bool AreOctavesAbove(List<int> pitches, List<int> others)
    {
        foreach (var pitch in pitches)
        {
            var isOctave = false;
            foreach (var other in others) isOctave |= pitch > other && (pitch - other) % 12 == 0;
            if (!isOctave) return false;
        }
        return true;
    }
}
