using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>A sign over the stop with the next challenge. It says what comes next, and a click anywhere on it starts that.</summary>
public sealed class NextSign : Button
{
    private const float SignHeight = 72;
    private const float LongestTitle = 320;

    /// <summary>Measured from the lower edge of the page: high enough to clear all stops, including the neighbors.</summary>
    private const float Foot = 458;

    public NextSign(HJChallenge next, CourseStop stop, Action start)
    {
        Height = SignHeight;
        Anchor = Anchor.BottomLeft;
        Pivot = new(.5f, 1);
        Y = -Foot;
        (Clicked, Rest) = (start, 1);
        // The keyboard focus goes to the button on the sign.
        Focusable = false;
        // A pianist's main section has no name of its own.
        var section = LevelSections.NameOf(stop.Section) is { Length: > 0 } name ? name : LevelSections.NameOf(stop.Level);
        Background = Surface.CardLit;
        Children =
        [
            new View
            {
                Anchor = Anchor.Bottom, Y = Look.SpaceOverhang, Width = Look.SizeIconSmall, Height = Look.SizeIconSmall, Rotation = 45,
                Background = new Surface(Look.SurfaceLitFoot) { Radius = Look.SpaceHair },
            },
            new Row
            {
                Anchor = Anchor.LeftEdge, Gap = Look.SpacePart, Align = Align.Center, Padding = new Edges(Look.SpaceRow, 0, Look.SpaceTight, 0),
                Children =
                [
                    new Column
                    {
                        Children =
                        [
                            new Label($"{Localized.String("TRANSITION_NEXT_CHALLENGE_TITLE", "Next:")} {section} {stop.PlaceOf(next.id) + 1}", Look.TypeCaption) { Color = Look.TextSoft, Wrap = false },
                            new Label(RichText.Escape(ChallengeFacts.TitleOf(next).Alone), Look.TypeStrong) { MaxLines = 1, MaxWidth = LongestTitle },
                        ],
                    },
                    new PushButton("", Icon.Play) { Name = "Let's Go", IsSquare = true, Shortcut = Key.Enter, Rest = 1, Clicked = start },
                ],
            },
        ];
    }
}
