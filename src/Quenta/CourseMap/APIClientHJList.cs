using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>The four course maps. Each one is built on first use, and again after the player's progress has changed.</summary>
public static class APIClientHJList
{
    public const string CTExercises = "exercises";
    public const string CTExercisesSpeed = "exercises_speed";
    public const string CTExercisesSuperSpeed = "exercises_super_speed";

    /// <summary>The maps by course, with the <see cref="VadPlayerPrefs.CourseProgress"/> that they were built for.</summary>
    private static readonly Dictionary<string, (HJ Map, object Progress)> Built = [];

    extension(APIClient catalogue)
    {
        /// <summary>The map for the current instrument.</summary>
        public HJ HJList() => GameInfo.currentInstrument == Instrument.Piano
            ? GameInfo.isVirtualPianoMode ? catalogue.HJListVirtualPiano() : catalogue.HJListPiano()
            : GameInfo.isVirtualGuitarMode ? catalogue.HJListVG() : catalogue.HJListRG();

        /// <summary>The maps for virtual piano, piano, virtual guitar and real guitar.</summary>
        public HJ[] AllHJLists(bool forceRefresh = false) =>
            [catalogue.HJListVirtualPiano(forceRefresh), catalogue.HJListPiano(forceRefresh), catalogue.HJListVG(forceRefresh), catalogue.HJListRG(forceRefresh)];

        public HJ HJListPiano(bool forceRefresh = false) => catalogue.Get("piano", forceRefresh);

        public HJ HJListVirtualPiano(bool forceRefresh = false) => catalogue.Get("virtual-piano", forceRefresh);

        public HJ HJListVG(bool forceRefresh = false) => catalogue.Get("virtual-guitar", forceRefresh);

        public HJ HJListRG(bool forceRefresh = false) => catalogue.Get("real-guitar", forceRefresh);

        private HJ Get(string course, bool forceRefresh)
        {
            if (!forceRefresh && Built.TryGetValue(course, out var built) && built.Progress == VadPlayerPrefs.CourseProgress) return built.Map;
            var map = new CourseBuilder(catalogue).Build(course);
            // Read this only now, because building the map may have loaded the player's progress.
            Built[course] = (map, VadPlayerPrefs.CourseProgress);
            return map;
        }
    }
}
