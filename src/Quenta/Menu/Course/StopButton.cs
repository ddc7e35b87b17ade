/*
 * Builds a round button from a CourseStop: a ring filled by the share of completed challenges, an
 * icon inside it, and the count and section name below. The constructor reads the progress once,
 * so a change shows only when the button is built anew, as HerosJourneyController does for the
 * whole path. The next stop also gets a glow, a circle drawn around it and a wider focus area.
 */
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>A stop on the course: its topic, its progress, and a star when it is complete.</summary>
public sealed class StopButton : Button
{
    private const float Diameter = 80;

    private const float Thickness = 8;
    private const float StarSize = 42;
    private const float IconSize = 30;
    private const float SmallestName = .7f;

    private readonly bool _isNext;

    public StopButton(CourseStop stop, bool isNext)
    {
        _isNext = isNext;
        Stop = stop;
        Name = $"{stop.Level} {stop.Section}";
        Width = Height = Diameter;
        FocusRadius = Look.RadiusRound;
        // Colors the ring, the star and the glow of a completed stop; an unfinished one has its
        // level's color and a plain icon.
        var tone = stop.IsComplete ? Look.Gold : Look.Level(stop.Level);
        Background = new Surface(Look.GroundDeep)
        {
            Radius = Look.RadiusRound, Glow = stop.IsComplete ? Look.GlowNear(tone) : isNext ? Look.GlowWide(Look.String) : default, SecondGlow = isNext ? Look.GlowWide(Look.String) : default,
        };
        Children =
        [
            new Ring(Diameter, Thickness)
            {
                // The cast comes before the division, as whole numbers would give 0 until the stop
                // is complete: 3 of 4 is .75.
                Tone = tone, Value = (float)stop.Completed / stop.Total,
                Children = [new IconView(stop.IsComplete ? Icon.Star : IconOf(stop.Section), stop.IsComplete ? StarSize : IconSize) { Anchor = Anchor.Middle, Tone = stop.IsComplete ? tone : Look.TextMain }],
            },
            new Column
            {
                Anchor = Anchor.Bottom, Pivot = new(.5f, 0), Y = Look.SpaceNear, Align = Align.Center,
                Children =
                [
                    new Label($"{stop.Completed} / {stop.Total}", Look.TypeLabel with { Weight = Look.WeightTitle }) { Wrap = false },
                    new Label(LevelSections.NameOf(stop.Section), Look.TypeCaption) { Width = Diameter + Look.SpaceNear, Color = Look.TextSoft, TextAlign = Align.Center, MaxLines = 1, SmallestZoom = SmallestName },
                ],
            },
        ];
    }

    public CourseStop Stop { get; }

    /// <summary>
    /// Melody depends on the instrument chosen when the button is built. Sections without a case of
    /// their own get the trophy.
    /// </summary>
    public static Icon IconOf(LevelSection section) => section switch
    {
        LevelSection.Melody => GameInfo.currentInstrument == Instrument.Piano ? Icon.PianoKeys : Icon.MusicNotes,
        LevelSection.Rhythm => Icon.Metronome,
        LevelSection.Musicality => Icon.Ear,
        _ => Icon.Trophy,
    };

    /// <summary>Around the next stop's own circle.</summary>
    protected override SKRect FocusArea => _isNext ? SKRect.Inflate(base.FocusArea, Look.SpaceTight, Look.SpaceTight) : base.FocusArea;

    protected override void DrawOver(SKCanvas canvas)
    {
        if (Light > 0) new Surface(Look.LightOver) { Radius = Look.RadiusRound }.Paint(canvas, SKRect.Create(Size), Light);
        if (_isNext)
        {
            using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = Look.SizeString, Color = Look.LightCold };
            // A stroke is centered on its radius, so half its width is added to keep its inner
            // edge SpaceHair outside the button.
            canvas.DrawCircle(Diameter / 2, Diameter / 2, Diameter / 2 + Look.SpaceHair + Look.SizeString / 2, paint);
        }
        base.DrawOver(canvas);
    }
}
