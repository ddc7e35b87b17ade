using Quenta.Content;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Audio;

/// <summary>The button of one string. It says whether the tuner is at the string, and whether that is in tune.</summary>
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

    /// <summary>0 to 1: this string is played in place of the right one.</summary>
    public float Wrongness { get; set => Change(ref field, value); }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        _mark.Active = IsInTune;
        _head.Tone = IsHighlighted ? Look.Action : Look.Blend(Look.Danger, Dark, Wrongness);
    }
}
