using Quenta.Audio;

namespace Quenta.Lessons;

/// <summary>Hears whether a step is played. The notes of a chord may come one after the other, as long as none has died away.</summary>
/// <param name="ringTime">Seconds that a single note has to ring, so that a muted one doesn't count.</param>
internal sealed class StepEar(double ringTime)
{
    /// <summary>Seconds for which a note that can't be heard any more still counts.</summary>
    private const double Memory = .625;

    private readonly Dictionary<int, double> _heardAt = [];
    private double? _struckAt;

    /// <summary>How far the step has come, 0 to 1.</summary>
    public float Progress { get; private set; }

    public void Forget()
    {
        _heardAt.Clear();
        _struckAt = null;
        Progress = 0;
    }

    /// <summary>True when the step is complete.</summary>
    public bool Hear(DetectionOutput heard, PlayStep step, double now)
    {
        foreach (var note in step.Notes)
        {
            var (isStruck, rings) = (Has(heard.noteStrikes, note), Has(heard.noteRingings, note));
            if (isStruck) _struckAt ??= now;
            // One note has to be struck anew; a chord may use what rings.
            if (isStruck || (rings && (step.IsChord || _struckAt is not null))) _heardAt[note.pitchNumber] = now;
        }
        var sounding = step.Notes.Count(note => _heardAt.TryGetValue(note.pitchNumber, out var last) && now - last <= Memory);
        if (sounding == 0) Forget();
        if (_struckAt is not { } struck) return false;
        var share = step.IsChord || ringTime == 0 ? 1 : Has(heard.noteRingings, step.Notes[0]) ? (now - struck) / ringTime : 0;
        Progress = (float)Math.Clamp(share * sounding / step.Notes.Count, 0, 1);
        return share >= 1 && sounding == step.Notes.Count;
    }

    private static bool Has(bool[] notes, InteractiveNote note) =>
        note.pitchNumber - DetectionOutput.LowestPitch is >= 0 and var index && index < notes.Length && notes[index];
}
