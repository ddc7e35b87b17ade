using System.Collections;
using Quenta.CourseMap;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>A challenge of a stop: its number, its piece of the course line, and its card.</summary>
public sealed class HerosJourneyChallengeCell : View
{
    public const float Gap = Look.SpaceGroup;

    private const float NumberWidth = 88;

    private readonly Label _number = new("", Look.TypeHeading) { Wrap = false };
    private readonly Label _total = new("", Look.TypeLabel) { Color = Look.TextMuted, Wrap = false };
    private readonly CoursePiece _course = new();

    public HerosJourneyChallengeCell() => Add(new Row
    {
        Anchor = Anchor.Fill, Gap = Look.SpacePart, Align = Align.Stretch,
        Children =
        [
            new View
            {
                Width = NumberWidth, Children = [new Row { Anchor = Anchor.MiddleRight, Gap = Look.SpaceHair, Align = Align.End, Children = [_number, _total] }],
            },
            _course,
            Card,
        ],
    });

    public ChallengeCard Card { get; } = new() { Grow = 1, Height = float.NaN };

    /// <summary>How far the card is open, from 0 to 1.</summary>
    public float Openness
    {
        set
        {
            Card.Openness = _course.Openness = value;
            _number.Style = value > .5f ? Look.TypeTitle : Look.TypeHeading;
            // Keeps both numbers on one baseline.
            _total.Margin = new Edges(0, 0, 0, value > .5f ? 5 : 2);
        }
    }

    /// <param name="number">The position of the challenge at the stop, from 1.</param>
    /// <param name="total">The number of challenges at the stop. A single one shows no number.</param>
    public void Configure(HJChallenge challenge, int number, int total, bool isCompleted, float openness)
    {
        _number.Text = total > 1 ? number.ToString() : "";
        _total.Text = total > 1 ? $"/ {total}" : "";
        _course.IsFirst = number == 1;
        _course.Gone = isCompleted ? 1 : 0;
        Card.Configure(challenge, isCompleted);
        Openness = openness;
    }

    /// <summary>Shows the check mark, and turns the course gold down to the next challenge.</summary>
    public IEnumerator Celebrate()
    {
        Card.Celebrate();
        yield return Tween.Run(Look.TimeScene, t => _course.Gone = t, Ease.InOutCubic, this);
    }
}
