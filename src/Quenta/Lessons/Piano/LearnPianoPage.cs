/*
 * Runs a piano exercise: it shows a keyboard with the keys to learn, plays the slide's notes and
 * then checks what the player plays. Hear starts PlayNotes as a task, and only when that task is
 * done do tuner readings get through Listen. Listen passes them to the KeyEar, and each key that
 * it reports updates the advice, _played and _place until IsPlayed lets the page pass. With notes,
 * _place tracks the position in their order; without them, _played collects keys in any order.
 * Voice, pause and resume decide when playback starts again.
 */
using System.Collections;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>Keys to learn. The page plays the requested notes, and then listens. Without notes, the player can just move on.</summary>
public sealed class LearnPianoPage : LearnPage, ITunerDelegate
{
    private const float Top = 232;
    private const float High = 356;
    private const float KeyWidth = 98;

    /// <summary>Slides use numbers one octave below MIDI.</summary>
    internal const int Octave = 12;

    /// <summary>Keys on each side of those to learn, to fill even the widest screen.</summary>
    private const int KeysAround = 24;

    private const double TimeOfKey = .7;
    private const double TimeToSee = 1;

    /// <summary>
    /// Pitches below are already raised by Octave, so a slide's 48 is 60 here and can be compared
    /// with what the ear hears.
    /// </summary>
    private readonly LearnSlidePiano _slide;
    private readonly int[] _notes;
    private readonly int[] _wanted;
    private readonly HashSet<int> _played = [];
    private readonly KeyEar _ear = new();
    private readonly Keyboard _keyboard;
    private readonly NoteSounds _sounds;
    private readonly LessonAdvice _advice = new();
    private FrameTask? _playing;
    private bool _isInterrupted;
    /// <summary>
    /// Index of the next note to play in _notes; it equals the length once all are played.
    /// </summary>
    private int _place;

    public LearnPianoPage(LearnSlidePiano slide) : base(slide)
    {
        _slide = slide;
        _sounds = Own(new NoteSounds("piano"));
        _notes = [.. slide.notes.Select(note => note + Octave)];
        int[] keys = [.. slide.highlightNotes.Select(note => note + Octave)];
        // The colored notes, if there are any, narrow down which keys are lit and must be played.
        // The guide still gets all highlighted keys.
        _wanted = slide.colorHighlightNotes.Length > 0 ? [.. slide.colorHighlightNotes.Select(note => note + Octave)] : keys;
        var middle = keys.Length > 0 ? keys[keys.Length / 2] : 60;
        // Both ends must be white keys, so White moves a black one down by a semitone. Around 60,
        // the range is 36 to 84.
        _keyboard = new Keyboard { Anchor = Anchor.Fill, Keys = new KeyRange(White(middle - KeysAround), White(middle + KeysAround)), Lit = _wanted.ToHashSet() };
        Next = _notes.Length > 0 ? NextButtonState.Hear : slide.detectAnyNote ? NextButtonState.Disabled : NextButtonState.Next;
        // The inner view is placed by its middle: Y brings its upper edge to Top, and X shifts the
        // keyboard sideways so that the middle key is at the center of the page.
        Children =
        [
            new Stars(70, 90, 225),
            new View
            {
                Anchor = Anchor.Middle, Width = _keyboard.Keys.WhiteCount * KeyWidth, Height = High, Y = Top + (High - Stage.DesignSize.Height) / 2,
                X = ((_keyboard.Keys.WhiteCount - 1) / 2f - _keyboard.Keys.Place(middle)) * KeyWidth,
                Children = [_keyboard, new KeyGuide(_keyboard, keys, slide)],
            },
            new LessonTitle(slide.title),
            _advice,
        ];
    }

    /// <summary>The key that the page waits for; null if any key or none is wanted.</summary>
    internal int? Due => _notes.Length > 0 ? _notes[_place] : _wanted.Where(key => !_played.Contains(key)).Select(key => (int?)key).FirstOrDefault();

    internal override bool HasHeardPlayer => isCompleted;

    /// <summary>
    /// False before the first Hear and while notes play, so the page does not take its own sound
    /// for the player's.
    /// </summary>
    protected override bool IsListening => _playing is { IsDone: true };

    public override float Rest => (float)TimeToSee;

    public override void DidAppear()
    {
        // While a voice speaks, DidFinishVoice starts the notes instead.
        if (!voiceIsPlaying) Hear();
    }

    public override void Pause()
    {
        base.Pause();
        // Must be read before Stop, while the task still tells whether it was running.
        _isInterrupted = _playing is { IsDone: false };
        _playing?.Stop();
    }

    /// <summary>The player needs to hear all notes that a pause has interrupted.</summary>
    public override void Resume()
    {
        base.Resume();
        if (_isInterrupted && !voiceIsPlaying) Hear();
    }

    public override void DidFinishVoice()
    {
        base.DidFinishVoice();
        if (!isCompleted) Hear();
    }

    public override void Hear()
    {
        // Ends an earlier playback, so that two never overlap. Hear is needed even without notes,
        // as the finished task is what opens IsListening.
        _playing?.Stop();
        _playing = StartTask(PlayNotes());
    }

    string ITunerDelegate.AudioControllerDidReceiveTunerData(AudioController audioController, double frequency, double amplitude,
        double cents, string closestNoteName, string actualClosestNoteName, double actualClosestNoteCents)
    {
        Listen(KeyEar.KeyOf(frequency));
        return "";
    }

    void ITunerDelegate.AudioControllerDidReceiveEmptyTunerData(AudioController audioController) => Listen(null);

    private static int White(int pitch) => KeyRange.IsBlack(pitch) ? pitch - 1 : pitch;

    private IEnumerator PlayNotes()
    {
        // A replay starts the order again, but _played keeps its keys.
        _place = 0;
        foreach (var note in _notes)
        {
            _sounds.Play(note);
            _keyboard.Show(note, TimeOfKey);
            yield return Wait.Seconds(TimeOfKey);
        }
        // Otherwise, the last note would play itself.
        if (_notes.Length > 0) yield return Wait.Seconds(NoteSounds.Rest - TimeOfKey);
        // Drops what the ear kept from before this playback, so that it cannot count as an answer.
        _ear.Forget();
    }

    private void Listen(int? pitch)
    {
        if (isPaused || isCompleted || voiceIsPlaying || !IsListening) return;
        // Silence arrives as null and is passed on too, so the ear knows when a sound ends.
        _ear.Hear(pitch, FrameTime.Now);
        if (_ear.Key is not { } key) return;
        _keyboard.Show(key, .1);
        Advise(key);
        _played.Add(key);
        if (_place < _notes.Length && key == _notes[_place]) _place++;
        if (IsPlayed()) Pass();
    }

    /// <summary>
    /// With notes 60 and 64 and the first one played, 62 gives -2, too low, while a 60 that still
    /// sounds gives no advice. If Due is null, the difference is null and the text is cleared.
    /// </summary>
    private void Advise(int key) => _advice.Text = HasCounted(key) ? "" : (key - Due) switch
    {
        < 0 => Localized.String("KEY_TOO_LOW", "Too low. The key to play is farther to the right."),
        > 0 => Localized.String("KEY_TOO_HIGH", "Too high. The key to play is farther to the left."),
        _ => "",
    };

    /// <summary>A key that has counted may go on sounding, and pages without an order take their keys in any.</summary>
    private bool HasCounted(int key) => _notes.Length == 0 ? _wanted.Contains(key) : _place > 0 && key == _notes[_place - 1];

    private bool IsPlayed()
    {
        if (_notes.Length > 0) return _place == _notes.Length;
        // All is true for an empty list, so the length check keeps a page without wanted keys from
        // passing on any sound.
        return _slide.detectAnyNote || (_wanted.Length > 0 && _wanted.All(_played.Contains));
    }
}
