namespace Quenta.Game;

/// <summary>The part of a piece to practice, as shares of a pass. It is never too short to play.</summary>
internal sealed class PracticeStretch(double passSeconds)
{
    private const double ShortestSeconds = 2;

    private readonly float _shortest = (float)Math.Min(1, ShortestSeconds / passSeconds);

    public float From { get; private set; }

    public float To { get; private set; } = 1;

    public bool IsWhole => From <= 0 && To >= 1;

    /// <summary>Moves the start, and also the end if it is in the way.</summary>
    public void SetFrom(float share)
    {
        From = Math.Clamp(share, 0, 1 - _shortest);
        To = Math.Max(To, From + _shortest);
    }

    /// <summary>Moves the end, and also the start if it is in the way.</summary>
    public void SetTo(float share)
    {
        To = Math.Clamp(share, _shortest, 1);
        From = Math.Min(From, To - _shortest);
    }
}
