/*
 * Walks the built course maps, the lesson slides and the catalogue, and yields a line of text for
 * each fault. OfCourses needs only the maps, while OfAll builds them itself and adds the checks
 * that read lessons, drills and riffs. The results are lazy sequences, so faults are found while
 * the caller enumerates them, and enumerating again repeats the work. Maps are told apart by their
 * position in the array, so their order matters.
 */
using Quenta.Content;

namespace Quenta.CourseMap;

/// <summary>Finds faults in the content, and describes each in one line.</summary>
public static class ContentCheck
{
    /// <summary>Expects the four maps in this order: virtual piano, piano, virtual guitar, real guitar.</summary>
    public static IEnumerable<string> OfCourses(HJ[] maps) => maps.SelectMany(Ids).Concat(VirtualPiano(maps[0])).Concat(maps.SelectMany(Repetitions));

    /// <summary>All faults in the catalogue and the courses. This takes a few seconds.</summary>
    public static IEnumerable<string> OfAll(APIClient client)
    {
        var maps = client.AllHJLists();
        // Index 2 is the virtual guitar in the order that AllHJLists returns. Missing reads the
        // lesson slides during this call, before the first fault is enumerated.
        return OfCourses(maps).Concat(OfVirtualGuitar(maps[2], client)).Concat(Unreadable()).Concat(Missing(maps, client)).Concat(WithoutDrills(maps)).Concat(OfRiffs(client));
    }

    /// <summary>
    /// A null fault means that the slide can be read. Pages are counted from 1 in the message,
    /// though the index starts at 0.
    /// </summary>
    private static IEnumerable<string> Unreadable() =>
        from lesson in CourseData.Lessons.Values
        from slide in lesson.Slides.Index()
        let fault = LessonSlides.FaultOf(slide.Item)
        where fault is not null
        select $"lesson {lesson.Script}, page {slide.Index + 1}: {fault}";

    /// <summary>Ids that drills, trainers or lessons use but that the catalogue lacks.</summary>
    private static IEnumerable<string> Missing(HJ[] maps, APIClient client)
    {
        var drills = client.allAnnotationsMap.Values.SelectMany(client.GetAnnotationDrillIds);
        // Only challenges with a learn part name exercises here. The trainer tables are added in
        // full, so their ids are checked even if no map uses them.
        var trained = maps.SelectMany(map => map.Challenges).SelectMany(challenge => challenge.learn?.challengeIds ?? [])
            .Concat(TrainerTables.All.Values.SelectMany(levels => levels).SelectMany(ids => ids));
        // Slides with a fault are left out because Unreadable reports them. The list is needed
        // because the slides are searched twice below.
        var slides = LessonSlides.Read(CourseData.Lessons.Values.SelectMany(lesson => lesson.Slides).Where(slide => LessonSlides.FaultOf(slide) is null), isVirtualGuitar: false).ToList();
        return drills.Concat(trained)
            .Concat(slides.OfType<LearnSlideGame>().Select(slide => slide.annotationId))
            .Concat(slides.OfType<LearnSlideInteractive>().Select(slide => slide.guitarConfig.notesAnnotationId).Where(id => id != ""))
            .Distinct().Where(id => !client.allAnnotationsMap.ContainsKey(id))
            .Select(id => "missing in the catalogue: " + id);
    }

    /// <summary>
    /// A part shown as rhythm is checked for rhythm drills, any other part for melody drills.
    /// Distinct keeps one line for a piece that several maps show in the same way.
    /// </summary>
    private static IEnumerable<string> WithoutDrills(HJ[] maps) =>
        (from part in maps.SelectMany(map => map.Challenges).SelectMany(challenge => challenge.parts)
         let piece = part.song.Annotations[0]
         where (part.songDisplayType.ToString().StartsWith("Rhythm", StringComparison.Ordinal) ? piece.RhythmDrills : piece.Drills).Length == 0
         select $"drills missing: {piece.Id} as {part.songDisplayType}").Distinct();

    // A riff trainer plays the chords of the riff's rhythm twin. The first level has none.
    private static IEnumerable<string> OfRiffs(APIClient client)
    {
        foreach (var id in LearnControllerData.rhythmRiffAnnotationsRaw.Skip(1).SelectMany(ids => ids).Distinct())
        {
            if (client.FindAnnotationById(id, raw: true) is not { } riff) continue;
            // The pattern matches only a list with at least one drill, and takes the last one,
            // whose chords are compared below.
            if (client.GetAnnotationDrillIds(riff) is not [.., var last])
            {
                yield return $"{riff.Id} - drills missing";
                continue;
            }
            var chords = client.FindAnnotationById(APIClient.RhythmTwinId(id), raw: true)?.Inline.GetChordProgression() ?? [];
            var drilled = client.FindAnnotationById(last, raw: true)?.Inline.GetChordProgression() ?? [];
            // The comparison goes one way: each chord of the riff must occur in the last drill,
            // which may have more. Am F C against Am F is a fault, against Am F C G it isn't.
            // Without a rhythm twin there are no chords to compare, so nothing is reported.
            if (chords.Except(drilled).Any()) yield return $"{riff.Id}: {string.Join(" ", chords)} - {string.Join(" ", drilled)}";
        }
    }

    /// <summary>
    /// Ids must be unique within a map, but may recur in another one, since each call starts with
    /// an empty set. The order check relies on going through the challenges in course order.
    /// </summary>
    private static IEnumerable<string> Ids(HJ map)
    {
        var seen = new HashSet<string>();
        foreach (var challenge in map.Challenges)
        {
            if (seen.Contains(challenge.id)) yield return "duplicate challenge id: " + challenge.id;
            // The versions of a song must get harder: mastery, speed, super speed, memory.
            if (map.instrument == "piano" && (Follows("SuperSpeed", "Memory") || Follows("Speed", "SuperSpeed")) || Follows("Mastery", "Speed"))
                yield return "Wrong order content challenge id: " + challenge.id;
            if (challenge.id == "") yield return "empty challenge Id in level " + challenge.level;
            if (challenge.challengeType == "") yield return "empty challengeType in level " + challenge.level;
            // Added only after the checks, so that a challenge is compared with earlier ones and
            // not with itself.
            seen.Add(challenge.id);

            // True if the harder version came earlier: for "aSpeed" it looks for "aSuperSpeed"
            // among the ids seen. An id that ends in "SuperSpeed" also ends in "Speed", but then
            // the search is for "aSuperSuperSpeed", which normally finds nothing.
            bool Follows(string form, string harderForm) =>
                challenge.id.EndsWith(form, StringComparison.Ordinal) && seen.Contains(challenge.id.Replace(form, harderForm));
        }
    }

    /// <summary>Checks all the music in the catalogue, which takes a while the first time.</summary>
    public static IEnumerable<string> OfVirtualGuitar(HJ map, APIClient catalogue)
    {
        var played = map.Challenges.SelectMany(challenge => challenge.parts).Select(part => part.song.Annotations[0].Id);
        // Keeps the exercises of riff trainers and of learn parts without a trainer. The pattern
        // also rejects a null learn, which makes the access below valid.
        var trained = map.Challenges.Select(challenge => challenge.learn)
            .Where(learn => learn is { Trainer: null or { Way: TrainerWay.Riff } })
            .SelectMany(learn => learn!.challengeIds);
        // A piece is also reported if only its rhythm twin is unsuitable.
        return played.Concat(trained).Distinct()
            .Where(id => catalogue.notSuitableAnnotationsForVirtualGuitar.Contains(id) || catalogue.notSuitableAnnotationsForVirtualGuitar.Contains(APIClient.RhythmTwinId(id)))
            .Select(id => "BAD VG CONTENT: " + id);
    }

    private static IEnumerable<string> VirtualPiano(HJ map) =>
        from level in map.levels
        from challenge in level.melody
        from part in challenge.parts
        let annotation = part.song.Annotations[0]
        where !annotation.Inline.Instrument.Contains("virtual")
        select "BAD VP CONTENT: " + annotation.Id;

    // The last list of a level repeats earlier exercises on purpose.
    private static IEnumerable<string> Repetitions(HJ map, int index)
    {
        // One set for each map, so the same content in two maps is no repetition.
        var seen = new HashSet<string>();
        foreach (var challenge in map.levels.SelectMany(level => level.Categories[..4]).SelectMany(category => category))
        {
            // The key includes the challenge type and the display type, so a song may return in
            // another form, such as rhythm after melody.
            var played = challenge.parts.Select(part => $"{part.song.Annotations[0].Id}-{challenge.challengeType}-{part.songDisplayType}");
            // Trainers can name levels instead of exercises, so level numbers become keys too:
            // level 3 gives "3-" and the challenge type.
            var trained = challenge.learn is not { } learn ? [] : learn.challengeIds.Concat(learn.levels.Select(level => level.ToString())).Select(id => $"{id}-{challenge.challengeType}");
            foreach (var key in played.Concat(trained))
                if (!seen.Add(key)) yield return $"Duplicate content: {index} {key}";
        }
    }
}
