using System.Collections;
using System.Numerics;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui.Animation;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>A challenge of a level: its number, its place on the course, and its card. The card that is open is larger, and can be started.</summary>
public sealed class HerosJourneyChallengeCell : View
{
    public const float OpenHeight = 208;
    public const float Gap = Look.SpaceGroup;

    private const float CardLeft = 138;
    private const float LineX = 113;
    private const float LineWidth = 4;
    private const float Swing = 9;
    private const float Dot = 18;
    private const float SmallestTitle = .7f;
    private const float Bounce = 2;
    private const float LargeArt = OpenHeight - 2 * Look.SpaceTight;

    private readonly Label _number = new("", Look.TypeHeading) { Wrap = false };
    private readonly Label _count = new("", Look.TypeLabel) { Color = Look.TextMuted, Wrap = false };
    private readonly SoundingString _swing = new() { Anchor = Anchor.TopLeft, X = LineX, Width = OpenHeight, Rotation = 90, Origin = Vector2.Zero, Swing = Swing };
    private readonly Ball _ball = new() { Anchor = Anchor.MiddleLeft, X = LineX, Pivot = new(.5f, .5f) };
    private readonly SongArtView _art = new() { Width = LargeArt, Height = LargeArt, Origin = Vector2.Zero };
    private readonly EmblemView _emblem = new() { Width = LargeArt, Height = LargeArt, Origin = Vector2.Zero };
    private readonly View _picture;
    private readonly Label _title = new("", Look.TypeHeading) { MaxLines = 1, SmallestZoom = SmallestTitle };
    private readonly Label _about = new("", Look.TypeLabel) { MaxLines = 1 };
    private readonly PushButton _start = new("", Icon.Play) { Name = "Start", IsSquare = true, Rest = 1 };
    private readonly Label _stepName = new("", Look.TypeLabel) { Color = Look.TextSoft };
    private readonly Label _steps = new("", Look.TypeLabel) { Color = Look.TextSoft };
    private readonly Row _stepRow;
    private readonly StepTails _tails = new() { Margin = new Edges(0, 0, Look.SpaceHair, Look.SpaceHair) };
    private readonly Mark _mark = new();
    private bool _isFirst;

    public HerosJourneyChallengeCell()
    {
        _picture = new View { Children = [_art, _emblem] };
        _stepRow = new Row { Justify = Justify.Between, Margin = new Edges(0, 0, Look.SpaceHair, Look.SpaceHair), Children = [_stepName, _steps] };
        Card = new Tile(_picture)
        {
            Anchor = Anchor.Fill, Margin = new Edges(CardLeft, 0, 0, 0),
            Lines =
            [
                new Row { Gap = Look.SpaceNear, Margin = new Edges(0, Look.SpaceHair, Look.SpaceHair, 0), Children = [new Column { Grow = 1, Gap = Look.SpaceHair, Align = Align.Stretch, Children = [_title, _about] }, _start] },
                new View { Grow = 1 },
                _stepRow,
                _tails,
            ],
        };
        Card.Add(_mark);
        Children =
        [
            new Row { Anchor = Anchor.MiddleLeft, X = LineX - Dot / 2 - Look.SpacePart, Pivot = new(1, .5f), Gap = Look.SpaceHair, Align = Align.End, Children = [_number, _count] },
            Card,
            _swing,
            _ball,
        ];
    }

    public Tile Card { get; }

    public HJChallenge? challenge { get; private set; }

    /// <summary>How far the course is gold below this challenge, from 0 to 1.</summary>
    public float Gone
    {
        get;
        set
        {
            field = value;
            ShowWay();
        }
    }

    /// <summary>How far the card has grown, from 0 to 1.</summary>
    public float Openness
    {
        get;
        set
        {
            field = value;
            var isOpen = value > .5f;
            _start.Active = _stepRow.Active = _ball.Active = Card.IsPicked = isOpen;
            _title.Style = isOpen ? Look.TypeTitle : Look.TypeHeading;
            _about.Style = isOpen ? Look.TypeBody : Look.TypeLabel;
            _about.Color = isOpen ? Look.TextSoft : Look.TextMuted;
            _number.Style = isOpen ? Look.TypeTitle : Look.TypeHeading;
            // Both stand on one line.
            _count.Margin = new Edges(0, 0, 0, isOpen ? 5 : 2);
            Card.Background = isOpen ? new Surface(SKColors.Transparent) { Radius = Look.RadiusCard, Glow = Look.GlowWide(Card.Tone), SecondGlow = Look.GlowNear(Card.Tone) } : null;
            _picture.Width = _picture.Height = HeightOf(value) - 2 * Look.SpaceTight;
            _art.Scale = _emblem.Scale = new Vector2(_picture.Width / LargeArt);
            _art.ClipRadius = _emblem.ClipRadius = Look.RadiusHead / _art.Scale.X;
            ShowWay();
        }
    }

    public static float HeightOf(float openness) => Look.SizeTile + (OpenHeight - Look.SizeTile) * openness;

    /// <param name="number">Its place in the section, from 1.</param>
    /// <param name="total">How many the section has.</param>
    public void Configure(HJChallenge newChallenge, int number, int total, bool isCompleted, float openness)
    {
        challenge = newChallenge;
        _isFirst = number == 1;
        _number.Text = total > 1 ? number.ToString() : "";
        _count.Text = total > 1 ? $"/ {total}" : "";
        Card.Tone = _art.Tone = _emblem.Tone = _tails.Tone = Look.Level(newChallenge.level);

        var facts = ChallengeFacts.Of(newChallenge);
        _title.Text = RichText.Escape(facts.Title);
        _about.Text = RichText.Escape(facts.About);
        _steps.Text = facts.Drills;
        _stepName.Text = newChallenge.parts.Length > 0 ? Localized.String("ACTION_DRILLS", "Drills") : Localized.String("EXERCISES", "Exercises");
        _tails.Count = facts.Total;
        _tails.Completed = facts.Completed;

        _art.Active = newChallenge.parts.Length > 0;
        _emblem.Active = !_art.Active;
        if (newChallenge.parts is [var part, ..])
        {
            _art.Id = SongView.ArtOf(part.song.Annotations[0]);
            _art.Motif = part.challengeType == ChallengeType.Song ? null : Motif.Strings;
        }
        else if (newChallenge.learn is { } trainer) _emblem.Trainer = Emblem.Of(trainer.learnType);

        _mark.Active = isCompleted;
        Gone = isCompleted ? 1 : 0;
        Openness = openness;
    }

    public Action Selected { set => Card.Clicked = value; }

    public Action Started { set => _start.Clicked = value; }

    /// <summary>The Enter key starts it while it is open. What is done is only played again by a press on its button.</summary>
    public bool IsOffered { set => _start.Shortcut = value ? Key.Enter : Key.Other; }

    /// <summary>The challenge is done: its mark comes, and the course turns gold down to the next one.</summary>
    public IEnumerator Celebrate()
    {
        _mark.Active = true;
        StartTask(_mark.Bounce(Bounce));
        yield return Tween.Run(Look.TimeScene, t => Gone = t, Ease.InOutCubic, this);
    }

    /// <summary>The course swings where the player is, and is still where he has been.</summary>
    private void ShowWay()
    {
        _swing.Active = Openness > 0 && Gone == 0;
        _swing.To = HeightOf(Openness);
        _swing.Swing = Swing * Openness;
        Repaint();
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, StrokeWidth = LineWidth };
        var end = Size.Height + Gap;
        if (_isFirst) PaintLine(-Stage!.Height, 0, Look.Gold);
        PaintLine(_swing.Active ? Size.Height : 0, end, Look.String);
        PaintLine(0, Gone * end, Look.Gold);
        if (_ball.Active) return;
        paint.Color = Gone > 0 ? Look.Gold : Look.String;
        canvas.DrawCircle(LineX, Size.Height / 2, Dot / 2, paint);
        if (Gone > 0) return;
        paint.Color = Look.GroundDeep;
        canvas.DrawCircle(LineX, Size.Height / 2, Dot / 2 - Look.SizeString, paint);

        void PaintLine(float from, float to, SKColor color)
        {
            paint.Color = color;
            if (to > from) canvas.DrawLine(LineX, from, LineX, to, paint);
        }
    }
}
