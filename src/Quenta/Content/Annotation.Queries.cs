namespace Quenta.Content;

public sealed partial class Annotation
{
    public MusicSheetInfo GetMusicSheetInfo(bool intervalsAsNoteNames) => Inline.GetMusicSheetInfo(intervalsAsNoteNames);

    public (int Lowest, int Highest) GetMinAndMaxFret() => Inline.GetMinAndMaxFret();

    public (int Lowest, int Highest) GetMinAndMaxString() => Inline.GetMinAndMaxString();

    /// <summary>
    /// Names a note by its pitch or by its interval from the first note, and marks the octaves between them. Pitches beyond the
    /// range of all instruments get a plain name.
    /// </summary>
    public static string getNoteName(int pitch, int firstPitch, bool intervalsAsNoteNames, bool showOctave)
    {
        var name = PitchNamesList.NameOf(pitch);
        if (pitch is < 12 or > 107) return name;
        var distance = pitch - firstPitch;
        var octave = distance switch
        {
            < -24 => "<sub>-3</sub>",
            < -12 => "<sub>-2</sub>",
            < 0 => "<sub>-1</sub>",
            < 12 => "",
            < 24 => "<sup>+1</sup>",
            < 36 => "<sup>+2</sup>",
            _ => "<sup>+3</sup>",
        };
        return intervalsAsNoteNames
            ? name + (showOctave ? octave : "")
            : PitchNamesList.intervalNames[(distance + 1200) % 12] + octave;
    }
}
