/*
 * Registers two scene factories by name and moves between them behind a cover. The scene under the
 * Tutorial name is a start page whose buttons lead to the tuner or begin the latency test in
 * place; the tuner's back button returns to it. Register must run before Change asks for either
 * name.
 */
using System.Collections;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Opens the tuner and the latency test, until the onboarding and the menu take its place.</summary>
internal static class TrialScenes
{
    private static readonly UITransitionOverlay Cover = new();

    public static void Register()
    {
        Scenes.Register(nameof(VadScene.Tutorial), Make);
        Scenes.Register(nameof(VadScene.Tuner), () => new TunerController { backButtonAction = () => CoroutineSingleton.Instance.StartTask(Change(VadScene.Tutorial)) });
        // Belongs to the stage rather than to a scene, because Change still needs it while one
        // scene replaces the other.
        Stage.Current.Lasting.Add(Cover);
    }

    private static Scene Make()
    {
        // One instance serves as child, button target and receiver of the microphone's detections,
        // so the test on screen is the one that hears.
        var latency = new TimingTest();
        return new LatencyScene(latency)
        {
            Children =
            [
                new Night(),
                new Column
                {
                    Anchor = Anchor.Middle, Width = 320, Gap = Look.SpacePart, Align = Align.Stretch,
                    Children =
                    [
                        new Label("Quenta", Look.TypeTitle with { Size = 64 }) { TextAlign = Align.Center },
                        new StartButton(Localized.String("TUNER_TITLE", "Tuner"), Icon.TuningFork) { Clicked = () => CoroutineSingleton.Instance.StartTask(Change(VadScene.Tuner)) },
                        new QuietButton(Localized.String("LATENCY_TEST", "Latency test"), Icon.Waveform)
                        {
                            Clicked = () =>
                            {
                                latency.ShowAnimated();
                                latency.Begin();
                            },
                        },
                    ],
                },
                latency,
            ],
        };
    }

    /// <summary>
    /// Runs only when stepped as a task. Each yield waits for its step, so the swap happens between
    /// covering and uncovering.
    /// </summary>
    private static IEnumerator Change(VadScene next)
    {
        yield return Cover.AnimateShow(.2f, showArt: false);
        yield return Scenes.Replace(VadSceneManager.NameForScene(next));
        yield return Cover.AnimateHide(.4f, showArt: false);
    }

    /// <summary>Listens for the latency test.</summary>
    private sealed class LatencyScene(TimingTest latency) : Scene
    {
        /// <summary>
        /// The handler is set during construction, before OnStart opens the microphone.
        /// </summary>
        private readonly AudioController _audio = new() { handleDetection = latency.HandleDetectionOutput };

        protected override void OnStart() => _audio.StartMicrophone(forced: true);

        protected override void OnStep() => _audio.StepMicrophone();
    }
}
