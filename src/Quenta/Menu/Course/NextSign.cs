using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Stands over the stop where the course goes on, says what comes next, and starts it.</summary>
public sealed class NextSign : View
{
    /// <summary>From its foot to the stop.</summary>
    public const float Distance = 42;

    private const float SignHeight = 72;

    public NextSign(HJChallenge next, CourseStop stop, Action start)
    {
        Height = SignHeight;
        var number = Array.IndexOf(stop.Challenges, next) + 1;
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
                            new Label($"{Localized.String("TRANSITION_NEXT_CHALLENGE_TITLE", "Next:")} {LevelSections.NameOf(stop.Section)} {number}", Look.TypeCaption) { Color = Look.TextSoft, Wrap = false },
                            new Label(RichText.Escape(ChallengeFacts.Of(next).Title), Look.TypeStrong) { Wrap = false },
                        ],
                    },
                    new PushButton("", Icon.Play) { Name = "Let's Go", IsSquare = true, Shortcut = Key.Enter, Rest = 1, Clicked = start },
                ],
            },
        ];
    }
}
