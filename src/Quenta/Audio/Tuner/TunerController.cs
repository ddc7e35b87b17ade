/*
 * Connects the microphone to the tuner's rules, and copies their state to the dial, the notes and
 * the counter in each step. The constructor subscribes to the events of the rules, and OnStart
 * begins listening, in the first run only after the intro. A selected string plays its note, and a
 * tuned one goes into a set. When this set holds all strings, the first run ends with Complete,
 * but otherwise the Go button appears. Skip and Complete both lead to HandOver, which replaces
 * this scene with the menu, while Back and Go rely on the actions set from outside.
 */
using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Audio;

/// <summary>
/// The tuner. It opens on top of another scene, which sets <see cref="backButtonAction"/> and fades the tuner in and out. In the first
/// run of the program, it guides the player through all strings, and then continues with the course.
/// </summary>
public sealed class TunerController : Scene
{
    private const float EffectVolume = .6f;

    /// <summary>The note of a string ends before the tuner listens again. Otherwise, the tuner would find its own note in tune.</summary>
    private const double SecondsOfNote = TunerRules.SecondsDeaf - .3;

    /// <summary>
    /// Read once, so that events, top row and ending keep to the same mode even after
    /// FinishedShowingTutorial is called.
    /// </summary>
    private readonly bool _isTutorial = TutorialInfo.isShowingTutorial;
    private readonly AudioController _audio = new() { enableTuner = true };
    private readonly AudioSource _source;
    private readonly AudioClip? _inTuneSound = Sounds.Read("sounds/effects/tick.ogg");
    private readonly TunerRules _tuner;
    private readonly UnheardPlayer _player = new();
    /// <summary>
    /// The strings that have been in tune at least once. Nothing is removed from this set, although
    /// a string can lose its IsInTune, so a finished guitar stays finished.
    /// </summary>
    private readonly HashSet<TunedString> _tuned = [];

    private readonly TunerDial _dial = new();
    private readonly List<TunerNote> _notes;
    private readonly UISwitch _automatic = new();
    private readonly Chip _count = new("");
    private readonly PushButton _go = new(Localized.String("ACTION_GO", "Go"), Icon.Play) { Active = false };
    private readonly PermissionsPopup _permission = new();
    private readonly SmallPopup _intro;
    private readonly SmallPopup _skip;
    private readonly TransitionView _complete;
    private readonly UITransitionOverlay _cover = new();

    public TunerController()
    {
        _tuner = new TunerRules(_isTutorial);
        _tuner.Selected += PlayString;
        _tuner.Tuned += CountString;
        _tuner.Switched += static isOn => VadFirebase.LogEvent(isOn ? "tuner_toggle_auto_on" : "tuner_toggle_auto_off");
        if (_isTutorial) _tuner.FirstHeard += static () => VadFirebase.LogEvent("tutorial_received_tuner_data");
        // What is heard goes two ways: to the rules, which judge the pitch, and to the player
        // object, which tells whether the player is heard at all.
        _audio.tunerDelegate = _tuner;
        _audio.handleEverything = heard => _player.Hear(heard);
        _source = Own(new AudioSource());
        _automatic.OnToggled = _tuner.SetAutomatic;
        _go.Clicked = GoOn;
        // The notes have the same order as the strings of the rules, because OnStep matches them
        // by index.
        _notes = [.. _tuner.Strings.Select(each => new TunerNote(each.Name) { Clicked = () => _tuner.Press(each) })];

        // The button closes the popup that it is part of. Its lambda reads the field only when
        // clicked, and by then it is assigned.
        _intro = Ask(Localized.String("TUNER_INTRO", "Let's tune your guitar."),
            Localized.String("TUNER_INTRO_HELP", "Play the string that is lit, and turn its peg until the needle points to 0."),
            new PushButton(Localized.String("MESSAGE_POPUP_CLOSE", "OK")) { Clicked = () => _intro!.OnCloseButtonPressed() });
        _intro.hideEventName = "tutorial_tuner_close_info_pupup";
        // In the first run, only this starts the microphone, so the request for permission doesn't
        // interrupt the intro.
        _intro.onHidden = () => StartTask(Listen());
        _skip = Ask(Localized.String("TUNER_SKIP", "Skip the tuner?"), Localized.String("TUNER_SKIP_HELP", "You can always find it in the menu."),
            new PushButton(Localized.String("TUNER_SKIP_NO", "Keep tuning")) { Clicked = () => _skip!.OnCloseButtonPressed() },
            new QuietButton(Localized.String("LESSON_SKIP", "Skip")) { Ground = Ground.Panel, Clicked = Skip });
        _complete = new TransitionView
        {
            ContentView = new Column
            {
                Anchor = Anchor.Middle, Gap = Look.SpaceGroup, Align = Align.Center,
                Children = [new SoundingSign(Icon.Check, Look.Success) { Width = Look.SizePopupSmall, Height = Look.SizePopupPicture }, new Label(Localized.String("TUNER_COMPLETE", "Your guitar is in tune."), Look.TypeTitle)],
            },
        };

        // A click on the label also switches it.
        var automatic = new Button { Focusable = false, Yields = false, Rest = 0, Clicked = _automatic.Click, Children = [new Label(Localized.String("TUNER_AUTOMATIC", "Automatic"), Look.TypeStrong)] };
        // The popups must exist before this list is built: _skip.ShowAnimated is bound to the
        // object at once, unlike the lambdas above, which look up their field later.
        Children =
        [
            _dial,
            new TunerStrings(_notes),
            new TopRow(Localized.String("TUNER_TITLE", "Tuner"))
            {
                Back = Leave,
                Right = _isTutorial
                    ? [_count, new QuietButton(Localized.String("LESSON_SKIP", "Skip")) { Clicked = _skip.ShowAnimated }]
                    : [automatic, _automatic, new Chip(Localized.String("TUNER_STANDARD_TUNING", "Standard tuning")), new Chip("440 Hz"), _go],
            },
            _permission,
            _intro,
            _skip,
            _cover,
            _complete,
        ];
    }

    private bool IsComplete => _tuned.Count == _tuner.Strings.Count;

    /// <summary>Called when the player leaves, with the back button or with Go.</summary>
    public Action? backButtonAction { get; set; }

    /// <summary>Called before that when the player presses Go, which appears as soon as all strings are in tune.</summary>
    public Action? goAction { get; set; }

    /// <summary>Starts covered. <see cref="FadeInScene"/> removes the cover.</summary>
    public bool IsCovered
    {
        init
        {
            if (value) _cover.Show();
        }
    }

    /// <summary>
    /// Covers the scene first, so it works with or without IsCovered. The pause comes on top of the
    /// duration: with .4, the whole takes about half a second.
    /// </summary>
    public IEnumerator FadeInScene(float duration)
    {
        _cover.Show();
        yield return Wait.Seconds(.1);
        yield return _cover.AnimateHide(duration);
    }

    public IEnumerator FadeOutScene(float duration) => _cover.AnimateShow(duration);

    protected override void OnStart()
    {
        if (_isTutorial) _intro.ShowAnimated();
        else StartTask(Listen());
    }

    /// <summary>
    /// The rules are updated first and the views read them afterwards, so that a silence set here
    /// already shows in the same step.
    /// </summary>
    protected override void OnStep()
    {
        _audio.StepMicrophone();
        // Otherwise the last note would stay when the microphone is unplugged.
        if (AudioController.Microphone == MicrophoneState.Missing) _tuner.HearSilence();
        // While the tuner is deaf or the microphone isn't listening, silence says nothing about
        // the player, so the flag is false then.
        _player.Step(AudioController.Microphone == MicrophoneState.Listening && !_tuner.IsDeaf, FrameTime.Delta);
        // A recognized string proves that the player can be heard. This must come before the next
        // line, which asks for IsUnheard.
        if (_tuner.Heard is not null) _player.Trust();
        _dial.Show(_tuner, HearingAdvice.For(_tuner, _player.IsUnheard));
        for (var i = 0; i < _notes.Count; i++)
        {
            _notes[i].IsHighlighted = _tuner.Strings[i].IsHighlighted;
            _notes[i].IsInTune = _tuner.Strings[i].IsInTune;
            _notes[i].Wrongness = _tuner.Strings[i].Wrongness;
        }
        // The rules own this setting. A click only passes it on to SetAutomatic, and the switch
        // then shows what the rules say.
        _automatic.SetOn(_tuner.IsAutomatic);
        // Counts IsInTune instead of _tuned, so the number can fall again, for example from 4/6 to
        // 3/6 when a string is heard out of tune.
        _count.Text = $"<color=#{VadColorUtility.Hex(Look.Success)}>{_tuner.Strings.Count(each => each.IsInTune)}</color>/{_tuner.Strings.Count}";
    }

    /// <summary>Always stops the microphone. The next scene starts it again if needed.</summary>
    protected override void OnDestroy() => AudioController.StopMic();

    private IEnumerator Listen()
    {
        yield return PermissionsHandler.RequestPermission(VadPermission.Type.Microphone);
        // Also without permission or a microphone: listening then starts as soon as both are there.
        _audio.StartMicrophone(forced: true);
        if (PermissionsHandler.HasPermission(VadPermission.Type.Microphone)) yield break;
        // Without permission, the popup waits for the cover's animation, so that it doesn't open
        // while the scene is still fading in.
        yield return _cover.WaitForCompletion();
        _permission.ShowWithPermissionType(VadPermission.Type.Microphone, Localized.String("MICROPHONE_PERMISSION_TUNER"));
    }

    private void PlayString(TunedString chosen)
    {
        // The two arrays are parallel: the place of the name in one gives the number in the other.
        // The name must match exactly, also in case, because E and e are different strings. An
        // unknown name would give the index -1 and fail.
        var pitch = (int)AudioController.ebgdaeNumbers[Array.IndexOf(AudioController.ebgdaeNames, chosen.Name)] + 8;
        // If the sound can't be read, the clip becomes null, so the note of the string before
        // isn't played for this one.
        _source.Clip = Sounds.Read($"sounds/guitar/{pitch}.ogg")?.Beginning(SecondsOfNote);
        _source.Play();
        VadFirebase.LogEvent("tuner_selected_string", "string", chosen.Name);
    }

    private void CountString(TunedString tuned)
    {
        // The tick sounds each time a string gets in tune, also for one that is already counted.
        _source.PlayOneShot(_inTuneSound, EffectVolume);
        // Add returns false for a known string. So the rest runs once per string, and the part
        // after IsComplete only once, for the last string that was missing.
        if (!_tuned.Add(tuned)) return;
        VadFirebase.LogEvent("tuner_string_in_tune", "string", tuned.Name);
        if (_isTutorial) VadFirebase.LogEvent("tutorial_tuner_string_in_tune", "string", tuned.Name);
        if (!IsComplete) return;

        VadFirebase.LogEvent("tuner_all_strings_in_tune");
        VadPlayerPrefs.PatchAnnotationScore(
            new AnnotationScore { id = "song.564.annotation.0", practice = 100 }, AnnotationScoreType.None);
        if (_isTutorial) StartTask(Complete());
        else ShowGo();
    }

    /// <summary>Slides the button in from the right edge. Other buttons there make room.</summary>
    private void ShowGo()
    {
        _go.Active = true;
        _go.Alpha = 0;
        Tween.Fade(_go, 1, Look.TimeMove);
        // The margin grows from -way to 0. At first it cancels the width of the button and the
        // space beside it, so the button takes no room. With a way of 120, it is -60 at half time.
        var way = _go.Measure(Size.Width).Width + Look.SpacePart;
        Tween.Run(Look.TimeMove, t => _go.Margin = new Edges(0, 0, (t - 1) * way, 0), view: _go);
    }

    private void GoOn()
    {
        VadFirebase.LogEvent("tuner_lets_go");
        // Comes before Leave, because the scene may be on its way out after that.
        goAction?.Invoke();
        Leave();
    }

    private void Leave() => backButtonAction?.Invoke();

    // The first run

    private void Skip()
    {
        VadFirebase.LogEvent("tutorial_tuner_complete", "source", "skip");
        TutorialInfo.FinishedShowingTutorial();
        CoroutineSingleton.Instance.StartTask(HandOver());
    }

    /// <summary>
    /// The cover closes before the message appears and stays closed after it, so the tuner doesn't
    /// show again before the menu.
    /// </summary>
    private IEnumerator Complete()
    {
        VadFirebase.LogEvent("tutorial_tuner_all_strings_in_tune");
        VadFirebase.LogEvent("tutorial_tuner_complete", "source", "auto");
        TutorialInfo.FinishedShowingTutorial();
        _tuner.Stop();
        _source.PlayOneShot(Sounds.Read("sounds/effects/complete.ogg"));
        yield return _cover.AnimateShow(.4f);
        yield return _complete.ShowAnimatedCoroutine();
        yield return Wait.Seconds(2.2);
        yield return _complete.HideAnimatedCoroutine();
        yield return Wait.Seconds(.2);
        CoroutineSingleton.Instance.StartTask(HandOver());
    }

    private static SmallPopup Ask(string title, string text, params PushButton[] answers) => new(new SoundingSign(Icon.TuningFork, Look.String))
    {
        Title = title, Text = text, Controls = answers,
    };

    /// <summary>Opens the menu with the course. The task must outlive this scene, because it unloads it.</summary>
    private IEnumerator HandOver()
    {
        // Set before the menu is loaded, so that it is there when the menu starts.
        NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
        yield return _cover.AnimateShow(.4f);
        var scenes = VadSceneManager.Instance;
        yield return scenes.LoadMenuSceneIfNeeded();
        scenes.SetMenuSceneActive();
        // The menu is loaded and active before the old scenes go. The tuner is the last, because
        // its cover hides the change.
        yield return scenes.UnloadSceneAsync(VadScene.Tutorial);
        yield return scenes.UnloadSceneAsync(VadScene.Tuner);
    }
}
