/*
 * Shows one challenge as a tile that can change between a small closed state and a large open one.
 * Configure fills in the texts, progress, color and picture, mostly from ChallengeFacts, while
 * Openness sets the layout. The picture follows Openness continuously, but texts, button and glow
 * switch at the halfway point. The glow copies the card's tone when Openness is set, so call
 * Configure first, and set Openness again if the tone changes later.
 */
using System.Numerics;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>A challenge and the player's progress in it. An open card is larger, glows, and has a start button.</summary>
public sealed class ChallengeCard : Tile
{
    /// <summary>
    /// CoursePiece also uses this as the full length of its swinging string, so changing it changes
    /// the line beside the card too.
    /// </summary>
    public const float OpenHeight = 208;

    private const float SmallestTitle = .7f;
    private const float Bounce = 2;
    /// <summary>
    /// Equals the picture size that Openness computes at 1, so a fully open card shows its pictures
    /// at scale 1 and any smaller one scales them down.
    /// </summary>
    private const float LargePicture = OpenHeight - 2 * Look.SpaceTight;

    /// <summary>
    /// Only this holder changes its size in the layout. The art and the emblem inside keep their
    /// full size and are scaled to fit it.
    /// </summary>
    private readonly View _picture;
    private readonly SongArtView _art = new() { Width = LargePicture, Height = LargePicture, Origin = Vector2.Zero };
    private readonly EmblemView _emblem = new() { Width = LargePicture, Height = LargePicture, Origin = Vector2.Zero };
    private readonly Label _title = new("", Look.TypeHeading) { MaxLines = 1, SmallestZoom = SmallestTitle, Balanced = true };
    private readonly Label _about = new("", Look.TypeLabel) { MaxLines = 1 };
    private readonly IconButton _film = new(Icon.FilmSlate) { Name = "Film", Active = false };
    private readonly PushButton _start = new("", Icon.Play) { Name = "Start", IsSquare = true, Rest = 1 };
    private readonly Row _count;
    private readonly Label _counted = new("", Look.TypeLabel) { Color = Look.TextSoft };
    private readonly Label _steps = new("", Look.TypeLabel) { Color = Look.TextSoft };
    private readonly StepTails _tails = new() { Margin = new Edges(0, 0, Look.SpaceHair, Look.SpaceHair) };
    private readonly Mark _mark = new();

    /// <summary>
    /// The base class needs the picture holder before any field can be assigned here, so this
    /// constructor creates it and the private one both passes it on and keeps it.
    /// </summary>
    public ChallengeCard() : this(new View())
    {
    }

    private ChallengeCard(View picture) : base(picture)
    {
        _picture = picture;
        _picture.Children = [_art, _emblem];
        Lines =
        [
            new Row
            {
                Gap = Look.SpaceNear, Margin = new Edges(0, Look.SpaceHair, Look.SpaceHair, 0),
                Children = [new Column { Grow = 1, Gap = Look.SpaceHair, Align = Align.Stretch, Children = [_title, _about] }, _film, _start],
            },
            new View { Grow = 1 },
            _count = new Row { Justify = Justify.Between, Margin = new Edges(0, 0, Look.SpaceHair, Look.SpaceHair), Children = [_counted, _steps] },
            _tails,
        ];
        Add(_mark);
    }

    /// <summary>The button on the open card was pressed.</summary>
    public Action Started { set => _start.Clicked = value; }

    /// <summary>Opens the film about the piece. Null hides the button.</summary>
    public Action? FilmWanted
    {
        set
        {
            _film.Clicked = value;
            _film.Active = value is not null;
        }
    }

    /// <summary>Whether the Enter key starts the challenge too. A completed one is only repeated by pressing its button.</summary>
    public bool IsOffered { set => _start.Shortcut = value ? Key.Enter : Key.Other; }

    /// <summary>How far the card is open, from 0 to 1.</summary>
    public float Openness
    {
        set
        {
            // Exactly .5 still counts as closed.
            var isOpen = value > .5f;
            _start.Active = _count.Active = IsPicked = isOpen;
            _title.Style = isOpen ? Look.TypeTitle : Look.TypeHeading;
            _about.Style = isOpen ? Look.TypeBody : Look.TypeLabel;
            _title.MaxLines = _about.MaxLines = isOpen ? 2 : 1;
            _about.Color = isOpen ? Look.TextSoft : Look.TextMuted;
            Background = isOpen ? new Surface(SKColors.Transparent) { Radius = Look.RadiusCard, Glow = Look.GlowWide(Tone), SecondGlow = Look.GlowNear(Tone) } : null;

            // Scale the pictures while the card grows: that is faster than painting them in every size.
            _picture.Width = _picture.Height = HeightOf(value) - 2 * Look.SpaceTight;
            _art.Scale = _emblem.Scale = new Vector2(_picture.Width / LargePicture);
            // The radius is scaled along with the picture, so dividing by the scale keeps the
            // corners equally round on screen. At scale .5 the radius is doubled first. The scale
            // must therefore be set before this line.
            _art.ClipRadius = _emblem.ClipRadius = Look.RadiusHead / _art.Scale.X;
        }
    }

    /// <summary>
    /// Linear from the closed height at 0 to 208 at 1, without clamping. CoursePiece calls it too,
    /// so that its string grows in step with the card.
    /// </summary>
    public static float HeightOf(float openness) => Look.SizeTile + (OpenHeight - Look.SizeTile) * openness;

    /// <summary>
    /// The check mark follows isCompleted from the caller and isn't derived from the counted steps.
    /// </summary>
    public void Configure(HJChallenge challenge, bool isCompleted)
    {
        var facts = ChallengeFacts.Of(challenge);
        _title.Text = RichText.Escape(facts.Title);
        _about.Text = RichText.Escape(facts.About);
        _counted.Text = challenge.parts.Length > 0 ? Localized.String("ACTION_DRILLS", "Drills") : Localized.String("EXERCISES", "Exercises");
        // This text leaves out the song itself, but the tails below include it. With five drills
        // done and the song still open, the text says "5 / 5" while the tails show 5 of 6.
        _steps.Text = facts.Drills;
        (_tails.Completed, _tails.Count) = (facts.Completed, facts.Total);
        _mark.Active = isCompleted;

        Tone = _art.Tone = _emblem.Tone = _tails.Tone = Look.Level(challenge.level);
        // Either the art or the emblem is visible, never both: a challenge with parts shows art,
        // and one without shows the emblem.
        _art.Active = challenge.parts.Length > 0;
        _emblem.Active = !_art.Active;
        if (challenge.parts is [var part, ..])
        {
            _art.Id = SongArt.NameOf(part.song.Annotations[0]);
            // Assigned in both cases, so a card that is configured again doesn't keep the motif of
            // its previous challenge.
            _art.Motif = part.challengeType == ChallengeType.Song ? null : Motif.Strings;
        }
        else if (challenge.learn is { } trainer) _emblem.Trainer = TrainerLook.Of(trainer.learnType).Emblem;
    }

    /// <summary>Shows the check mark of a challenge that was just completed.</summary>
    public void Celebrate()
    {
        // Configure may have hidden the mark, so it is turned on before it bounces. The count and
        // the tails stay as they are until the next Configure.
        _mark.Active = true;
        _mark.Bounce(Bounce);
    }
}
