/*
 * Shows a piece's progress on a passing card, either animated after a run or at rest for the next
 * piece. Both ways build a ProgressRing, which is the picture and also makes the card around
 * itself. After a run, the ring starts at the old value, the card slides in, and only then do Fill
 * and, for a newly completed piece, Complete run on it. Inside the ring, the number and the icon
 * share the center, and the counter's text decides which of them is seen.
 */
using System.Collections;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Game;

/// <summary>The progress of a piece: a ring that fills up from the old to the new value, with a number that counts along.</summary>
public sealed class SongProgressTransition : PassingNotice
{
    private const float Thickness = 16;
    private const float CounterWidth = 128;
    private const float CountSeconds = .2f;
    private const float RingSeconds = .5f;

    private static readonly SKColor Lesson = new(0xFFEAEAB5);

    private readonly AudioSource _source;
    private readonly AudioClip? _sound = Sounds.Read("sounds/effects/success.ogg");

    public SongProgressTransition() => _source = Own(new AudioSource());

    /// <summary>After a run: shows what it has added.</summary>
    public IEnumerator ShowWithProgressInfo(SongProgressInfo info, RunSetup setup, bool playAudioClip)
    {
        var ring = new ProgressRing(info, info.fromProgress, setup);
        yield return Show(ring.Card());
        yield return Wait.Seconds(.1);
        if (playAudioClip) _source.PlayOneShot(_sound);
        yield return ring.Fill();
        // Only a run that crosses the maximum is celebrated: 80 to 100 of 100 is, 100 to 100
        // isn't. Drills stop here even when complete.
        if (info.toProgress < info.maxProgress || info.fromProgress >= info.maxProgress || info.playMode == PlayMode.Drill) yield break;
        yield return Wait.Seconds(.25);
        yield return ring.Complete();
    }

    /// <summary>Before a run: shows the next piece.</summary>
    public IEnumerator ShowNextWithProgressInfo(SongProgressInfo info, RunSetup setup) =>
        Show(new ProgressRing(info, info.toProgress, setup).Card());

    /// <summary>The picture of the notice. If there is no number, it shows the piece's icon.</summary>
    private sealed class ProgressRing : View
    {
        private readonly SongProgressInfo _info;
        private readonly GainRing _ring;
        private readonly Label _counter = new("", Look.TypeTitle) { Anchor = Anchor.Middle, Width = CounterWidth, TextAlign = Align.Center, MaxLines = 1, SmallestZoom = .5f };
        private readonly IconView _icon;

        public ProgressRing(SongProgressInfo info, int progress, RunSetup setup)
        {
            var difficulty = setup.Song.Difficulty;
            // Must be set before the ring is made, because Share reads the maximum from it.
            _info = info;
            var (icon, way) = SignOf(info);
            // A song's track takes the color of its difficulty, other pieces that of the way to
            // play. The icon keeps the latter in both cases.
            var tone = difficulty > 0 && info is { songMode: not SongMode.None, playType: PlayType.Normal } ? Look.Level(difficulty) : way;
            _ring = new GainRing(Look.SizeNoticePicture, Thickness)
            {
                Tone = tone, Before = Share(info.fromProgress), Value = Share(progress), Best = Share(info.bestProgress), Parts = info.isPercentage ? 1 : info.maxProgress,
            };
            _icon = new IconView(icon, Look.SizeStart) { Anchor = Anchor.Middle, Tone = way };
            Children = [_ring, _icon, _counter];
            // The badge explains the ring's color, so it is left out where that is the icon's
            // color too.
            if (tone != way) Add(Stands(Head.Level(difficulty, Look.SizeHeadSmall), Anchor.Bottom));
            if (setup.GameMode is var mode and not GameMode.Normal) Add(Stands(new Head("", Look.SizeHeadSmall) { Tone = Look.String, Children = [new IconView(Icon.Of(mode), Look.SizeIconSmall) { Anchor = Anchor.Middle }] }, Anchor.Top));
            Count(progress);
        }

        public Notice Card() => new(_ring.Tone, this, SongProgressText.Heading(_info), SongProgressText.Words(_info));

        /// <summary>Percentages count up along with the ring, drills take a single step.</summary>
        public IEnumerator Fill()
        {
            // Not awaited, so the number runs while the ring moves. From 40 to 60, it reads 50% at
            // t = .5. At the end it may read 100%, which Counter would leave empty; Complete then
            // shrinks that number away. A piece that was complete before skips this and keeps its
            // icon.
            if (_info.isPercentage && _info.fromProgress < _info.maxProgress) Tween.Run(CountSeconds, t =>
                _counter.Text = VadStringFormatter.Percent(MathF.Floor((1 - t) * _info.fromProgress + t * _info.toProgress)), Ease.SmoothStep, _counter);
            if (_info.fromProgress != _info.toProgress) yield return _ring.MoveTo(Share(_info.toProgress), _info.playMode == PlayMode.Drill ? CountSeconds : RingSeconds);
            // Has to follow the ring's move, so that the count changes in one step when the part
            // is filled. At the maximum, the text becomes empty and the icon appears.
            if (!_info.isPercentage) Count(_info.toProgress);
        }

        /// <summary>
        /// The text is swapped while its zoom is 0, so the change isn't seen. The ring's bounce
        /// isn't awaited and overlaps the word growing to 1.2 and settling at 1.
        /// </summary>
        public IEnumerator Complete()
        {
            yield return Tween.Zoom(_counter, 0, .1f, Ease.SmoothStep);
            this.Bounce(1.2f);
            _counter.Text = Localized.String("TRANSITION_CHALLENGE_COMPLETED_TITLE", "Completed!");
            yield return Tween.Zoom(_counter, (1.2f, .2f), (1, .15f));
        }

        /// <summary>The icon and the color of the way to play.</summary>
        private static (Icon Icon, SKColor Tone) SignOf(SongProgressInfo info) =>
            info.level > 0 ? (Icon.Steps, Look.Level(info.level))
            : info.playMode != PlayMode.Drill ? (Icon.Play, Look.WayPlay)
            : info.playType == PlayType.Normal ? (Icon.Target, Look.WayDrills)
            : (Icon.GraduationCap, Lesson);

        /// <summary>
        /// The cast prevents integer division: 3 of 4 gives .75, not 0. Values above the maximum
        /// fill the ring just once.
        /// </summary>
        private float Share(int progress) => Math.Min(1, progress / (float)_info.maxProgress);

        private void Count(int progress)
        {
            _counter.Text = SongProgressText.Counter(_info, progress);
            _icon.Active = _counter.Text.Length == 0;
        }

        /// <summary>A number on the ring, with a dark edge around it.</summary>
        private static View Stands(Head head, Anchor anchor)
        {
            // Added on both sides and to the radius, so the rim keeps its width around the
            // corners. With the pivot in the middle, Y moves the badge's center inward by 8, half
            // the ring's thickness.
            const float edge = 5;
            head.Anchor = Anchor.Middle;
            return new View
            {
                Anchor = anchor, Pivot = new(.5f, .5f), Y = anchor == Anchor.Bottom ? -Thickness / 2 : Thickness / 2, Width = Look.SizeHeadSmall + 2 * edge, Height = Look.SizeHeadSmall * 4 / 3 + 2 * edge,
                Background = new Surface(Look.SurfaceLit) { Radius = Look.RadiusSmall + edge }, Children = [head],
            };
        }
    }
}
