using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>
/// The neck in a lesson: strings and frets, the hands, the notes to play, and the charge. It animates the change from one picture to
/// the next.
/// </summary>
public sealed class LearnGuitarArea : LessonNeck
{
    /// <summary>How far a finger lifts off when it moves.</summary>
    private const float Lift = 12;

    private const float RoomOfPlectrum = 26;

    private readonly NeckCharge _charge = new();
    private readonly NeckHand _palm = new(isPalm: true) { Cached = true };
    private readonly NeckBoard _board;
    private readonly NeckHand _fingers = new(isPalm: false) { Cached = true };
    private readonly NeckMarks _marks = new();
    private readonly NeckStroke _stroke = new();
    private readonly NeckPlan _plan;
    private NeckPlan _shown;
    private Tween? _slide;
    private Tween? _reach;

    public LearnGuitarArea(NeckPlan? plan = null, bool hasStringNumbers = true)
    {
        _plan = _shown = plan ?? new NeckPlan();
        Children = [_charge, _palm, _board = new NeckBoard { HasStringNumbers = hasStringNumbers }, _fingers, _marks, _stroke];
        SetPlan(_plan);
    }

    public NeckPicture Picture { get; private set; } = new();

    public override bool IsBehind { set => _board.IsBehind = value; }

    public override SKColor Tone { get => _charge.Tone; set => _charge.Tone = value; }

    public override SKColor? MarkTone { get => _marks.Tone; set => _marks.Tone = value; }

    public override float Progress { get => _marks.Progress; set => _marks.Progress = value; }

    /// <summary>For films: seconds since the strings were struck; negative before that.</summary>
    public float? Since { get => _stroke.Since; set => _stroke.Since = value; }

    /// <summary>All frets to show must end here, or before the pick.</summary>
    public float Edge { private get; init; } = 1240;

    /// <summary>The position of the right hand along the strings.</summary>
    public float PickX { init => _stroke.PickX = value; }

    private IEnumerable<NeckLayer> Layers => Children.OfType<NeckLayer>();

    /// <summary>Moves the hand to its new place, and also the neck if a high fret would be out of sight.</summary>
    public override void Show(NeckPicture picture, bool isInstant = false)
    {
        Picture = picture;
        // If there is nothing to show, leave the neck where it is.
        if (picture.Marks.Count + picture.Fields.Count > 0) _shown = _plan.Showing(picture.HighestFret, picture.Stroke == StrokeDirection.None ? Edge : _stroke.PickX - RoomOfPlectrum);
        SlideTo(_shown, isInstant);
        Reach(isInstant);
        foreach (var layer in Layers) layer.Picture = picture;
    }

    public override void SetCharge(float share, bool isInstant = false)
    {
        var from = _charge.Value;
        Tween.Run(isInstant ? 0 : Look.TimeMove, t => _charge.Value = from + (share - from) * t, Ease.SmoothStep, _charge, nameof(_charge.Value));
    }

    private void SlideTo(NeckPlan plan, bool isInstant)
    {
        var from = _board.Plan.Slide;
        if (from == plan.Slide) return;
        _slide?.Stop();
        if (isInstant) SetPlan(plan);
        else _slide = Tween.Run(Look.TimeScene, t => SetPlan(plan with { Slide = from + (plan.Slide - from) * t }), view: this);
    }

    private void SetPlan(NeckPlan plan)
    {
        foreach (var layer in Layers) layer.Plan = plan;
    }

    private void Reach(bool isInstant)
    {
        _reach?.Stop();
        SKPoint[] from = _fingers.Tips, to = [.. Picture.Fingers.Select(tip => _shown.PlaceOf(Picture, tip.String, tip.Fret))];
        if (isInstant || from.Length == 0 || to.Length == 0) SetTips(to);
        else if (!from.SequenceEqual(to))
            _reach = Tween.Run(Look.TimeMove, t => SetTips([.. to.Select((tip, i) =>
                new SKPoint(from[i].X + (tip.X - from[i].X) * t, from[i].Y + (tip.Y - from[i].Y) * t - (tip == from[i] ? 0 : Lift * MathF.Sin(t * MathF.PI))))]), view: this);
    }

    private void SetTips(SKPoint[] tips) => _palm.Tips = _fingers.Tips = tips;
}
