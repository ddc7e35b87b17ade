using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A card that comes by after a run: a picture that lights it, with a number on it, and two lines of words.</summary>
public sealed class Notice : Column
{
    private const float LightRadius = 176;
    private const float LightFrom = 136;

    private readonly SKColor _tone;

    public Notice(SKColor tone, View picture, string heading, string words)
    {
        _tone = tone;
        Width = Look.SizeNotice;
        Height = Look.SizeNoticeHeight;
        Align = Align.Center;
        Padding = new Edges(Look.SpacePart, Look.SizeNoticeTop, Look.SpacePart, 0);
        Background = Surface.CardLit with { Radius = Look.RadiusPopup };
        picture.Width = picture.Height = Look.SizeNoticePicture;
        picture.Margin = new Edges(0, 0, 0, Look.SpaceSection);
        Children =
        [
            picture,
            new Label(heading, Look.TypeHeading) { TextAlign = Align.Center, MaxLines = 2, Balanced = true },
            new Label(words, Look.TypeBody) { TextAlign = Align.Center, Color = Look.TextSoft, Margin = new Edges(0, Look.SpaceHair, 0, 0), MaxLines = 2, Balanced = true },
        ];
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var light = SKShader.CreateRadialGradient(new SKPoint(Size.Width / 2, LightFrom), LightRadius, [_tone.WithAlpha(77), _tone.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, IsDither = true, Shader = light, BlendMode = SKBlendMode.Screen };
        canvas.DrawRoundRect(SKRect.Create(Size), Look.RadiusPopup, Look.RadiusPopup, paint);
    }
}
