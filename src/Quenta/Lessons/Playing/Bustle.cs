using Quenta.Audio;

namespace Quenta.Lessons;

/// <summary>
/// Notices that one thing after the other is struck: by a television, by people who talk, by somebody who plays for himself. Who
/// looks for a note on a page waits to see whether it was right. What is much softer than the last stroke doesn't count, since a
/// player may have company.
/// </summary>
internal sealed class Bustle
{
    /// <summary>Windows for which a stroke is remembered: 2.5 seconds.</summary>
    private const int Memory = 78;

    /// <summary>Strokes within that time that are still a player's, who may have missed the note twice.</summary>
    private const int Most = 3;

    /// <summary>Windows for which nobody doubts who plays: 10 seconds.</summary>
    private const int Trust = 312;

    /// <summary>Windows until a stroke is as loud as it gets.</summary>
    private const int Swelling = 3;

    /// <summary>The power that a stroke has at least beside the last one, to count.</summary>
    private const float AsLoud = .15f;

    /// <summary>What a stroke brings at least of all that sounds: a string that rings on may flicker.</summary>
    private const double LeastOfNew = .005;

    /// <summary>What a stroke brings that the player means: more than a finger that lets go of a string.</summary>
    private const double LeastMeant = .3;

    private readonly List<(int Window, float Power, double New)> _strokes = [];
    private int _window;
    private int _trustedUntil;
    private float _right;

    public bool IsOn { get; private set; }

    /// <summary>Something new was struck in the latest window.</summary>
    public bool IsStruck { get; private set; }

    /// <summary>The latest stroke was one that the player meant.</summary>
    public bool IsMeant => _strokes is [.., var last] && last.New >= LeastMeant && last.Power >= AsLoud * _right;

    public void Forget()
    {
        _strokes.Clear();
        IsOn = false;
    }

    /// <summary>The player has just played what was asked for, so it is he who goes on.</summary>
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
