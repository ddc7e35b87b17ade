using Quenta.Content;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Audio;

/// <summary>The button of a string. It shows whether the tuner is working on it, and whether it is in tune.</summary>
public sealed class TunerNote : LitButton
{
    private static readonly SKColor Dark = Look.SurfaceCard;

    private readonly Head _head;
    private readonly Mark _mark = new() { Active = false };

    public TunerNote(string name)
    {
        FocusRadius = Look.RadiusCard;
        _head = Add(new Head(PitchNamesList.Shown(name), Look.SizeHeadLarge) { Tone = Dark, Corner = _mark });
    }

    public bool IsHighlighted { get; set => Change(ref field, value); }

    public bool IsInTune { get; set => Change(ref field, value); }

    /// <summary>From 0 to 1. Rises when this string is played instead of the right one.</summary>
    public float Wrongness { get; set => Change(ref field, value); }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        _mark.Active = IsInTune;
        _head.Tone = IsHighlighted ? Look.Action : Look.Blend(Look.Danger, Dark, Wrongness);
    }
}
