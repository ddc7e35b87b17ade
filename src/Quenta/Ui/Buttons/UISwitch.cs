/*
 * Draws a switch from the base class's Way: the track first, then its filled part, then the head
 * on top. Position, fill and color all follow Way, so they change together.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A switch that looks like a note; its tail appears when it is on.</summary>
public class UISwitch : Switch
{
    private const float HeadWidth = 27;
    private const float TrackInset = 7;
    /// <summary>
    /// 56% muted text color, the rest panel color.
    /// </summary>
    private static readonly SKColor Off = Look.Blend(Look.TextMuted, Look.SurfacePanel, .56f);
    private static readonly Surface Filled = new(Look.Blend(Look.Action, Look.GroundDeep, .7f)) { Radius = Look.RadiusRound };

    public UISwitch()
    {
        Width = Look.SizeMode;
        Height = Look.SizeHead;
        FocusRadius = Look.RadiusSmall;
    }

    /// <summary>The player has used the switch.</summary>
    public Action<bool>? OnToggled { get => Changed; set => Changed = value; }

    /// <summary>Sets the state without calling <see cref="OnToggled"/>.</summary>
    public void SetOn(bool on) => Set(on, tell: false);

    protected override void OnStateChanged()
    {
        Alpha = Usable ? 1 : Look.Dimmed;
        base.OnStateChanged();
    }

    protected override void Draw(SKCanvas canvas)
    {
        // The left edge of the head. At a width of 60 it goes from 0 to 33 as Way goes from 0 to
        // 1.
        var head = Way * (Size.Width - HeadWidth);
        var track = SKRect.Create(0, TrackInset, Size.Width, Size.Height - 2 * TrackInset);
        Surface.Well.Paint(canvas, track);
        // The fill ends at the right edge of the head, which is painted later and covers its round
        // end.
        if (Way > 0) Filled.Paint(canvas, track with { Right = head + HeadWidth });
        (Surface.Bright(Look.Blend(Look.Action, Off, Way), Look.RadiusSmall) with { Shadow = new Shadow(Look.SurfaceWell, 8, 3) })
            .Paint(canvas, SKRect.Create(head, 0, HeadWidth, Size.Height));
    }
}
