using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Game;

/// <summary>Today's way to the goal, along the lower edge of the game. It grows while the player plays, and the goal is the star.</summary>
public sealed class DayGoalLine : View
{
    /// <summary>Place of the star: what is played beyond the goal shows too.</summary>
    private const float GoalAt = .8f;
    private const float StarGround = 28;
    private const float StarSize = 22;

    private static readonly Surface Track = new(Look.SurfaceCardFoot) { Radius = Look.RadiusRound };
    private static readonly Surface Way = new(Look.Success) { Radius = Look.RadiusRound };
    private static readonly Surface Dark = new(Look.GroundDeep) { Radius = Look.RadiusRound };

    private int _xp;

    public DayGoalLine()
    {
        Anchor = Anchor.BottomEdge;
        Margin = new Edges(Look.SpaceEdge, 0, Look.SpaceEdge, 17);
        Height = Look.SizeTail;
    }

    /// <summary>What is played now adds to it.</summary>
    public bool IsGrowing { get; set; }

    protected override void OnActivate() => Refresh();

    /// <summary>Play time has become XP.</summary>
    public void Refresh() => _xp = VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0);

    protected override void Draw(SKCanvas canvas)
    {
        // Full from the start it would look like the way through the piece.
        if (_xp * GoalAt >= VadPlayerPrefs.dailyGoalXP) return;
        var xp = _xp + (IsGrowing ? GameInfo.totalPlayTimeForStats / VadPlayerPrefs.GetUserTimePerXP() : 0);
        var way = Math.Min(1, xp / VadPlayerPrefs.dailyGoalXP * GoalAt);
        Track.Paint(canvas, Size);
        if (way > 0) Way.Paint(canvas, SKRect.Create(Math.Max(Size.Height, way * Size.Width), Size.Height));
        float x = GoalAt * Size.Width, y = Size.Height / 2;
        Dark.Paint(canvas, SKRect.Create(x - StarGround / 2, y - StarGround / 2, StarGround, StarGround));
        Icon.Star.Paint(canvas, x - StarSize / 2, y - StarSize / 2, StarSize, Look.Gold);
    }
}
