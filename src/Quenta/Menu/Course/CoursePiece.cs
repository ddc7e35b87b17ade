using System.Numerics;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>The course line beside one challenge and down to the next: gold behind the player, swinging at the open challenge.</summary>
public sealed class CoursePiece : View
{
    private const float PieceWidth = 18;

    private const float Middle = PieceWidth / 2;
    private const float Thickness = 4;
    private const float WidestSwing = 9;

    private readonly SoundingString _swing = new() { Anchor = Anchor.TopLeft, X = Middle, Width = ChallengeCard.OpenHeight, Rotation = 90, Origin = Vector2.Zero };
    private readonly Ball _ball = new() { Anchor = Anchor.Middle };

    public CoursePiece()
    {
        Width = PieceWidth;
        Children = [_swing, _ball];
    }

    /// <summary>For the first challenge, the line also continues upward.</summary>
    public bool IsFirst { get; set => SetPainted(ref field, value); }

    /// <summary>The share of this piece that is gold, from 0 to 1.</summary>
    public float Gone { get; set => Change(ref field, value); }

    /// <summary>How far the challenge is open, from 0 to 1.</summary>
    public float Openness { get; set => Change(ref field, value); }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, StrokeWidth = Thickness };
        var end = Size.Height + HerosJourneyChallengeCell.Gap;
        if (IsFirst) PaintLine(-Stage!.Height, 0, Look.Gold);
        PaintLine(_swing.Active ? Size.Height : 0, end, Look.String);
        PaintLine(0, Gone * end, Look.Gold);
        if (_ball.Active) return;
        paint.Color = Gone > 0 ? Look.Gold : Look.String;
        canvas.DrawCircle(Middle, Size.Height / 2, Middle, paint);
        if (Gone > 0) return;
        paint.Color = Look.GroundDeep;
        canvas.DrawCircle(Middle, Size.Height / 2, Middle - Look.SizeString, paint);

        void PaintLine(float from, float to, SKColor color)
        {
            paint.Color = color;
            if (to > from) canvas.DrawLine(Middle, from, Middle, to, paint);
        }
    }

    private void Change(ref float field, float value)
    {
        field = value;
        _ball.Active = Openness > .5f;
        _swing.Active = Openness > 0 && Gone == 0;
        _swing.To = ChallengeCard.HeightOf(Openness);
        _swing.Swing = WidestSwing * Openness;
        Repaint();
    }
}
