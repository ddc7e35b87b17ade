namespace Quenta.Lessons;

/// <summary>
/// Whether one string is in tune, from the readings of the tuner. To tune it the string has to ring close to its pitch for a
/// while. A test only wants it to ring steadily, and then says how it stands.
/// </summary>
/// <param name="isTest">Judges the string as it is.</param>
/// <param name="isAlone">Half the way to each neighbour, in cents: what is further off is another string.</param>
public sealed class StringTuning(bool isTest, (double Below, double Above) isAlone)
{
    private const int Needed = 70;
    private const int Loss = 5;

    /// <summary>Several readings may come within one frame, so that time doesn't count.</summary>
    private const int Gain = 11;

    // In whole cents. More is forgiven when it has rung right for a while.
    private const int Window = 5;
    private const int WideWindow = 7;
    private const int WideFrom = 50;

    /// <summary>What a test takes for in tune.</summary>
    private const double Tolerance = 8;

    /// <summary>A test doesn't judge a pitch that still moves.</summary>
    private const double Steady = 2;

    /// <summary>Overtones flicker: a pitch has to stay for so many readings, and another one costs nothing until then.</summary>
    private const int ReadingsToFollow = 10;

    /// <summary>What a reading takes back in which the string isn't heard.</summary>
    private const int ReadingsLost = 4;

    /// <summary>An overtone, or the tone below it, is at times taken for the string itself.</summary>
    private const double Octave = 1200;
    private const double Near = 50;

    /// <summary>Who plays another string for so many readings, 6 seconds, has this one far out of tune, or mistakes them; tuning clears up both.</summary>
    private const int LongestMistake = 190;

    /// <summary>The string of the page before rings on when this one comes: for so many readings, 3 seconds, that is no mistake.</summary>
    private const int ReadingsOfLast = 95;

    private int _heard;
    private double _leftRinging = double.NaN;
    private int _readings;
    private int _otherReadings;
    private double _lastCents;
    private int _mistaken;
    private int _score;

    /// <summary>Distance from the right pitch, smoothed; none in silence.</summary>
    public double? Cents { get; private set; }

    /// <summary>Another string is played.</summary>
    public bool IsOther { get; private set; }

    /// <summary>0 to 1.</summary>
    public float Progress => Math.Min(1, _score / (float)Needed);

    public bool IsDone { get; private set; }

    /// <summary>Once it is done.</summary>
    public bool IsInTune { get; private set; }

    /// <summary>A reading by its distance in cents from the right pitch; none when nothing could be heard. True when it is done.</summary>
    public bool Hear(double? cents)
    {
        if (IsDone) return false;
        _heard++;
        if (cents is { } far && Math.Abs(Math.Abs(far) - Octave) < Near) cents = far - Math.Sign(far) * Octave;
        var isOther = cents < -isAlone.Below || cents > isAlone.Above;
        if (isOther && IsOfLastPage(cents!.Value)) return false;
        _otherReadings = isOther ? _otherReadings + 1 : 0;
        if (isOther && _otherReadings < ReadingsToFollow) return false;
        _score = Math.Max(0, _score - Loss);
        if (cents is not { } heard) Forget();
        else if (isOther) HearOther();
        else HearString(heard);
        return IsDone;
    }

    private bool IsOfLastPage(double cents)
    {
        if (double.IsNaN(_leftRinging) && _heard <= ReadingsToFollow) _leftRinging = cents;
        return _heard < ReadingsOfLast && Math.Abs(cents - _leftRinging) < Near;
    }

    private void HearString(double cents)
    {
        IsOther = false;
        if (++_readings < ReadingsToFollow) return;
        Cents = Cents is { } before ? before + (cents - before) * .25 : cents;
        var isRight = isTest ? Math.Abs(cents - _lastCents) < Steady : (int)Math.Abs(Cents.Value) <= (_score > WideFrom ? WideWindow : Window);
        _lastCents = cents;
        if (isRight) _score += Gain;
        if (_score >= Needed) End(!isTest || Math.Abs(Cents.Value) <= Tolerance);
    }

    private void HearOther()
    {
        Forget();
        IsOther = true;
        if (isTest && ++_mistaken > LongestMistake) End(isInTune: false);
    }

    private void Forget()
    {
        _readings = Math.Max(0, _readings - ReadingsLost);
        IsOther = false;
        if (_readings == 0) Cents = null;
    }

    private void End(bool isInTune) => (IsDone, IsInTune) = (true, isInTune);
}
