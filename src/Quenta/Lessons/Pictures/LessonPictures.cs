/*
 * Turns the picture names of lesson slides into views. Of strips the path and extension from a
 * slide's image, looks the name up in a table of factories and runs the one it finds, or falls
 * back to a field of stars. The factories build single drawn pictures, necks made with the helpers
 * of NeckStill, or groups put together by the private methods below the table. Nothing is kept
 * between calls: each one builds its view anew.
 */
using Quenta.Audio;
using Quenta.Content;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;
using static Quenta.Lessons.NeckStill;

namespace Quenta.Lessons;

/// <summary>The drawn pictures of the lessons, by the names that the slides use.</summary>
public static class LessonPictures
{
    /// <summary>
    /// Start of the key ranges below: one octave is 60 to 71, and three octaves are 48 to 83.
    /// </summary>
    private const int MiddleC = 60;

    /// <summary>
    /// Values are functions, so filling the table builds no views. Names must match exactly,
    /// including upper and lower case. Entries are set through the indexer, so a name that is
    /// listed twice raises no error and the later entry silently wins. Several names may show the
    /// same picture, as "timing" and "timing_vg" do.
    /// </summary>
    private static readonly Dictionary<string, Func<View>> All = new()
    {
        // How to sit
        ["posture_1"] = () => Outside(new Musician(Posture.Back)),
        ["posture_2"] = () => Outside(new Musician(Posture.Leg)),
        ["posture_3"] = () => Outside(new Musician(Posture.Guitar)),
        ["posture_4"] = () => Outside(new Musician(Posture.Arm)),
        ["posture_5"] = () => Outside(new Musician(Posture.Hand)),

        // Tuning
        ["tune_e_tight"] = () => Tuning(18),
        ["tune_e_loose"] = () => Tuning(-18),
        ["tune_e_middle"] = () => Tuning(0),

        // The left hand
        ["frets"] = () => Group(Neck(new NeckPicture()), new FretWires()),
        ["frets_numbers"] = () => Neck(new NeckPicture { Fields = [1, 2, 3, 4, 5, 6, 7, 8] }),
        ["fret_press_left_of_fret"] = () => Neck(Pressing(2, 5, 2, "5")),
        ["fret_press_near"] = () => new FretSide(),
        ["fret_back_neck_thumb"] = () => new NeckCut(isAboutThumb: true),
        ["learn_chords_finger_tips_2"] = () => new NeckCut(isAboutThumb: false),
        ["fret_press_sore"] = () => new OpenHand(1, 1, 2, 3, 4) { IsLeft = true, HasNumbers = false, Light = Look.Streak },
        ["learn_chords"] = () => Neck(EMajor),
        ["learn_scales"] = () => Neck(AMinorScale),
        ["learn_mute1"] = () => new NoteWaves((.9f, .16f), (.9f, .16f), (.9f, .16f), (.9f, .16f)) { IsMuted = true },
        ["learn_mute2"] = () => Neck(new NeckPicture { Mute = [0, 1, 2, 3, 4, 5], Fingers = [new(5, 4.6f, false), new(6, 4.8f, false), new(7, 4.8f, false), new(8, 4.4f, false)] }),

        // The right hand
        ["learn_pick_2"] = () => new HeldPick(),
        ["learn_strum3"] = () => new Strokes(),
        ["learn_accent"] = () => new NoteWaves((1, .9f), (.4f, .9f), (.4f, .9f), (1, .9f), (.4f, .9f), (.4f, .9f)) { HasAccents = true },
        ["learn_pm1"] = () => new NoteWaves((.8f, .42f), (.8f, .42f), (.8f, .42f), (.8f, .42f), (.8f, .42f), (.8f, .42f)),
        ["learn_pm2"] = () => new PalmAtBridge(),

        // On the screen
        ["timing_vg"] = () => new TimingHeads(),
        ["vg_hold_note"] = () => new HeldNote(),
        ["charge1_vg"] = () => Charged(1),
        ["charge2_vg"] = () => Charged(.35f),
        ["mouse_vg"] = () => new MouseAndKey(click: false, letter: false),
        ["click_vg"] = () => new MouseAndKey(click: true, letter: false),
        ["letter_vg"] = () => new MouseAndKey(click: false, letter: true),
        ["turns_vg"] = () => new MouseAndKey(click: true, letter: true),

        // The piano
        ["piano_hold_hand"] = () => new HandOnKeys(isLeft: false),
        ["piano_hold_hand_left"] = () => new HandOnKeys(isLeft: true),
        ["piano_finger_numbers_rh"] = () => new OpenHand(0, 1, 2, 3, 4, 5),
        ["piano_finger_numbers_ht"] = () => Group(new OpenHand(0, 1, 2, 3, 4, 5) { IsLeft = true, Middle = 380 }, new OpenHand(0, 1, 2, 3, 4, 5) { Middle = 900 }),
        ["piano_color_keys"] = () => Keys(MiddleC, MiddleC + 11),
        ["piano_color_keys_repeat"] = () => Keys(MiddleC - 12, MiddleC + 23),

        // The level test
        ["assessment"] = () => Group(new Stars(80, 90, 600), new RisingLevels()),
        ["assessment_em"] = () => Neck(EMinor),

        // Trainers: notes and steps of the scale
        ["fretboard_1"] = () => Emblem(Trainer.Fretboard, Look.TrainerNotes),
        ["fretboard_2"] = () => Neck(Known("A")),
        ["fretboard_3"] = () => Neck(Known("A", "B")),
        ["fretboard_4"] = () => Neck(Known("A", "B", "C")),
        ["fretboard_5"] = () => Neck(Known("?", "B", "C")),
        ["fretboard_interval_1"] = () => Emblem(Trainer.Fretboard, Look.TrainerNotes),
        ["fretboard_interval_2"] = () => Neck(Known("I")),
        ["fretboard_interval_3"] = () => Neck(Known("I", "II")),
        ["fretboard_interval_4"] = () => Neck(Known("I", "II", "III")),
        ["fretboard_interval_5"] = () => Neck(Known("?", "II", "III")),

        // Trainers: hearing
        ["ear_1"] = () => Emblem(Trainer.Ear, Look.TrainerEar),
        ["ear_2"] = () => Neck(Marks(MarkLook.Next, (4, 3, "C"), (3, 2, "E"), (2, 0, "G"))),
        ["ear_3"] = () => Group(new Halo(640, 356, 380, Look.String, .7f), new EarSign()),
        ["ear_4"] = () => Neck(Pressing(3, 2, 1, "E")),
        ["timing"] = () => new TimingHeads(),
        ["by_ear_1"] = () => Emblem(Trainer.Ear, Look.TrainerEar),
        ["by_ear1"] = () => Group(Neck(new NeckPicture()), Sign(Icon.Ear)),
        ["by_ear2"] = () => Neck(Marks(MarkLook.Next, (4, 3, "?"), (3, 2, "?"), (3, 5, "?"))),

        // Trainers: improvising
        ["learn_rhythm_improvise_1"] = () => Emblem(Trainer.Rhythm, Look.TrainerChords),
        ["learn_rhythm_improvise_2"] = () => Neck(EMajor with { Stroke = StrokeDirection.None }),
        ["learn_rhythm_improvise_3"] = () => new Strokes(),
        ["learn_melody_improvise_1"] = () => Emblem(Trainer.Melody, Look.TrainerScales),
        ["learn_melody_improvise_2"] = () => Neck(AMinorScale),
        ["learn_melody_improvise_3"] = () => Neck(AMinorScale with { Lit = [2], Fingers = Hand(5, 2, 2) }),
    };

    /// <summary>
    /// Gives the names without building any picture.
    /// </summary>
    public static IEnumerable<string> Names => All.Keys;

    /// <summary>A picture that fills the page behind its title, laid out for 1280 x 720. Unknown names show only the stars.</summary>
    public static View Of(string imagePngPath)
    {
        // A path such as "images/frets.png" becomes "frets", so folder and file type play no part
        // in the lookup.
        var name = Path.GetFileNameWithoutExtension(imagePngPath);
        if (All.TryGetValue(name, out var picture)) return picture();
        // An empty name is a slide without a picture and is not logged. Any other unknown name is
        // logged, and the page still gets its stars.
        if (name.Length > 0) ErrorLog.Write($"The lessons have no picture {name}");
        return new Stars(80, 90, 600);
    }

    /// <summary>
    /// Fills the page with the parts in the given order. Callers list backgrounds such as stars and
    /// halos first, and what they stand behind last.
    /// </summary>
    private static View Group(params View[] parts) => new() { Anchor = Anchor.Fill, Overflow = 0, Children = parts };

    /// <summary>
    /// Puts a figure in front of a night scene. Only the scenery is in the cached view; the figure
    /// is added beside it and stays out of that cache. The nearer hill follows a bell curve: its
    /// edge is at y 604 far from the middle and at 578 at x = 640, which makes a low rise of 26 at
    /// the center of the page.
    /// </summary>
    private static View Outside(View who) => Group(
        new View
        {
            Anchor = Anchor.Fill, Overflow = 0, Cached = true,
            Children =
            [
                new Stars(80, 90, 420),
                new Halo(690, 300, 440, Look.LightWarm, .45f),
                new Moon(690, 300, 190),
                new Hill(Hill.Crest(470, 34, .0049f, .6f), Look.GroundHillFar, Look.GroundSky),
                new Hill(x => 604 - 26 * MathF.Exp(-MathF.Pow((x - 640) / 300, 2)), Look.GroundHillMid, Look.GroundDeep),
            ],
        },
        who);

    /// <summary>
    /// Shows the headstock with a pitch scale for the last of the string names. Positive cents
    /// stand for a string that is too tight, negative for one that is too loose, and 0 for one in
    /// tune; the table uses 18, -18 and 0.
    /// </summary>
    private static View Tuning(double cents) => Group(new Headstock(0), new PitchScale(AudioController.ebgdaeNames[^1]) { Cents = cents });

    /// <summary>The charge in the sky above the on-screen guitar, as in the game that follows.</summary>
    private static View Charged(float share) => Group(
        new NeckCharge { Value = share, Tone = share < 1 ? Look.Danger : Look.Success },
        new ScreenNeck { Anchor = Anchor.MiddleRow, Y = 68, Height = 392 },
        new ChargeNumber(share));

    /// <summary>
    /// Shows the pitches from first to last, both included, with all white keys lit. Range takes a
    /// count and not an end, hence the + 1: 60 to 71 gives 12 pitches, of which 7 are white.
    /// </summary>
    private static View Keys(int first, int last) => Group(
        new Halo(640, 360, 620, Look.String, .35f),
        new Keyboard { Anchor = Anchor.Middle, Y = 10, Width = 1080, Height = 300, Keys = new KeyRange(first, last), Lit = Enumerable.Range(first, last - first + 1).Where(pitch => !KeyRange.IsBlack(pitch)).ToHashSet() });

    /// <summary>
    /// Opens a trainer's pages with its emblem. One tone colors both the emblem and the halo behind
    /// it, so they match.
    /// </summary>
    private static View Emblem(Trainer trainer, SKColor tone) => Group(
        new Stars(80, 90, 600),
        new Halo(640, 356, 420, tone, .4f),
        new EmblemView { Anchor = Anchor.Middle, Width = 340, Height = 340, Trainer = trainer, Tone = tone });

    /// <summary>
    /// Shows an icon in the same halo as "ear_3", but as a plain picture: that entry uses EarSign,
    /// a button that plays a note when clicked.
    /// </summary>
    private static View Sign(Icon icon) => Group(
        new Halo(640, 356, 380, Look.String, .7f),
        new ShiningIcon(icon, Look.LightWarm) { Anchor = Anchor.Middle });
}
