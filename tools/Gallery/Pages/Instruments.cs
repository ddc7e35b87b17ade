/*
 * Builds gallery views of the piano and guitar, some as bare instruments and the rest as a highway
 * with notes at a fixed moment. The sheet pages go through Sheet and the three highway pages of
 * the guitar through ScreenGuitar. Both helpers fill a HighwayState, make an InstrumentArea on it,
 * add notes, beats or onsets to the same state, and then call Prepare. Time becomes distance from
 * VisibleCenter, which stands for now: notes to its left are past, notes to its right are still to
 * come. Changes that need a running stage wait in a Popups.Opening.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Gallery.Pages;

/// <summary>The on-screen instruments.</summary>
public static class Instruments
{
    /// <summary>To try with the mouse and the computer's keyboard.</summary>
    public static View Piano()
    {
        var keyboard = new Keyboard { Anchor = Anchor.BottomEdge, Height = 300, Keys = new KeyRange(60, 84), Lit = new HashSet<int> { 62, 67, 69, 71, 72, 74, 76 }, IsPlayable = true };
        keyboard.Show(74, 1000);
        return keyboard;
    }

    /// <summary>To try with the mouse and any letter on the keyboard.</summary>
    public static View Guitar()
    {
        // The marks repeat the notes of ScreenGuitar: 4, 2, "1" has a Wait of .6 here and is due
        // in .6 seconds there. The two marks without a Wait carry the tones of a miss and of a
        // great hit.
        var neck = new ScreenNeck { Anchor = Anchor.BottomEdge, Height = 544, IsPlayable = true };
        neck.Marks.AddRange(
        [
            new(4, 2, "1") { Wait = .6f }, new(2, 4, "3") { Wait = .6f }, new(4, 0, "0") { Wait = .35f }, new(1, 3, "2") { Wait = .12f },
            new(2, 2, "1") { Tone = Look.TimingMiss, Fall = 1 }, new(1, 5, "4") { Tone = Look.TimingGreat, Shine = 1 },
        ]);
        // The strings are shown 2.8 seconds after the opening, just before the picture at three
        // seconds, so they are caught soon after they start.
        return new Popups.Opening
        {
            Anchor = Anchor.Fill, Children = [neck], After = 2.8,
            Opened = _ =>
            {
                neck.Show(1, 5, 1000);
                neck.Show(3, 0, 1000);
            },
        };
    }

    /// <summary>Six octaves of the player's own piano.</summary>
    public static View RealPiano()
    {
        var keyboard = new Keyboard { Anchor = Anchor.BottomEdge, Height = 107, Keys = new KeyRange(36, 88), Lit = new HashSet<int> { 48, 53, 57, 58, 60, 62, 65, 67, 69, 72 } };
        keyboard.Show(69, 1000);
        keyboard.Show(58, 1000);
        return keyboard;
    }

    /// <summary>Both hands on the player's own piano, with the keys that the piece needs.</summary>
    public static View PianoPlayed() => Sheet(new PlayerInstrument(Instrument.Piano), 23.2, 1.667f, 3, .7f,
        "18 72 5,23 69 1,24 72 2,26 69 .5,26.5 65 .5,27 69 2,29 67 1,30 65 2,32 62 1", "21 53 3,24 53 1,25 57 2,25 60 2,27 57 2,29 48 1,30 58 3");

    /// <summary>Each pair is the same note, played early or late, and still to be played.</summary>
    public static View PianoTimings() => Sheet(new PlayerInstrument(Instrument.Piano), 4.5, 1.6f, 4, .3f,
        "2 60 1 3,3 72 1 3,4 77 1 1,5 72 1,6 77 1,7 60 1,8 71 1", "2 48 1 3,3 53 1 1,4 55 1 2,5 48 1,6 53 1,7 59 1");

    /// <summary>One hand on the on-screen piano.</summary>
    public static View ScreenPianoPlayed() => Sheet(new PlayerInstrument(Instrument.Piano, IsOnScreen: true), 16.15, 1.5625f, 4, .55f,
        "14 74 2,16 74 .5,16.5 76 .5,17 74 .5,17.5 72 .5,18 71 1,19 67 1,20 74 .5,20.5 76 .5,21 74 .5,21.5 72 .5,22 71 1,23 67 1,24 67 1,25 62 1", "");

    /// <summary>Chords with adjacent notes, sharps, and notes far from the staves.</summary>
    public static View PianoChords() => Sheet(new PlayerInstrument(Instrument.Piano), 0, 2, 4, 0,
        "1 60 1,1 62 1,1 64 1,2 65 1,2 67 1,2 71 1,3 66 1,3 67 1,4 84 1,5 88 1,6 72 1,6 73 1", "1 43 1,1 45 1,2 47 1,2 53 1,2 55 1,3 36 1,4 50 1,4 52 1,4 53 1,6 60 1,6 62 1");

    /// <summary>Single notes, chords, and crossing hands.</summary>
    public static View PianoHandsMeet() => Sheet(new PlayerInstrument(Instrument.Piano), 0, 2, 4, 0,
        "1 60 1,2 62 1,2 65 1,2 69 1,3 60 1,3 62 1,3 67 1,4 59 1", "1 59 1,2 53 1,2 60 1,3 55 1,3 57 1,3 59 1,4 60 1", hidesFingers: false);

    /// <summary>A hit, a miss and the next notes on the on-screen guitar.</summary>
    public static View ScreenGuitarPlayed() => ScreenGuitar(isByHeart: false);

    /// <summary>From memory: only the threads show when a note is due.</summary>
    public static View ScreenGuitarByHeart() => ScreenGuitar(isByHeart: true);

    public static View ScreenGuitarListening() => ScreenGuitar(isByHeart: false, isListening: true);

    /// <summary>The notes wait, and the keys show which ones to play.</summary>
    public static View PianoWaiting() => Sheet(new PlayerInstrument(Instrument.Piano), 17, 2, 4, 0, "16 64 1,17 60 1,18 62 1,19 65 2,21 84 1,22 57 1", "17 48 1,19 36 1", waits: true);

    /// <summary>
    /// By heart, NoteAlpha 0 hides the notes, but they are still made and handed to the area.
    /// Listening changes only IsListening.
    /// </summary>
    private static View ScreenGuitar(bool isByHeart, bool isListening = false)
    {
        var instrument = new PlayerInstrument(IsOnScreen: true);
        var state = new HighwayState { Charge = .6f, Fail = .4f, NoteAlpha = isByHeart ? 0 : 1, IsListening = isListening };
        state.RunState.Setup = new RunSetup { Instrument = instrument, IsByHeart = isByHeart };
        state.Line.Speed = 2.5f;
        var area = InstrumentArea.New(instrument, state);
        // Seconds until it is due, string, fret, finger.
        var notes = ((float, int, int, string)[])[(-.5f, 2, 2, "1"), (-.05f, 1, 5, "4"), (.12f, 1, 3, "2"), (.35f, 4, 0, ""), (.6f, 4, 2, "1"), (.61f, 2, 4, "3"), (1.4f, 0, 1, "1")];
        // A note due in .35 seconds lies .35 * 2.5 = .875 units right of the centre, and one that
        // was due half a second ago lies 1.25 units left of it. The 2.5 must stay equal to
        // Line.Speed. ToList makes the views once, so that the state, the played array and the
        // delayed action share the same objects.
        var views = notes.Select(note => new NoteView(new NoteObject
        {
            position = new(state.Line.VisibleCenter + note.Item1 * 2.5f, 0), stringNumber = note.Item2, fretNumber = note.Item3, finger = note.Item4,
        })).ToList();
        state.Notes.Fill(views);
        // Each note gets its own onset here, because no two of them share a start; chords would
        // need Distinct, as in Sheet.
        state.Onsets.Fill(views.Select(view => new BeatIndicatorObject(view.startPosition, 0)));
        state.LookAt(-20, 20);
        NoteObject[] played = [.. views.Select(view => view.noteObject)];
        area.Prepare(played, played);
        area.TakesTouches = true;
        return new Popups.Opening
        {
            Anchor = Anchor.Fill, Children = [area], After = 2.85,
            Opened = _ =>
            {
                // Indexes 0 and 1 are the two notes with negative times, so the order of the list
                // above matters. The first becomes a miss and the second a great hit, .15 seconds
                // before the picture. The neck then shows string 1, fret 5, the place of that
                // second note.
                views[0].DidMiss(animate: true);
                views[1].StartedPlaying(NotePlayedTiming.Great, FrameTime.Now, wasLate: false, isFirstNote: false);
                area.Find<ScreenNeck>()!.Show(1, 5, 2);
            },
        };
    }

    /// <summary>Notes are strings of "beat pitch beats"; earlier ones have been played, with the timing that may follow.</summary>
    private static View Sheet(PlayerInstrument instrument, double now, float beat, int bar, float charge, string right, string left, bool waits = false, bool hidesFingers = true)
    {
        // Joining both hands lets the spelling take account of all pitches together. Removing
        // empty entries allows a hand without notes: an empty left hand leaves only a trailing
        // comma, which would otherwise break the parsing.
        var pitches = $"{right},{left}".Split(',', StringSplitOptions.RemoveEmptyEntries).Select(note => int.Parse(note.Split(' ')[1]));
        // Charge and Fail add up to one, so .7 gives .3. A waiting sheet hides the ball and sets
        // full darkness.
        var state = new HighwayState { Spelling = Spelling.Of(pitches), Charge = charge, Fail = 1 - charge, BallAlpha = waits ? 0 : 1, Darkness = waits ? 1 : 0 };
        state.RunState.Setup = new RunSetup { Instrument = instrument, IsInstantPause = waits, HidesFingers = hidesFingers, InputDelay = 0 };
        state.Line.Offset = -9 + 209 / World.Unit - PlayLine.Width / 2;
        state.Line.Speed = 2.5f;
        var area = InstrumentArea.New(instrument, state);
        // The spreads run Notes at once, so the state, its spelling and its line must be set up
        // before this. Right is hand 1 and left is hand 2.
        List<NoteView> notes = [.. Notes(right, 1), .. Notes(left, 2)];
        state.Notes.Fill(notes);
        // Sixteen beats, starting three before the current one. With now = 23.2 they run from 20
        // to 35, and with three beats to the bar 21, 24, 27, 30 and 33 start a measure.
        state.Beats.Fill(Enumerable.Range((int)now - 3, 16).Select(i => new BeatIndicatorObject(X(i), beat) { isFirstBeatInMeasure = i % bar == 0 }));
        // Notes that start together share one onset. The exact comparison works because equal
        // beats pass through the same calculation in X.
        state.Onsets.Fill(notes.Select(note => note.startPosition).Distinct().Select(x => new BeatIndicatorObject(x, 0)));
        state.LookAt(-20, 20);
        NoteObject[] played = [.. notes.Select(note => note.noteObject)];
        area.Prepare(played, played);
        area.TakesTouches = true;
        return area;

        // Splits "18 72 5" into beat 18, pitch 72 and 5 beats of length. An optional fourth number
        // is cast to NotePlayedTiming, and it counts only for notes before now.
        IEnumerable<NoteView> Notes(string text, int hand) => text.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(note => note.Split(' ').Select(double.Parse).ToArray()).Select(note =>
        {
            var pitch = (int)note[1];
            // The length is scaled like the position: 5 beats at 1.667 units each make a note
            // 8.335 units wide.
            var view = new NoteView(new NoteObject
            {
                position = new(X(note[0]), state.Spelling.ClefPositionOf(pitch)), size = new((float)note[2] * beat, 1),
                pitchNumber = pitch, handNumber = hand, finger = "1",
            });
            // The picture is taken after three seconds.
            if (note[0] < now) view.StartedPlaying(note.Length > 3 ? (NotePlayedTiming)note[3] : NotePlayedTiming.Great, 3 - (now - note[0]) * .6, wasLate: false, isFirstNote: false);
            // Brings forward the notes that a waiting sheet has stopped at. In PianoWaiting these
            // are pitches 60 and 48, both on beat 17, which equals now exactly.
            view.isBroughtToFront = waits && note[0] == now;
            return view;
        });

        // Beat now falls on the centre. With now = 17 and 2 units to the beat, beat 18 lies 2
        // units to the right.
        float X(double at) => state.Line.VisibleCenter + (float)(at - now) * beat;
    }
}
