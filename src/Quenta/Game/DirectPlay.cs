using System.Collections;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>Leads from the start straight into a run of a piece that was named on the command line.</summary>
public static class DirectPlay
{
    /// <param name="piece">
    /// "song.86" is played; "song.86 practice" and "song.86 drill" begin there, and "song.86.annotation.0.drill.1" is that drill.
    /// A lesson has the name of its script, also when it stands on no course.
    /// </param>
    public static IEnumerator Open(string piece)
    {
        if (CourseData.Lessons.TryGetValue(piece, out var lesson)) return Open(lesson);
        var words = piece.Split(' ');
        var id = words[0].Contains(".annotation.") ? words[0] : words[0] + ".annotation.0";
        if (APIClientSingleton.Instance.FindAnnotationById(APIClient.GetParentAnnotaionIdFromDrillAnnotationId(id)) is not { } song) return OpenMenu(piece);
        var drill = id != song.Id ? id : words[^1] == "drill" ? song.Drills.FirstOrDefault() : null;
        var mode = drill is not null ? PlayMode.Drill : words[^1] == "practice" ? PlayMode.Practice : PlayMode.Play;
        var type = APIClient.IsRhythmTwin(song.Id) ? SongType.Rhythm : SongType.Melody;
        GameInfo.SetSelectedAnnotation(song, mode, PlayType.Normal, type, onlyDrills: false, drill, learnObj: null);
        NavigationInfo.displayView = NavigationInfo.View.SongsList;
        SongsListInfo.lastSelectedAnnotation = song;
        return VadSceneManager.Instance.LoadGameScene();
    }

    private static IEnumerator OpenMenu(string missing)
    {
        ErrorLog.Write($"There is no piece named {missing}");
        yield return VadSceneManager.Instance.LoadMenuSceneIfNeeded();
        VadSceneManager.Instance.SetMenuSceneActive();
        yield return Stage.Current.Lasting.Add(new MessagePopup()).ShowMessage(
            Localized.String("MENU_CANT_START_TITLE", "This can't be played"),
            RichText.Escape(Localized.Format("PLAY_UNKNOWN", "There is no piece named {0}.", missing)),
            messageType: MessagePopup.MessageType.Negative);
    }

    private static IEnumerator Open(LessonScript lesson)
    {
        var item = APIClientSingleton.Instance.GetAnnotationById(APIClient.MelodyId(lesson.Song));
        var learn = lesson.ToLearn(item.DisplyName);
        GameInfo.SetSelectedAnnotation(item, PlayMode.Drill, PlayType.HerosJourney, SongType.Melody, onlyDrills: true, item.Drills.LastOrDefault(), learn);
        NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
        return VadSceneManager.Instance.LoadGameScene();
    }
}
