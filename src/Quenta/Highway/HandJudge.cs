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

    /// <summary>Whether the other hand has notes at the time of the note last given to <see cref="Expect"/>, played or not.</summary>
    public bool AreBothDue => _other.Count > 0;

    /// <summary>From now on, this judges the hand that plays the note.</summary>
    public void Expect(NoteView note)
    {
        _own.Clear();
        _other.Clear();
        foreach (var each in state.Notes.InSight)
            if (each.StartsWith(note)) (each.IsInHandOf(note) ? _own : _other).Add(each.noteObject.pitchNumber);
    }

    /// <summary>Whether the hand struck that plays the note last given to <see cref="Expect"/>.</summary>
    public bool IsStruck(in DetectionOutput heard)
    {
        if (!_votes.CanTell) return false;
        // All harmonics of a note are also harmonics of the note an octave below, which can hide it. So the upper hand counts with the lower one.
        var isStruck = _votes.IsStruck(_own, _other) || (AreOctavesAbove(_own, _other) && _votes.IsStruck(_other, _own));
        // A wrong key isn't hidden.
        return isStruck && IsPianist(heard) && Slip(_own, _other) is null;
    }

    /// <summary>The wrong key that the hand surely struck in place of this note; null if there is none, and in all windows but one.</summary>
    public int? FindSlip(NoteView note)
    {
        if (!_votes.IsSure) return null;
        Expect(note);
        return SureSlip(_own, _other);
    }

    /// <summary>Whether enough of the new sound belongs to the notes of both hands, or to a wrong key that the other hand has struck.</summary>
    private bool IsPianist(in DetectionOutput heard)
    {
        _due.Clear();
        foreach (var pitch in _own) _due.Add(pitch);
        foreach (var pitch in _other) _due.Add(pitch);
        if (_due.ShareOf(heard.newSound) >= LeastOfNew) return true;
        if (SureSlip(_other, _own) is not { } key) return false;
        _due.Add(key);
        return _due.ShareOf(heard.newSound) >= LeastOfNew;
    }

    /// <summary>
    /// The wrong key that one hand surely struck beside the other one's right keys; null if there is none. Voices and other music seem to contain
    /// wrong keys, too, but hardly the right ones as clearly.
    /// </summary>
    private int? SureSlip(List<int> hand, List<int> other)
    {
        if (Slip(hand, other) is not { } key) return null;
        _beside[0] = key;
        return _votes.CountFor(_beside, other) > Clearly && (other.Count == 0 || _votes.CountFor(other, _beside) > Clearly) ? key : null;
    }

    /// <summary>The key beside a hand's own that explains the sound best, and much better than they do; null if there is none.</summary>
    private int? Slip(List<int> hand, List<int> other)
    {
        int? slip = null;
        var most = _votes.CountFor(hand, other) + Clearly;
        foreach (var pitch in hand)
            for (var key = pitch - Reach; key <= pitch + Reach; key++)
            {
                if (hand.Contains(key) || other.Contains(key)) continue;
                _beside[0] = key;
                var count = _votes.CountFor(_beside, other);
                if (count > most) (slip, most) = (key, count);
            }
        return slip;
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
