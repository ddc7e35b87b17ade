using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>A harder way to play a piece, as its name and its sign.</summary>
public sealed record SpecialMode(string Name, Icon Icon)
{
    /// <summary>The way of the current run; none when the piece is simply played.</summary>
    public static SpecialMode? Current
    {
        get
        {
            var isByHeart = GameInfo.isMemory || GameInfo.isPlayByEar;
            return isByHeart && NavigationInfo.LetsGoSuperSpeed ? new(Localized.String("INSANITY", "Insanity"), Icon.Skull)
                : GameInfo.isPlayByEar ? new(Localized.String("HEARING", "Hearing"), Icon.Ear)
                : GameInfo.isMemory ? new(Localized.String("MEMORY", "Memory"), Icon.Brain)
                : NavigationInfo.LetsGoSuperSpeed ? new(Localized.String("SELECT_PLAY_MODE_SUPER_SPEED", "Super speed"), Icon.RocketLaunch)
                : NavigationInfo.LetsGoSpeed ? new(Localized.String("SELECT_PLAY_MODE_SPEED", "Speed"), Icon.Lightning)
                : GameInfo.LetsGoMasteryMode ? new(Localized.String("MASTERY", "Mastery"), Icon.CrownSimple)
                : null;
        }
    }
}
