using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>The menu's song list as it was last left.</summary>
public static class SongsListInfo
{
    public static Song[] songs = [];
    public static Annotation? lastSelectedAnnotation;
    public static int lastSelectedChallenge;

    public static SongsListFilterInfo filterInfo =
        new(VadFilterSettings.Instance.playstyle, VadFilterSettings.Instance.difficulty, 27, 1);
}
