using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A card that appears after a run: a glowing picture with a number, and one or two lines of text.</summary>
public sealed class Notice : Column
{
    /// <param name="words">The second line. Without it, the card is lower.</param>
    public Notice(SKColor tone, View picture, string heading, string words = "")
    {
        Width = Look.SizeNotice;
        Height = words.Length > 0 ? Look.SizeNoticeHeight : float.NaN;
        Align = Align.Center;
        Padding = new Edges(Look.SpacePart, Look.SizeNoticeTop, Look.SpacePart, words.Length > 0 ? 0 : Look.SizeNoticeTop);
        Background = new LitCard(tone);
        picture.Width = picture.Height = Look.SizeNoticePicture;
        picture.Margin = new Edges(0, 0, 0, Look.SpaceSection);
        Children =
        [
            picture,
            new Label(heading, Look.TypeHeading) { TextAlign = Align.Center, MaxLines = 3, SmallestZoom = .7f, Balanced = true },
            SecondLine = new Label(words, Look.TypeBody) { TextAlign = Align.Center, Color = Look.TextSoft, Margin = new Edges(0, Look.SpaceHair, 0, 0), MaxLines = 2, Balanced = true, Active = words.Length > 0 },
        ];
    }

    /// <summary>The second line, so that it can appear later.</summary>
    public View SecondLine { get; }

    /// <summary>A card lit by its picture.</summary>
    private sealed record LitCard(SKColor Tone) : Background
    {
        private const float LightRadius = 176;
        private const float LightFrom = 136;
        private static readonly Surface Card = Surface.CardLit with { Radius = Look.RadiusPopup };

        public override float Reach => Card.Reach;

        protected override void Draw(SKCanvas canvas, SKRect area, float alpha)
        {
            Card.Paint(canvas, area, alpha);
            using var light = SKShader.CreateRadialGradient(new SKPoint(area.MidX, area.Top + LightFrom), LightRadius, [Tone.WithAlpha(77), Tone.WithAlpha(0)], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, IsDither = true, Shader = light, BlendMode = SKBlendMode.Screen };
            canvas.DrawRoundRect(area, Look.RadiusPopup, Look.RadiusPopup, paint);
        }
    }
}
