using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Game;

/// <summary>Progress toward the daily goal, along the lower edge of the game. It grows while the player plays, and a star marks the goal.</summary>
public sealed class DayGoalLine : View
{
    /// <summary>The position of the star. It leaves room to show progress beyond the goal.</summary>
    private const float GoalAt = .8f;
    private const float StarGround = 28;
    private const float StarSize = 22;

    private static readonly Surface Track = new(Look.SurfaceCardFoot) { Radius = Look.RadiusRound };
    private static readonly Surface Way = new(Look.Success) { Radius = Look.RadiusRound };
    private static readonly Surface Dark = new(Look.GroundDeep) { Radius = Look.RadiusRound };

    private VadDate _day = new();
    private int _xp;

    public DayGoalLine()
    {
        Anchor = Anchor.BottomEdge;
        Margin = new Edges(Look.SpaceEdge, 0, Look.SpaceEdge, 17);
        Height = Look.SizeTail;
    }

    /// <summary>The current playing time counts.</summary>
    public bool IsGrowing { get; set; }

    protected override void OnActivate() => Refresh();

    /// <summary>Call it when playing time has become XP.</summary>
    public void Refresh() => (_day, _xp) = (VadDate.Now(), VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0));

    protected override void Draw(SKCanvas canvas)
    {
        // A new day may begin during a run.
        if (!_day.IsToday) Refresh();
        // If the goal is already reached, hide the line, because a full one would look like the progress of the piece.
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
