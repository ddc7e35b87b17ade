/*
 * Turns the rows of one course into levels, each with five lists of challenges. Build groups the
 * rows by level and Level by category; Challenge then makes a trainer, a song or a catalogue item
 * from each row. A row whose music can't be found is noted in MissingItems and leaves no gap in
 * its list. Building also changes shared catalogue records, so it has effects beyond the map it
 * returns.
 */
using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>
/// Builds a course map from its rows. Exercises and lessons use the catalogue's own records, and this sets their title, track and
/// level. Rows without music are skipped.
/// </summary>
internal sealed class CourseBuilder(APIClient catalogue)
{
    /// <summary>
    /// The order is fixed: Level assigns its lists by these positions, and each challenge stores
    /// its position as cidx.
    /// </summary>
    private static readonly string[] Categories = ["tutorial", "melody", "rhythm", "theory", "plus"];

    /// <summary>Songs by id: most of them appear in several modes, with the same progress.</summary>
    private readonly Dictionary<string, (Song Song, AnnotationInfo Info)?> _songs = [];

    public HJ Build(string course)
    {
        var rows = CourseData.Course(course);
        // Levels run from 1 to the highest in the rows, and a number without rows still gives a
        // level, with empty lists. A course needs at least one row, or Max throws.
        return new HJ
        {
            instrument = course == "piano" ? "piano" : "",
            levels = Enumerable.Range(1, rows.Max(row => row.Level)).Select(level => Level(level, rows.Where(row => row.Level == level))).ToArray(),
        };
    }

    private HJLevel Level(int level, IEnumerable<CourseRow> rows)
    {
        // The arrays are made at once, so each row is built a single time; Challenge changes the
        // catalogue, and a lazy list would repeat that.
        var lists = Categories.Select((category, index) => rows.Where(row => row.Category == category)
            .Select(row => Challenge(row, index)).OfType<HJChallenge>().ToArray()).ToArray();
        return new HJLevel { level = level, tutorial = lists[0], melody = lists[1], rhythm = lists[2], theory = lists[3], plus = lists[4] };
    }

    private HJChallenge? Challenge(CourseRow row, int category)
    {
        var challenge = new HJChallenge { id = row.Id, challengeType = row.Type, level = row.Level, cidx = category };
        // Trainers return early because they have no single piece of music, and so get no parts
        // here.
        if (row.Kind == "trainer")
        {
            challenge.learn = Trainer(row);
            return challenge;
        }

        var annotationId = APIClient.MelodyId(row.Song);
        var part = row.Kind == "song" ? SongPart(row, annotationId) : ItemPart(row, annotationId);
        if (part is null)
        {
            MissingItems.Note(annotationId);
            return null;
        }
        challenge.parts = [part];
        // ItemPart has just written the title into the annotation, so this must come after it. The
        // learn parts added next copy this name, so they must come later still.
        challenge.displayName = row.Kind == "exercise" ? TitlePiece.Join(row.Title) : part.song.Annotations[0].Inline.DisplayName;
        if (row.Kind is "lesson") AddLesson(challenge, CourseData.Lessons[row.Script]);
        if (row.Kind is "drill-lesson") AddDrills(challenge, row, annotationId);
        return challenge;
    }

    /// <summary>
    /// The exercises come from one entry of a trainer table if the row names a table, otherwise
    /// from the row's own songs.
    /// </summary>
    private static Learn Trainer(CourseRow row) => new()
    {
        learnType = row.LearnType,
        challengeIds = row.Table is { } table ? LearnControllerData.Table(table)[row.Entry] : row.Songs.Select(APIClient.MelodyId).ToArray(),
        levels = row.Levels,
    };

    private HJChallengePart? SongPart(CourseRow row, string annotationId)
    {
        // A failed search is stored as null too, so a missing song is looked up once per builder.
        // Parts of the same song share one Song and one info object.
        if (!_songs.TryGetValue(annotationId, out var known))
            _songs[annotationId] = known = catalogue.GetSongByAnnotationId(annotationId) is { } song ? (song, catalogue.GetAnnotationInfo(annotationId)) : null;
        return known is not var (piece, info) ? null : new HJChallengePart { challengeType = ChallengeType.Song, song = piece, info = info, songDisplayType = row.Display };
    }

    private HJChallengePart? ItemPart(CourseRow row, string annotationId)
    {
        if (!catalogue.allAnnotationsMap.TryGetValue(annotationId, out var item)) return null;
        // Registers both the id of the progress and the id of the music, which can differ.
        catalogue.drillsOnlyAnnotationIdMap.UnionWith([row.Id, annotationId]);
        var isExercise = row.Kind == "exercise";
        var lesson = row.Kind == "lesson" ? CourseData.Lessons[row.Script] : null;
        var title = lesson is null ? Localized.String("EXERCISES", "Exercises") + " — " + SongTitle(row) : TitlePiece.Join(lesson.Prefix) + SongTitle(row);
        // A lesson's own track comes first. Without one, exercises get the chord or the normal
        // track, and lessons and drill lessons the pause track. The item is the catalogue's
        // record, so if several rows use the same piece, the row built last sets its track and
        // title.
        item.TrackHref = lesson?.Track ?? (isExercise ? row.Chords ? "exercises_chords.mp3" : "exercises.mp3" : "exercises_pause.mp3");
        item.DisplyName = item.Inline.DisplayName = title;
        // Faster versions of an exercise are on higher levels, but its own difficulty stays the same.
        if (row.Type is "lesson" or APIClientHJList.CTExercises) item.Difficulty = row.Level;
        catalogue.AddUserDataToAnnoation(item, filterPlayModeSongs: isExercise);
        return new HJChallengePart
        {
            challengeType = isExercise ? ChallengeType.Plus : ChallengeType.Drills,
            song = new Song { DisplayName = title, Annotations = [item] },
            info = catalogue.GetAnnotationInfo(annotationId),
        };
    }

    /// <summary>
    /// The Russian title is used only if the row has one; otherwise the general title serves
    /// Russian players too.
    /// </summary>
    private static string SongTitle(CourseRow row) =>
        row.SongTitleRu != "" && TitlePiece.IsRussian ? row.SongTitleRu : TitlePiece.Join(row.SongTitle);

    private static void AddLesson(HJChallenge challenge, LessonScript lesson)
    {
        challenge.learn = lesson.ToLearn(challenge.displayName);
    }

    // Tunes the strings, then plays the drills.
    private static void AddDrills(HJChallenge challenge, CourseRow row, string annotationId)
    {
        // The slides are made when MakeSlides is called, not while the map is built.
        challenge.learn = new Learn
        {
            displayName = challenge.displayName,
            isInstantPauseMode = true,
            MakeSlides = () => [.. row.Strings.SelectMany(LessonSlides.Tuning), .. LessonSlides.Drills(annotationId, row.Drills)],
        };
    }
}
