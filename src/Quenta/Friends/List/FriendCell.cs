/*
 * Shows one player in the friend list, with name, streak, a flame for the daily goal and a dot for
 * news. FriendListController calls Configure whenever the list asks for a cell, and later changes
 * only IsSelected when another row is picked. Draw paints the card from IsSelected and the
 * button's Light, so a change of selection needs a repaint.
 */
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Friends;

/// <summary>The player or a friend: name, and progress toward the daily goal.</summary>
public sealed class FriendCell : Button
{
    /// <summary>
    /// The list asks for this height through its delegate, separately from the cell itself.
    /// </summary>
    public const float CellHeight = 88;
    private static readonly Surface Picked = Surface.PanelControl with { Radius = Look.RadiusCard };
    private static readonly Surface Reached = Surface.Bright(Look.Gold, Look.RadiusRound) with { Edge = default };

    private readonly UserHead _head = new(42);
    private readonly NewsDot _news = new();
    private readonly Ball _me = new() { Anchor = Anchor.TopRight, X = Look.SpaceHair, Y = -Look.SpaceHair };
    private readonly Label _name = new("", Look.TypeHeading) { Grow = 1, MaxLines = 1 };
    private readonly Label _streak = new("", Look.TypeStrong);
    private readonly View _goal = new() { Width = Look.SizeGrip, Height = Look.SizeGrip };
    private readonly IconView _flame = new(Icon.Flame) { Anchor = Anchor.Middle };

    public FriendCell()
    {
        Yields = false;
        FocusRadius = Look.RadiusCard + Look.SpacePart;
        _head.Add(_news);
        _head.Add(_me);
        _goal.Add(_flame);
        Add(new Row
        {
            Anchor = Anchor.Fill, Margin = new Edges(Look.SpacePart, 0), Padding = new Edges(Look.SpacePart, 0), Gap = Look.SpacePart, Align = Align.Center,
            Children = [_head, _name, new Row { Gap = Look.SpaceNear, Align = Align.Center, Children = [_streak, _goal] }],
        });
    }

    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            // Picking a friend shows the new days, so the dot goes out at once, without waiting
            // for the list to refresh.
            if (value) _news.Active = false;
            Repaint();
        }
    }

    public void Configure(UserInfo user, bool isSelected, bool hasNews)
    {
        _head.Show(user);
        _name.Text = RichText.Escape(user.userName);
        // The player's own days come from the local store and those of friends from their user
        // data, the same choice as in ChallengeController.
        var (streak, isReached) = GoalOfDay.Of(user.isMe ? VadPlayerPrefs.GetDailyProgressList() : user.progress);
        _streak.Text = $"{streak}";
        _streak.Color = isReached ? Look.TextMain : Look.TextMuted;
        _goal.Background = isReached ? Reached : Surface.Well;
        _flame.Tone = isReached ? Look.TextInk : Look.TextFaint;
        _me.Active = user.isMe;
        IsSelected = isSelected;
        // Has to follow IsSelected, whose setter turns the dot off for a selected cell; here
        // hasNews decides.
        _news.Active = hasNews;
    }

    /// <summary>The card, which is smaller than the area that can be clicked.</summary>
    protected override SKRect FocusArea => SKRect.Inflate(SKRect.Create(Size), -Look.SpacePart, 0);

    protected override void Draw(SKCanvas canvas)
    {
        // The selected card is painted in full; otherwise it fades in with Light, up to half
        // strength.
        if (IsSelected) Picked.Paint(canvas, FocusArea);
        else if (Light > 0) Picked.Paint(canvas, FocusArea, Light / 2);
    }
}
