/*
 * Draws one challenge of the course as a ring with an icon in it and the name below. The parts are
 * built once in the constructor, and Configure fills them with the facts of a challenge, so the
 * same item can be given another challenge later. Picking is separate from that: it changes just
 * the ground behind the ring.
 */
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>A challenge, shown as its name and a small ring that fills with progress.</summary>
internal sealed class ChallengeItem : Button
{
    public const float Diameter = 52;

    private const float Thickness = 5;

    private readonly IconView _icon = new(null, Look.SizeIcon) { Anchor = Anchor.Middle };
    private readonly Ring _ring;
    private readonly Label _name = new("", Look.TypeCaption) { Anchor = Anchor.TopEdge, Y = Diameter + Look.SpaceTight, Color = Look.TextSoft, TextAlign = Align.Center, MaxLines = 2 };

    public ChallengeItem()
    {
        FocusRadius = Look.RadiusControl;
        _ring = new Ring(Diameter, Thickness) { Anchor = Anchor.Top, Background = new Surface(Look.GroundDeep) { Radius = Look.RadiusRound }, Children = [_icon] };
        Children = [_ring, _name];
    }

    /// <summary>
    /// Replaces the whole surface, so the radius has to be given again. Configure leaves the ground
    /// alone, so whoever reuses an item has to set this too.
    /// </summary>
    public bool IsPicked { set => _ring.Background = new Surface(value ? Look.SurfaceLit : Look.GroundDeep) { Radius = Look.RadiusRound, Glow = value ? Look.GlowNear(Look.String) : default }; }

    public void Configure(HJChallenge challenge, bool isDone)
    {
        var facts = ChallengeFacts.Of(challenge);
        _name.Text = RichText.Escape(facts.Title);
        // A challenge that is done gets a full ring whatever its count says. Otherwise 2 of 8
        // gives .25; without the cast, the integer division would give 0.
        _ring.Value = isDone ? 1 : (float)facts.Completed / facts.Total;
        _ring.Tone = isDone ? Look.Gold : Look.Level(challenge.level);
        // The first match wins, so the order matters: a challenge without parts gets the target
        // even if it has a lesson, and a lesson gets the book even if its first part is a song.
        _icon.Icon = challenge switch
        {
            { parts: [] } => Icon.Target,
            { learn: not null } => Icon.BookOpenText,
            { parts: [{ challengeType: ChallengeType.Song }, ..] } => Icon.MusicNotes,
            _ => Icon.Steps,
        };
    }
}
