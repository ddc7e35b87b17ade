/*
 * Turns the measures of a sheet into notes, beats, onsets, pedal spans, chord names and a ball
 * path, placed by time multiplied by the speed in the options. `InfoFromSong` adapts the sheet to
 * the training and gives it to a new parser, whose `Parse` lays pass after pass, walking through
 * measures, events and notes in order. `_seconds` holds the start of the current measure and grows
 * only once that measure is laid, so its contents are placed relative to it. Ties, slurs and pedal
 * spans depend on state left by earlier notes, so the order of the walk matters.
 */
using System.Numerics;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>Lays out a music sheet on the highway: time becomes distance.</summary>
public sealed class NotesParser
{
    /// <summary>
    /// Only an upper bound, because the time limits below also end the loop in `Parse`. With the
    /// longer limit, only passes shorter than about 1.3 seconds get this far.
    /// </summary>
    private const int EndlessRepeats = 1000;
    /// <summary>
    /// In seconds, and compared before a pass begins, so a run can end later: with passes of 20
    /// seconds, the 66th starts at 1300 and ends at 1320. It limits runs that are not riffs, too.
    /// </summary>
    private const double LongestRiff = 1300;
    private const double LongestRiffByEar = 115;
    private const int LeadInMeasures = 2;

    private readonly MusicSheet _song;
    private readonly SheetOptions _options;

    /// <summary>The ball moves across the strings with each beat, like a strumming hand, instead of from note to note.</summary>
    private readonly bool _strums;

    private readonly List<NoteObject> _notes = [];
    private readonly List<BeatIndicatorObject> _beats = [];
    private readonly List<BeatIndicatorObject> _onsets = [];
    private readonly List<BeatIndicatorObject> _pedals = [];
    private readonly List<ChordObject> _chords = [];
    private readonly BallPath _ball = new();

    // Notes of this pass that wait for the note that they are tied or slurred to, by its id.
    private readonly Dictionary<string, NoteObject> _ties = [];
    private readonly Dictionary<string, NoteObject> _slurs = [];

    /// <summary>
    /// Runs on through all passes without being set back, which puts each pass behind the one
    /// before.
    /// </summary>
    private double _seconds;
    /// <summary>
    /// Also the loop variable in `Parse`, so after the loop it is the number of passes laid.
    /// </summary>
    private int _pass;
    /// <summary>
    /// Zero until the first measure is laid. `LayMeasure` uses this to add the lead-in just once.
    /// </summary>
    private int _startTempo;
    /// <summary>
    /// Includes the beats of earlier measures that the last one continues.
    /// </summary>
    private int _lastBeats = 4;
    private float _lastBeatWidth = 1;
    /// <summary>
    /// NaN while the pedal is up.
    /// </summary>
    private float _pedalStart = float.NaN;
    /// <summary>
    /// The smallest string number among the notes kept from the latest event. It sets the height at
    /// which the ball's path ends.
    /// </summary>
    private int _lowestString;
    private int _notesInPass;
    private bool _isFirstBeat;

    private RunSetup Setup => _options.Setup;

    private NotesParser(MusicSheet song, SheetOptions options)
    {
        _song = song;
        _options = options;
        _strums = options.Training == TrainingPlay.Chords && !TrainingSheet.IsBroken(song);
    }

    /// <summary>
    /// Needs a new parser for each call, because the lists and counters are filled once and not
    /// reset.
    /// </summary>
    public static NoteParserInfo InfoFromSong(MusicSheet song, SheetOptions options) => new NotesParser(TrainingSheet.Make(song, options), options).Parse();

    /// <summary>Chooses the strumming at random. Use the result as <see cref="RunLayout.Pattern"/>.</summary>
    public static int GeneratePlayPatternRandomNumber() => Device.Random.Next(10_000_000);

    /// <summary>The number of counted beats: 6/8 has two.</summary>
    public static int getActualBeatsFromTimeSig(int beats, int beatType) => (beats, beatType) switch
    {
        (6, 8) => 2,
        (9, 8) => 3,
        (12, 8) => 4,
        _ => beats,
    };

    /// <summary>From 3 for the first beat of a measure down to 1.</summary>
    public static int GetBeatShade(int beat, int beats) =>
        beat % beats == 0 ? 3 : (beats % 2 + 1 + beat % beats) % 2 + 1;

    private NoteParserInfo Parse()
    {
        var repeats = Repeats();
        var longest = Setup is { IsRiff: true, IsByEar: true } ? LongestRiffByEar : LongestRiff;
        LayPass();
        // Time and note count must be read here, before further passes add to them.
        var passSeconds = _seconds;
        var passNotes = _notes.Count;
        for (_pass = 1; _pass < repeats && _seconds <= longest; _pass++) LayPass();

        // One more measure of beats closes the run, shaped like the last one. It doesn't count
        // towards the duration.
        LayBeats(X(_seconds), _lastBeatWidth, _lastBeats, isFirstInMeasure: true);
        _ball.Add(_ball.X.Count == 0 ? 0 : _ball.X[^1] + 15, YOfLine(_lowestString));
        var notes = _notes.ToArray();
        // A riff hands out the notes of all passes as one iteration, although `oneIterLength`
        // still covers a single pass.
        return new NoteParserInfo
        {
            noteObjects = notes,
            noteObjectsOneIter = Setup.IsRiff ? notes : notes[..passNotes],
            beatIndicatorObjects = [.. _beats],
            playEventIndicatorObjects = [.. _onsets],
            pedalIndicatorObjects = [.. _pedals],
            chordObjects = [.. _chords],
            ballPath = _ball,
            totalDurationSeconds = (float)_seconds,
            oneIterLength = (float)passSeconds,
            oneIterMeasureCount = _song.Rehearsals.Sum(section => section.Measures.Count),
            repeatedSequences = _pass,
            sequenceNoteCount = notes.Length / _pass,
            startTempo = _startTempo == 0 ? 60 : _startTempo,
        };
    }

    private int Repeats()
    {
        // The order decides: rhythm training gets two passes even if the options ask for another
        // number, and a number in the options wins over the endless riff.
        if (_options.Training == TrainingPlay.Rhythm) return 2;
        if (_options.Repeats >= 1) return _options.Repeats;
        if (Setup.IsRiff) return EndlessRepeats;
        if (Setup.Mode != PlayMode.Drill) return 1;
        return Setup.IsExercise ? EndlessRepeats : 2;
    }

    private void LayPass()
    {
        // The ids in the sheet are the same in each pass, so a leftover entry would connect a note
        // to one from the pass before.
        _ties.Clear();
        _slurs.Clear();
        _notesInPass = 0;
        _isFirstBeat = true;
        for (var r = 0; r < _song.Rehearsals.Count; r++)
        {
            var measures = _song.Rehearsals[r].Measures;
            for (var m = 0; m < measures.Count; m++)
                if (measures[m] is { Number: >= 0, Tempo: not 0 })
                    LayMeasure(measures[m], r, m);
        }
        if (_notes.Count > 0) _notes[^1].lastNoteInSequence = true;
    }

    private void LayMeasure(Measure measure, int rehearsal, int index)
    {
        var tempo = _options.Tempo >= 1 ? _options.Tempo : measure.Tempo;
        // A tempo counts quarter notes per minute, and 240 is four quarters times 60 seconds. 6/8
        // at tempo 60 lasts 240 * 6 / 8 / 60 = 3 seconds, and its two counted beats are 1.5
        // seconds wide.
        var seconds = 240.0 * measure.Beats / measure.BeatType / tempo;
        var beats = getActualBeatsFromTimeSig(measure.Beats, measure.BeatType);
        var start = X(_seconds);
        var beatWidth = X(seconds) / beats;
        var events = measure.Voices.Count == 0 ? [] : measure.Voices[0].PlayEvents;

        if (_startTempo == 0)
        {
            _startTempo = tempo;
            // The first measure starts at 0, so the lead-in has negative positions: in 4/4, its
            // beats lie 8 to 1 beat widths before the start.
            for (var before = LeadInMeasures; before > 0; before--)
            {
                LayBeats(start - before * beats * beatWidth, beatWidth, beats, isFirstInMeasure: before == LeadInMeasures);
                if (_strums) Strum(start - before * beats * beatWidth, beatWidth, beats, 3, 5);
            }
        }
        // Lets the shades run on. If a measure of two beats continues another one of two, the
        // shades are 3, 1 and then 2, 1, and no new measure begins in between.
        var earlier = measure.Continues ? _lastBeats : 0;
        LayBeats(start, beatWidth, beats, isFirstInMeasure: true, _isFirstBeat, earlier);
        _isFirstBeat = false;
        if (_strums)
        {
            // The appended 6 and 0 keep `Min` and `Max` from throwing when the measure has no
            // notes.
            var strings = events.SelectMany(playEvent => playEvent.Notes).Select(note => note.Technical.StringNumber).ToList();
            Strum(start, beatWidth, beats, strings.Append(6).Min(), strings.Append(0).Max());
        }

        for (var e = 0; e < events.Count; e++)
            LayEvent(events[e], measure.Divisions, tempo, new NoteIndex("", rehearsal, index, e, _pass));
        _seconds += seconds;
        _lastBeats = earlier + beats;
        _lastBeatWidth = beatWidth;
    }

    /// <param name="earlier">The number of beats that the measure already has.</param>
    private void LayBeats(float start, float width, int beats, bool isFirstInMeasure, bool isFirst = false, int earlier = 0)
    {
        for (var i = 0; i < beats; i++)
            _beats.Add(new BeatIndicatorObject(start + i * width, width)
            {
                shade = GetBeatShade(earlier + i, earlier + beats),
                isFirstBeatInMeasure = isFirstInMeasure && earlier + i == 0,
                isFirstBeat = isFirst && i == 0,
            });
    }

    private void Strum(float start, float beatWidth, int beats, int lowest, int highest)
    {
        for (var i = 0; i < beats; i++)
        {
            _ball.Add(start + i * beatWidth, YOfLine(lowest));
            _ball.Add(start + (i + .5f) * beatWidth, YOfLine(highest));
        }
    }

    private void LayEvent(PlayEvent playEvent, int divisions, int tempo, NoteIndex place)
    {
        // The length of one division in seconds. With tempo 120 and 4 divisions per quarter, it is
        // 0.125, so an offset of 6 lies 0.75 seconds into the measure.
        var tick = 60.0 / tempo / divisions;
        var x = X(_seconds + playEvent.Offset * tick);
        if (playEvent.Harmony is { } harmony) LayHarmony(harmony, playEvent.GetRootNote(), x);
        var strings = playEvent.Notes.Select(note => note.Technical.StringNumber);
        // Means the first note that is kept, which needn't be the one at index 0. An event that
        // only continues tied notes gets no onset and no point for the ball.
        var isFirst = true;
        for (var i = 0; i < playEvent.Notes.Count; i++)
        {
            var note = playEvent.Notes[i];
            var end = X(_seconds + (playEvent.Offset + note.Duration) * tick);
            // The id includes pass and track, so repeated notes stay distinct. `noteNumber` also
            // counts notes that `Keep` then rejects: if the second of three only continues a tie,
            // the others are 1 and 3.
            var laid = new NoteObject
            {
                pitchNumber = note.Pitch.PitchNumber - _options.SubFrets,
                fretNumber = note.Technical.Fret - _options.SubFrets,
                stringNumber = note.Technical.StringNumber,
                finger = note.Technical.Finger,
                velocity = note.Technical.Velocity,
                handNumber = note.Technical.HandNumber,
                rightHand = GetRightHandFromNote(note),
                strokeNotesCount = _strums ? strings.Max() - strings.Min() + 1 : 0,
                tempo = tempo,
                trackIndex = _options.Track,
                mute = Mute(playEvent.Harmony, isFirst: i == 0),
                accent = i == playEvent.Notes.Count - 1 ? playEvent.Harmony?.Accent ?? 0 : 0,
                position = new Vector2(x, _options.Lines?.YOfNote(note) ?? 0),
                size = new Vector2(end - x, _options.Lines?.NoteHeight ?? 1),
                noteIndex = place with { id = $"{note.Id}_{_pass}-{_options.Track}" },
                noteNumber = ++_notesInPass,
            };
            if (!Keep(note, laid)) continue;

            _notes.Add(laid);
            _lowestString = isFirst ? laid.stringNumber : Math.Min(_lowestString, laid.stringNumber);
            if (isFirst) MarkOnset(laid);
            isFirst = false;
        }
    }

    /// <summary>Adds the name of the chord, and updates the pedal.</summary>
    private void LayHarmony(Harmony harmony, Note root, float x)
    {
        var name = _options.Spelling.ChordOf(harmony.FormattedChordName(root.Pitch.NameFromSubFrets(_options.SubFrets)));
        if (name != "") _chords.Add(new ChordObject(name, x));
        if (harmony.PedalUp || harmony.PedalDown)
        {
            // Any pedal mark ends the span that is open, so up and down in the same harmony end
            // one span and start the next at the same place.
            if (!float.IsNaN(_pedalStart)) _pedals.Add(new BeatIndicatorObject(_pedalStart, x - _pedalStart));
            _pedalStart = harmony.PedalDown ? x : float.NaN;
        }
    }

    /// <summary>Connects a note to earlier ones. False if it only continues one of them.</summary>
    private bool Keep(Note note, NoteObject laid)
    {
        if (_ties.TryGetValue(note.Id, out var start))
        {
            // Lengthens the first note of the tie and registers it again for the next id, so a
            // chain of three notes also ends up as one long note.
            start.size = new Vector2(start.size.X + laid.size.X, laid.size.Y);
            Bind(_ties, note.Tie, start);
            return false;
        }
        Bind(_ties, note.Tie, laid);
        // Unlike a tied note, a slurred one stays a note of its own and only stores the distance
        // back to where the slur began.
        if (_slurs.TryGetValue(note.Id, out start)) laid.slurWidth = laid.startPosition - start.startPosition;
        Bind(_slurs, note.Slur, laid);
        return true;
    }

    private static void Bind(Dictionary<string, NoteObject> waiting, NoteRef? target, NoteObject start)
    {
        if (target is { Id: not "" }) waiting[target.Id] = start;
    }

    private void MarkOnset(NoteObject first)
    {
        _onsets.Add(new BeatIndicatorObject(first.startPosition, 0));
        if (_strums) return;
        if (_ball.X.Count == 0)
        {
            // Two points at the height of the first note keep the path level until shortly before
            // it.
            _ball.Add(first.startPosition - 1000, first.position.Y);
            _ball.Add(first.startPosition - 10, first.position.Y);
        }
        _ball.Add(first.startPosition, first.position.Y);
    }

    private static int Mute(Harmony? harmony, bool isFirst)
    {
        // Below 2, only the first note keeps the positive value: a chord of three with mute 1 gets
        // 1, -1, -1. From 2 on, all notes get the same value.
        var mute = (int)(harmony?.Mute ?? MuteType.None);
        return isFirst || mute >= 2 ? mute : -mute;
    }

    /// <summary>
    /// A written finger takes precedence over the stroke direction.
    /// </summary>
    private static RightHand GetRightHandFromNote(Note note) => note.Technical.RhFinger switch
    {
        "i" => RightHand.i,
        "m" => RightHand.m,
        "a" => RightHand.a,
        "p" => RightHand.p,
        _ => note.Technical.StrokeDirection switch
        {
            StrokeDirection.Down => RightHand.Down,
            StrokeDirection.Up => RightHand.Up,
            _ => RightHand.None,
        },
    };

    /// <summary>
    /// There is no offset, so this converts lengths as well as positions.
    /// </summary>
    private float X(double seconds) => (float)(seconds * _options.Speed);

    private float YOfLine(int line) => _options.Lines?.YOfLine(line) ?? 0;
}
