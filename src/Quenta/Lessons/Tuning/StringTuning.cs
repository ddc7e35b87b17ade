using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>
/// Decides from the tuner's readings whether a string is in tune. To tune it, the string must ring close to its pitch for a while. A
/// test only waits for a steady pitch, and then judges it.
/// </summary>
/// <param name="line">The index of the string; 0 is the highest.</param>
/// <param name="isTest">Judge the string as it is.</param>
public sealed class StringTuning(int line, bool isTest)
{
    private const int Needed = 70;
    private const int Loss = 5;

    /// <summary>Counts readings, not time, because several of them may arrive within one frame.</summary>
    private const int Gain = 11;

    // In whole cents. The wider window applies after the pitch has been right for a while.
    private const int Window = 5;
    private const int WideWindow = 7;
    private const int WideFrom = 50;

    /// <summary>The largest error of a string that passes the test.</summary>
    private const double Tolerance = 8;

    /// <summary>An error below this may only be a hard pluck, which starts too high. So it takes twice as long to call it out of tune.</summary>
    private const double Doubtful = 20;

    /// <summary>A test doesn't judge a pitch that is still changing by more than this.</summary>
    private const double Steady = 2;

    /// <summary>Overtones flicker, so a pitch must last for this many readings. Until then, a different one has no effect.</summary>
    private const int ReadingsToFollow = 10;

    /// <summary>The number of readings that one in silence cancels.</summary>
    private const int ReadingsLost = 4;

    /// <summary>The tuner sometimes mistakes an overtone, or the note an octave below, for the string itself.</summary>
    private const double Octave = 1200;
    private const double Near = 50;

    /// <summary>
    /// After this many readings of another string, which is 6 seconds, either the string is far out of tune, or the player has the
    /// wrong one. A test then gives up, because tuning helps in both cases. A page for tuning accepts the string as the right one.
    /// </summary>
    private const int LongestMistake = 190;

    // In cents.
    private const double LongestSlack = 1000;
    private const double OfOtherString = 100;

    /// <summary>The string of the previous page may still ring. For this many readings, which is 3 seconds, it isn't a mistake.</summary>
    private const int ReadingsOfLast = 95;

    // Half the distance to each neighboring string, in cents. Pitches further away belong to another string.
    private readonly double _below = Half(line, line + 1);
    private readonly double _above = Half(line, line - 1);

    private int _heard;
    private double _leftRinging = double.NaN;
    private int _readings;
    private int _otherReadings;
    private double _lastCents;
    private int _mistaken;
    private int _score;
    private int _needed = Needed;

    /// <summary>The smoothed distance from the right pitch; null in silence.</summary>
    public double? Cents { get; private set; }

    /// <summary>The player is playing another string.</summary>
    public bool IsOther { get; private set; }

    /// <summary>The string counts as the right one, but is as low as another one should be, so it may be that one.</summary>
    public bool IsLikeOther
    {
        get
        {
            for (var other = line + 1; other < NeckPlan.Strings; other++)
                if (Math.Abs((Cents ?? 0) + 2 * Half(line, other)) < OfOtherString) return true;
            return false;
        }
    }

    /// <summary>From 0 to 1.</summary>
    public float Progress => Math.Min(1, _score / (float)_needed);

    public bool IsDone { get; private set; }

    /// <summary>Valid when <see cref="IsDone"/> is true.</summary>
    public bool IsInTune { get; private set; }

    /// <summary>Adds a reading: the distance from the right pitch in cents, or null in silence. True when it is done.</summary>
    public bool Hear(double? cents)
    {
        if (IsDone) return false;
        _heard++;
        if (cents is { } far && Math.Abs(Math.Abs(far) - Octave) < Near) cents = far - Math.Sign(far) * Octave;
        var isOther = cents < -_below || cents > _above;
        if (isOther && IsOfLastPage(cents!.Value)) return false;
        _otherReadings = isOther ? _otherReadings + 1 : 0;
        if (isOther && _otherReadings < ReadingsToFollow) return false;
        _score = Math.Max(0, _score - Loss);
        if (cents is not { } heard) Forget();
        else if (isOther && !IsSlack(heard)) HearOther();
        else HearString(heard);
        return IsDone;
    }

    private bool IsOfLastPage(double cents)
    {
        if (double.IsNaN(_leftRinging) && _heard <= ReadingsToFollow) _leftRinging = cents;
        return _heard < ReadingsOfLast && Math.Abs(cents - _leftRinging) < Near;
    }

    /// <summary>A string can be slack by many half steps, but then it rarely has the pitch of the next one.</summary>
    private bool IsSlack(double cents) =>
        cents < 0 && cents > -LongestSlack && (_mistaken > LongestMistake || Math.Abs(cents + 2 * _below) > OfOtherString);

    private void HearString(double cents)
    {
        IsOther = false;
        if (++_readings < ReadingsToFollow) return;
        Cents = Cents is { } before ? before + (cents - before) * .25 : cents;
        var isRight = isTest ? Math.Abs(cents - _lastCents) < Steady : (int)Math.Abs(Cents.Value) <= (_score > WideFrom ? WideWindow : Window);
        _lastCents = cents;
        if (isRight) _score += Gain;
        _needed = isTest && Math.Abs(Cents.Value) is > Tolerance and < Doubtful ? 2 * Needed : Needed;
        if (_score >= _needed) End(!isTest || Math.Abs(Cents.Value) <= Tolerance);
    }

    private void HearOther()
    {
        Forget();
        IsOther = true;
        if (++_mistaken > LongestMistake && isTest) End(isInTune: false);
    }

    private void Forget()
    {
        _readings = Math.Max(0, _readings - ReadingsLost);
        IsOther = false;
        if (_readings == 0) Cents = null;
    }

    /// <summary>Half the distance to another string in cents, or an octave if there is none.</summary>
    private static double Half(int line, int other) =>
        other is < 0 or >= NeckPlan.Strings ? 1200 : Math.Abs(Technical.OpenStrings[other] - Technical.OpenStrings[line]) * 50;

    private void End(bool isInTune) => (IsDone, IsInTune) = (true, isInTune);
}
