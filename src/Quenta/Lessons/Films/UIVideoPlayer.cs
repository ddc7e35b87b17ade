using System.Collections;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>Plays a film with its sound: a bright screen in the dark, with the time below it.</summary>
public sealed class UIVideoPlayer : View
{
    private const float Wide = 832;
    private const float High = 468;

    /// <summary>The center of the film is a little above that of the page, to leave room for the time.</summary>
    private const float Up = 22;

    /// <summary>If sound and picture differ by more than this, the sound is corrected.</summary>
    private const double Drift = .3;
    private const float Volume = .5f;

    private readonly Screen _screen;
    private readonly View _picture = new() { Anchor = Anchor.Fill, Clip = true, ClipRadius = Look.RadiusCard };
    private readonly FilmTime _time;
    private readonly AudioSource _audio;
    private IFilm? _film;
    private double _second;
    private double _end;

    public UIVideoPlayer()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _audio = Own(new AudioSource());
        _audio.Volume = Volume;
        Children =
        [
            _screen = new Screen(this)
            {
                Anchor = Anchor.Middle, Y = -Up, Width = Wide, Height = High, Name = "Film", FocusRadius = Look.RadiusCard, Yields = false,
                Background = new Surface(Look.GroundDeep) { Radius = Look.RadiusCard, Shadow = Look.Shadow, Glow = Look.GlowWide(Look.String) },
                Children = [_picture],
            },
            _time = new FilmTime { Anchor = Anchor.Middle, Pivot = new(.5f, 0), Y = High / 2 - Up + Look.SpaceNear, Width = Wide },
        ];
        _screen.Clicked = () =>
        {
            if (isPlaying) PauseVideo();
            else ResumeVideo();
            _screen.IsPaused = !isPlaying;
        };
        _time.Moved = second => Seek(second);
    }

    public Action? onVideoFinishedPlaying { get; set; }

    public bool isPlaying { get; private set; }

    public bool hasLoadedVideo => _film is not null;

    /// <summary>Waits for a film, and takes ownership of it. Null plays nothing.</summary>
    public IEnumerator PrepareVideo(Task<IFilm?> loading)
    {
        yield return loading;
        if (loading.Result is not { } film) yield break;
        _film = Own(film);
        _audio.Clip = film.Sound;
        _picture.Children = [film.Picture];
        film.Show(0);
    }

    /// <param name="startTime">In seconds.</param>
    /// <param name="endTime">In seconds; 0 or less plays to the end.</param>
    public void PlayVideo(float startTime, float endTime)
    {
        if (_film is null) return;
        _end = endTime > 0 ? Math.Min(endTime, _film.Length) : _film.Length;
        Seek(startTime);
        ResumeVideo();
    }

    public void PauseVideo()
    {
        isPlaying = false;
        _audio.Pause();
        _screen.Repaint();
    }

    public void ResumeVideo()
    {
        // A film at its end plays, too, so that it can finish.
        if (_film is null || _end == 0) return;
        isPlaying = true;
        _screen.IsPaused = false;
        _audio.Play();
        _audio.Time = _second;
    }

    protected override void OnStep()
    {
        if (!isPlaying) return;
        _second = Math.Min(_second + FrameTime.Delta, _end);
        if (_audio.IsPlaying && Math.Abs(_audio.Time - _second) > Drift) _audio.Time = _second;
        Show();
        if (_second < _end) return;
        PauseVideo();
        onVideoFinishedPlaying?.Invoke();
    }

    private void Seek(double second)
    {
        _second = Math.Clamp(second, 0, _end);
        _audio.Time = _second;
        Show();
    }

    private void Show()
    {
        _film!.Show(_second);
        _time.Show(_second, _film.Length);
    }

    /// <summary>Under the mouse, a sign shows whether a click stops the film or starts it. A film stopped by the player always shows it.</summary>
    private sealed class Screen(UIVideoPlayer player) : Button
    {
        private const float Plate = Look.SizeControl;
        private const float Beside = (Plate - Look.SizeIcon) / 2;

        public bool IsPaused
        {
            get;
            set
            {
                field = value;
                Repaint();
            }
        }

        protected override void DrawOver(SKCanvas canvas)
        {
            var alpha = IsPaused ? 1 : Light;
            if (alpha > 0)
            {
                // In the corner, it hides none of the fingers.
                float x = Size.Width - Look.SpacePart - Plate, y = Size.Height - Look.SpacePart - Plate;
                new Surface(Look.SurfaceScrim) { Radius = Look.RadiusControl }.Paint(canvas, SKRect.Create(x, y, Plate, Plate), alpha);
                (player.isPlaying ? Icon.Pause : Icon.Play).Paint(canvas, x + Beside, y + Beside, Look.SizeIcon, Look.TextMain.WithAlpha((byte)(255 * alpha)));
            }
            base.DrawOver(canvas);
        }
    }
}
