using Quenta.Foundation;

namespace Quenta.Audio;

/// <summary>Turns the peaks that the detector finds into tuner readings.</summary>
public sealed partial class AudioController
{
    /// <summary>The open strings as MIDI numbers minus 8, lowest first.</summary>
    public static readonly double[] ebgdaeNumbers = [32, 37, 42, 47, 51, 56];

    public static readonly string[] ebgdaeNames = ["E", "A", "D", "G", "B", "e"];

    private const double LeastPeak = 40;
    private const double FarthestCents = 1000;
    private const int Octave = 12;

    /// <summary>A note an octave lower always seems to sound, too, but with at most half the strength. Above this share, it is real.</summary>
    private const double ShareOfOwnNote = .65;

    private float _pitch;

    /// <summary>The string that the receiver wants to compare with; empty for the closest.</summary>
    private string _lockedString = "";

    private void ReadPitch(DetectionOutput heard)
    {
        if (tunerDelegate is null) return;

        var pitch = FindPitch(heard);
        // Smooth small changes, but switch to another note at once.
        _pitch = Math.Abs(pitch - _pitch) < 1 ? _pitch + 0.3f * (pitch - _pitch) : pitch;

        var closest = ClosestString(_pitch);
        var closestCents = Cents(closest);
        var isLocked = _lockedString.Length > 0;
        var isTooFar = !isLocked && Math.Abs(closestCents) > FarthestCents && GameInfo.currentInstrument != Instrument.Piano;
        if (_pitch < 0 || isTooFar)
        {
            tunerDelegate.AudioControllerDidReceiveEmptyTunerData(this);
            return;
        }

        var locked = Array.IndexOf(ebgdaeNames, _lockedString);
        _lockedString = isLocked
            ? tunerDelegate.AudioControllerDidReceiveTunerData(this, _pitch, 0, locked < 0 ? 0 : Cents(locked),
                locked < 0 ? "" : _lockedString, ebgdaeNames[closest], closestCents)
            : tunerDelegate.AudioControllerDidReceiveTunerData(this, _pitch, 0, closestCents, ebgdaeNames[closest], "", 0);
    }

    /// <summary>
    /// The pitch of the strongest peak, on the scale of <see cref="ebgdaeNumbers"/>; -1 if nothing is loud enough. If a note and its lower
    /// octave seem equally likely, the one closer to a string wins.
    /// </summary>
    private float FindPitch(DetectionOutput heard)
    {
        var (pitch, strength) = Strongest(heard, LeastPeak);
        var (below, _) = Strongest(heard, strength * ShareOfOwnNote, pitch - Octave);
        var found = below >= 0 && GameInfo.currentInstrument != Instrument.Piano && FromString(below) <= FromString(pitch) ? below : pitch;
        return found < 0 ? found : (float)StringPitch.Measure(heard.spectrum, found + 8) - 8;
    }

    /// <summary>The distance to the requested string, or to the closest one.</summary>
    private float FromString(float pitch)
    {
        var locked = Array.IndexOf(ebgdaeNames, _lockedString);
        return (float)Math.Abs(ebgdaeNumbers[locked < 0 ? ClosestString(pitch) : locked] - pitch);
    }

    /// <param name="near">If set, looks only for a peak at this pitch.</param>
    private static (float Pitch, double Strength) Strongest(DetectionOutput heard, double least, float? near = null)
    {
        var found = (Pitch: -1f, Strength: least);
        for (var i = 0; i < heard.maxFrequencies.Length && heard.maxFrequencies[i] >= 1; i++)
        {
            var pitch = (float)heard.maxFrequencies[i] + 8;
            if (heard.maxFrequencyValues[i] > found.Strength && (near is null || Math.Abs(pitch - near.Value) < .5f)) found = (pitch, heard.maxFrequencyValues[i]);
        }
        return found;
    }

    private static int ClosestString(float pitch)
    {
        var closest = 0;
        for (var i = 1; i < ebgdaeNumbers.Length; i++)
            if (Math.Abs(ebgdaeNumbers[i] - pitch) < Math.Abs(ebgdaeNumbers[closest] - pitch))
                closest = i;
        return closest;
    }

    private double Cents(int guitarString) => (_pitch - ebgdaeNumbers[guitarString]) * 100;
}
