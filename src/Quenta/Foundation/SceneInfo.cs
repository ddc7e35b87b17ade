namespace Quenta.Foundation;

/// <summary>Which screens were there already since the program started.</summary>
public static class SceneInfo
{
    public static bool hasShownStartupManager;
    public static bool hasShownMenu;
    public static bool hasAnimatedLevelUpOnce;
}
