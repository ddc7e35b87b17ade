/*
 * Shows a small complete scene: a name field, a button that stays unusable while the name is
 * empty, and a greeting that fades in. The constructor builds the views and wires their callbacks,
 * OnStart sets the focus, and a click starts Greet as a task over several frames.
 */
using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Gallery.Pages;

/// <summary>A small screen as a starting point.</summary>
public static class Example
{
    public static View Greeting() => new GreetingScreen();

    private sealed class GreetingScreen : Scene
    {
        private readonly Label _greeting;
        private readonly StringField _name;
        private readonly StartButton _go;
        private readonly AudioSource _sound;
        private readonly AudioClip? _star = Sounds.Read("sounds/effects/star.ogg");

        /// <summary>
        /// The callback of the name field uses _go, which is assigned further down in the same
        /// initializer. That works because the callback runs only when the text changes, and the
        /// null-forgiving mark tells the compiler so.
        /// </summary>
        public GreetingScreen()
        {
            _sound = Own(new AudioSource());
            Children =
            [
                new Night(),
                new Column
                {
                    Anchor = Anchor.Middle, Width = 480, Gap = Look.SpaceGroup, Align = Align.Stretch,
                    Children =
                    [
                        _greeting = new Label("What is your name?", Look.TypeTitle) { TextAlign = Align.Center },
                        _name = new StringField("Name") { Changed = name => _go!.Usable = name.Length > 0 },
                        new Row
                        {
                            Gap = Look.SpaceNear,
                            Children =
                            [
                                new QuietButton(Localized.String("BACK", "Back")) { Height = Look.SizeStart, Shortcut = Key.Escape, Clicked = () => _name.Text = "" },
                                _go = new StartButton("Say hello") { Grow = 1, Usable = false, Clicked = () => StartTask(Greet(_name.Text)) },
                            ],
                        },
                    ],
                },
            ];
        }

        /// <summary>
        /// Focus is requested here and not in the constructor, where the scene has not started yet.
        /// </summary>
        protected override void OnStart() => _name.Focus();

        /// <summary>
        /// The name is passed in at the click, so typing during the fade does not change the
        /// greeting.
        /// </summary>
        private IEnumerator Greet(string name)
        {
            _sound.PlayOneShot(_star);
            yield return Tween.Fade(_greeting, 0, Look.TimeQuick);
            // The text is swapped while the label is fully faded out, so the change itself is not
            // seen. Escaping keeps the name from being read as rich text.
            _greeting.Text = $"Hello, {RichText.Escape(name)}!";
            yield return Tween.Fade(_greeting, 1, Look.TimeQuick);
        }
    }
}
