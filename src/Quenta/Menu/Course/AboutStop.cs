/*
 * Builds, in one pass of the constructor, a column at the left edge that describes one stop: a
 * progress ring around the icon of its section, then the level and section names, then the
 * contents. The label of a section without a name is turned off. Progress is read only here and
 * nothing is kept, so showing later progress takes a new instance.
 */
using Quenta.CourseMap;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Name and content of a stop of the course, and the player's progress there.</summary>
public sealed class AboutStop : Column
{
    private const float RingSize = 144;
    private const float Thickness = 12;
    private const float IconSize = 56;

    public AboutStop(CourseStop stop)
    {
        Anchor = Anchor.TopLeft;
        X = Look.SpaceEdge;
        Y = 184;
        Gap = Look.SpacePart;
        Children =
        [
            new Ring(RingSize, Thickness)
            {
                // The cast makes the division fractional, so 3 completed of 4 fill the ring to
                // .75. Without it, whole numbers would give 0 until the stop is complete.
                Background = new Surface(Look.GroundDeep) { Radius = Look.RadiusRound }, Margin = new Edges(0, 0, 0, Look.SpaceTight),
                Tone = Look.Level(stop.Level), Value = (float)stop.Completed / stop.Total,
                Children = [new IconView(StopButton.IconOf(stop.Section), IconSize) { Anchor = Anchor.Middle }],
            },
            new Row
            {
                Gap = Look.SpacePart, Align = Align.Center,
                Children =
                [
                    Head.Level(stop.Level),
                    new Column
                    {
                        Children =
                        [
                            new Label(LevelSections.NameOf(stop.Level), Look.TypeTitle),
                            new Label(LevelSections.NameOf(stop.Section), Look.TypeStrong) { Color = Look.TextSoft, Active = LevelSections.NameOf(stop.Section) != "" },
                        ],
                    },
                ],
            },
            new Label(LevelSections.ContentsOf(stop.Level, stop.Section), Look.TypeLabel) { Color = Look.TextMuted, MaxWidth = 320 },
        ];
    }
}
