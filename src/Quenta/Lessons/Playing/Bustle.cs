using Quenta.Audio;

namespace Quenta.Lessons;

/// <summary>
/// Detects continuous sounds from a television, from people talking, or from someone who plays freely. A player who looks for a note
/// pauses to see whether it was right. Strokes much softer than the latest one don't count, because the player may not be alone.
/// </summary>
internal sealed class Bustle
{
    /// <summary>How long a stroke is remembered, in windows: 2.5 seconds.</summary>
    private const int Memory = 78;

    /// <summary>This many strokes within that time may still come from a player who misses the note twice.</summary>
    private const int Most = 3;

    /// <summary>How long strokes are trusted after a right note, in windows: 10 seconds.</summary>
    private const int Trust = 312;

    /// <summary>Windows until a stroke reaches its full power.</summary>
    private const int Swelling = 3;

    /// <summary>Strokes with less than this share of the latest one's power don't count.</summary>
    private const float AsLoud = .15f;

    /// <summary>The smallest share of new sound in a stroke. With less, it is only the flicker of a ringing string.</summary>
    private const double LeastOfNew = .005;

    /// <summary>The smallest share of new sound in an intended stroke. With less, a finger may just have let go of a string.</summary>
    private const double LeastMeant = .3;

    private readonly List<(int Window, float Power, double New)> _strokes = [];
    private int _window;
    private int _trustedUntil;
    private float _right;

    public bool IsOn { get; private set; }

    /// <summary>The latest window has a new stroke.</summary>
    public bool IsStruck { get; private set; }

    /// <summary>The latest stroke was intended.</summary>
    public bool IsMeant => _strokes is [.., var last] && last.New >= LeastMeant && last.Power >= AsLoud * _right;

    public void Forget()
    {
        _strokes.Clear();
        IsOn = false;
    }

    /// <summary>The player has just played the right note, so the next strokes are probably the player's, too.</summary>
    public void Trusts()
    {
        _trustedUntil = _window + Trust;
        if (_strokes is [.., var last]) _right = last.Power;
    }

    public void Hear(DetectionOutput heard)
    {
        _window++;
        IsStruck = heard.isStroke && heard.newShare >= LeastOfNew;
        if (IsStruck) _strokes.Add((_window, 0, 0));
        if (_strokes.Count > 0 && _strokes[0].Window <= _window - Memory) _strokes.RemoveAt(0);
        if (_strokes is [.., var last] && _window - last.Window < Swelling)
            _strokes[^1] = (last.Window, Math.Max(last.Power, OwnSound.Power(heard.samples.AsSpan(^AudioController.StepLength..))), Math.Max(last.New, heard.newShare));

        var asLoud = 0;
        foreach (var (_, power, _) in _strokes)
            if (power >= AsLoud * _strokes[^1].Power) asLoud++;
        IsOn = asLoud > Most && _window >= _trustedUntil;
    }
}
