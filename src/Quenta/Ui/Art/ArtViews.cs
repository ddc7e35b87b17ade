using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A song's picture. It is painted once per size.</summary>
public sealed class SongArtView : View
{
    public SongArtView()
    {
        Width = Height = Look.SizeArt;
        Clip = Cached = true;
        ClipRadius = Look.RadiusHead;
        Overflow = 0;
    }

    public string Id { get; set => SetPainted(ref field, value); } = "";

    public SKColor Tone { get; set => SetPainted(ref field, value); }

    /// <summary>Null: chosen by the song's name. Lessons and exercises always have strings.</summary>
    public Motif? Motif { get; set => SetPainted(ref field, value); }

    protected override void Draw(SKCanvas canvas) => SongArt.Paint(canvas, Size, Id, Tone, Motif);
}

/// <summary>A trainer's picture.</summary>
public sealed class EmblemView : View
{
    public EmblemView()
    {
        Width = Height = Look.SizeArt;
        Clip = Cached = true;
        ClipRadius = Look.RadiusHead;
        Overflow = 0;
    }

    public Trainer Trainer { get; set => SetPainted(ref field, value); }

    public SKColor Tone { get; set => SetPainted(ref field, value); }

    protected override void Draw(SKCanvas canvas) => Emblem.Paint(canvas, Size, Trainer, Tone);
}

/// <summary>A badge with this width; its height is 4/3 of that.</summary>
public sealed class BadgeView : View
{
    public BadgeView(float width)
    {
        Width = width;
        Height = width * 4 / 3;
        Cached = true;
        Overflow = 0;
    }

    public BadgeKind Kind { get; set => SetPainted(ref field, value); }

    public int Number { get; set => SetPainted(ref field, value); }

    /// <summary>What the number counts, such as "days in a row"; small badges leave it out.</summary>
    public string Caption { get; set => SetPainted(ref field, value); } = "";

    /// <summary>How much of the ring's light is on, from 0 to 1.</summary>
    public float Light { get; set => SetPainted(ref field, value); } = 1;

    protected override void Draw(SKCanvas canvas) =>
        BadgeArt.Paint(canvas, Size, Kind, Number, Size.Height >= BadgeArt.LeastHeightForWords ? Caption : "", Light);
}
