using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The chords or notes to play, in place of a title. The current one is large.</summary>
internal sealed class ChordRow : Row
{
    private const float Small = 22;
    private const float Large = 56;
    private const float Next = .6f;

    /// <summary>The number of names in sight; the row moves along with the current one.</summary>
    private const int Most = 7;

    private readonly IReadOnlyList<string> _names;
    private readonly Label[] _labels;
    private float _place;
    private Tween? _move;

    public ChordRow(IReadOnlyList<string> names, int due)
    {
        _names = names;
        _labels = [.. names.Take(Most).Select(_ => new Label { Wrap = false })];
        Anchor = Anchor.Top;
        Y = Look.SpaceTop;
        Height = Look.SizeControl;
        Gap = Look.SpaceEdge;
        Align = Align.Center;
        Children = _labels;
        Show(due);
    }

    /// <summary>Moves to another name, which grows while the last one shrinks.</summary>
    public void MoveTo(int due)
    {
        _move?.Stop();
        var from = _place;
        if (Math.Abs(due - from) > 1) Show(due);
        else _move = Tween.Run(Look.TimeMove, t => Show(from + (due - from) * t), view: this);
    }

    /// <summary>Shows only the current name and a smaller one for the next.</summary>
    public void Tell(string due, string next)
    {
        _move?.Stop();
        for (var i = 0; i < _labels.Length; i++) _labels[i].Active = i < 2;
        Set(_labels[0], due, Large, Look.TextMain);
        if (_labels.Length > 1) Set(_labels[1], next, Large * Next, Look.TextMuted);
    }

    private static void Set(Label label, string name, float size, SKColor color)
    {
        label.Text = name;
        label.Style = Look.TypeHeading with { Size = size, LineHeight = 1 };
        label.Color = color;
    }

    private void Show(float place)
    {
        _place = place;
        var first = Math.Clamp((int)MathF.Round(place) - Most / 2, 0, _names.Count - _labels.Length);
        for (var i = 0; i < _labels.Length; i++)
        {
            var size = Math.Clamp(1 - Math.Abs(first + i - place), 0, 1);
            Set(_labels[i], _names[first + i], Small + (Large - Small) * size, Look.Blend(Look.TextMain, Look.TextMuted, size));
        }
    }
}
