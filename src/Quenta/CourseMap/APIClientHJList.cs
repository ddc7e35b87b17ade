using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>The four course maps. Each is built when it is first asked for, and anew after the player's progress has changed.</summary>
public sealed class APIClientHJList(APIClient catalogue)
{
    public const string CTExercises = "exercises";
    public const string CTExercisesSpeed = "exercises_speed";
    public const string CTExercisesSuperSpeed = "exercises_super_speed";

    private HJ? _piano;
    private HJ? _virtualPiano;
    private HJ? _guitar;
    private HJ? _virtualGuitar;

    /// <summary>The map of the current instrument.</summary>
    public HJ Current => GameInfo.currentInstrument == Instrument.Piano
        ? GameInfo.isVirtualPianoMode ? HJListVirtualPiano() : HJListPiano()
        : GameInfo.isVirtualGuitarMode ? HJListVG() : HJListRG();

    /// <summary>Virtual piano, piano, virtual guitar and real guitar.</summary>
    public HJ[] All(bool forceRefresh = false) =>
        [HJListVirtualPiano(forceRefresh), HJListPiano(forceRefresh), HJListVG(forceRefresh), HJListRG(forceRefresh)];

    public HJ HJListPiano(bool forceRefresh = false) =>
        Get(ref _piano, ref VadPlayerPrefs.refreshHJLISTPiano, "piano", forceRefresh);

    public HJ HJListVirtualPiano(bool forceRefresh = false) =>
        Get(ref _virtualPiano, ref VadPlayerPrefs.refreshHJLISTVirtualPiano, "virtual-piano", forceRefresh);

    public HJ HJListVG(bool forceRefresh = false) =>
        Get(ref _virtualGuitar, ref VadPlayerPrefs.refreshHJLISTVirtualGuitar, "virtual-guitar", forceRefresh);

    public HJ HJListRG(bool forceRefresh = false) =>
        Get(ref _guitar, ref VadPlayerPrefs.refreshHJLISTGuitar, "real-guitar", forceRefresh);

    private HJ Get(ref HJ? map, ref bool isStale, string course, bool forceRefresh)
    {
        if (map != null && !isStale && !forceRefresh) return map;
        map = new CourseBuilder(catalogue).Build(course);
        // The build itself may be the first to load the player's progress, which marks all maps.
        isStale = false;
        return map;
    }
}
