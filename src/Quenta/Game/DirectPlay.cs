/*
 * Turns a text from the command line into a coroutine that loads the game. Find tries a lesson, a
 * score file, a score file with the practice word, and finally the id of a song or drill. If it
 * returns null, Open shows the reason over the menu instead. The choice is written to GameInfo and
 * NavigationInfo as soon as Find runs, before the returned coroutine is started.
 */
using System.Collections;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.MusicXML;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>Opens a piece that was named on the command line, without the menu.</summary>
public static class DirectPlay
{
    /// <summary>
    /// The space belongs to it, so cutting this off "waltz.musicxml practice" leaves exactly the
    /// file name.
    /// </summary>
    private const string PracticeWord = " practice";
    /// <summary>
    /// The same id for every score, so a newly opened one replaces the last in allAnnotationsMap.
    /// </summary>
    private const string ScoreId = VadPlayerPrefs.PassingPiece + "annotation.0";

    /// <param name="piece">
    /// "song.86" starts Play; "song.86 practice" and "song.86 drill" start there, and "song.86.annotation.0.drill.1" starts that drill. For a
    /// lesson, use the name of its script, even if no course contains it. For a score from a notation program, use its file name, also as in
    /// "waltz.musicxml practice".
    /// </param>
    public static IEnumerator Open(string piece) => Find(piece, out var trouble) ?? OpenMenu(trouble);

    /// <summary>The task that opens the piece. Null if that isn't possible; <paramref name="trouble"/> then says why.</summary>
    public static IEnumerator? Find(string piece, out string trouble)
    {
        // Set in advance for an unknown name. It isn't cleared when a song or lesson is found, so
        // it only counts if the result is null.
        trouble = Localized.Format("PLAY_UNKNOWN", "There is no piece named {0}.", piece);
        if (CourseData.Lessons.TryGetValue(piece, out var lesson)) return Open(lesson);
        if (File.Exists(piece)) return OpenScore(piece, PlayMode.Play, out trouble);
        // Checked before the text is split at spaces, since a file name may contain spaces itself.
        if (piece.EndsWith(PracticeWord, StringComparison.Ordinal) && File.Exists(piece[..^PracticeWord.Length])) return OpenScore(piece[..^PracticeWord.Length], PlayMode.Practice, out trouble);
        var words = piece.Split(' ');
        // A short name gets the usual ending: "song.86 drill" becomes "song.86.annotation.0". A
        // full id stays as it is.
        var id = words[0].Contains(".annotation.") ? words[0] : words[0] + ".annotation.0";
        if (APIClientSingleton.Instance.FindAnnotationById(APIClient.GetParentAnnotaionIdFromDrillAnnotationId(id)) is not { } song) return null;
        // An id that differs from the song's own names a drill. Otherwise the word "drill" picks
        // the first one; if the song has none, drill is null and the mode below falls back to
        // Play.
        var drill = id != song.Id ? id : words[^1] == "drill" ? song.Drills.FirstOrDefault() : null;
        var mode = drill is not null ? PlayMode.Drill : words[^1] == "practice" ? PlayMode.Practice : PlayMode.Play;
        var type = APIClient.IsRhythmTwin(song.Id) ? SongType.Rhythm : SongType.Melody;
        // On the course, the drills of an exercise wait for the player.
        var exercise = drill is null ? null : APIClientSingleton.Instance.GetAnnotationForPlusDrill(drill, getNextAnnotationIfLastDrill: false, isSpeedExercise: false, isSuperSpeedExercise: false);
        // If the drill belongs to an exercise, that is opened in place of the song, with only its
        // drills.
        return Play(exercise ?? song, mode, type, drill, isExercise: exercise is not null);
    }

    private static IEnumerator? OpenScore(string file, PlayMode mode, out string trouble)
    {
        trouble = "";
        var name = Path.GetFileName(file);
        try
        {
            // No sheet means that the file was read but has nothing to play, which gets its own
            // message below.
            if (ScoreSheet.Of(new MusicXML.Song(file), GameInfo.currentInstrument) is { } sheet)
            {
                sheet.Id = ScoreId;
                var score = new Annotation { Id = ScoreId, DisplyName = sheet.DisplayName.Length > 0 ? sheet.DisplayName : Path.GetFileNameWithoutExtension(file), Inline = sheet };
                // Registered under its id, so that the score can be looked up there like other
                // pieces.
                APIClientSingleton.Instance.allAnnotationsMap[ScoreId] = score;
                return Play(score, mode, SongType.Melody);
            }
            trouble = Localized.Format("SCORE_EMPTY", "There are no notes to play in {0}.", name);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException or TooLongException)
        {
            // The log gets the technical message, while the player gets advice on how to export
            // the file.
            ErrorLog.Note($"{file}: {error.Message}");
            trouble = error is TooLongException
                ? Localized.Format("SCORE_TOO_LONG", "{0} is too long. Export only one movement, or only the part for your instrument.", name)
                : Localized.Format("SCORE_UNREADABLE", "{0} can't be read. Export it from your notation program again, as MusicXML.", name);
        }
        return null;
    }

    private static IEnumerator Play(Annotation piece, PlayMode mode, SongType type, string? drill = null, bool isExercise = false)
    {
        // The selection must be complete before the scene loads. This method isn't an iterator, so
        // these lines run at the call, and only the loading waits for the coroutine.
        GameInfo.SetSelectedAnnotation(piece, mode, PlayType.Normal, type, onlyDrills: isExercise, drill, learnObj: null);
        NavigationInfo.displayView = NavigationInfo.View.SongsList;
        SongsListInfo.lastSelectedAnnotation = piece;
        return VadSceneManager.Instance.LoadGameScene();
    }

    private static IEnumerator OpenMenu(string trouble)
    {
        ErrorLog.Write(trouble);
        // The menu has to be loaded and active first, so that the popup has something to appear
        // over.
        yield return VadSceneManager.Instance.LoadMenuSceneIfNeeded();
        VadSceneManager.Instance.SetMenuSceneActive();
        // The message may repeat what was typed on the command line, so it is escaped to keep tags
        // in it from taking effect.
        yield return Stage.Current.Lasting.Add(new MessagePopup()).ShowMessage(
            Localized.String("MENU_CANT_START_TITLE", "This can't be played"), RichText.Escape(trouble), messageType: MessagePopup.MessageType.Negative);
    }

    private static IEnumerator Open(LessonScript lesson)
    {
        var item = APIClientSingleton.Instance.GetAnnotationById(APIClient.MelodyId(lesson.Song));
        var learn = lesson.ToLearn(item.DisplyName);
        // A lesson opens with the last drill of its song, or null if there is none, unlike the
        // word "drill" in Find, which takes the first.
        GameInfo.SetSelectedAnnotation(item, PlayMode.Drill, PlayType.HerosJourney, SongType.Melody, onlyDrills: true, item.Drills.LastOrDefault(), learn);
        NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
        return VadSceneManager.Instance.LoadGameScene();
    }
}
