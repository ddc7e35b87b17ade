using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>A recorded band that accompanies some pieces: an intro, then a loop in sync with the song.</summary>
public sealed class AnnotationBackgroundMusicPlayer : IDisposable
{
    private const float Volume = .3f;

    /// <summary>Too soft to hear, but the loop keeps playing.</summary>
    private const float Silent = .001f;

    private const float FadeInSpeed = .5f;
    private const double SoftStart = .1;
    private const double LargestDrift = .01;
    private const double LongestDrift = 1;

    // Used when the loop has already restarted, but the song's clock hasn't.
    private const double LoopStart = .5;
    private const double SongStart = 2;

    internal static readonly Dictionary<string, (string Intro, string Loop)> Tracks = new()
    {
        ["song.2657.annotation.0.drill.0"] = ("open_e2_drills_intro", "open_e2_drills_bgm"),
        ["song.2818.annotation.0.drill.0"] = ("fret_1_drills_intro", "fret_1_drills_bgm"),
        ["song.534.annotation.0.drill.0"] = ("canon_in_d_lvl_1_drills_intro", "canon_in_d_lvl_1_drills_bgm"),
        ["song.2744.annotation.0"] = ("air_bubbles2_intro", "air_bubbles2_bgm"),
        ["song.2744.annotation.0.drill.0"] = ("air_bubbles2_intro", "air_bubbles2_drill_0_bgm"),
        ["song.2744.annotation.0.drill.1"] = ("air_bubbles2_intro", "air_bubbles2_bgm"),
        ["song.2720.annotation.0.drill.0"] = ("string_1_frets_exercise_drills4_intro", "string_1_frets_exercise_drills4_bgm"),
        ["song.2746.annotation.0"] = ("on_this_day_intro", "on_this_day_bgm"),
        ["song.2746.annotation.0.drill.0"] = ("on_this_day_intro", "on_this_day_drill_0_bgm"),
        ["song.2746.annotation.0.drill.1"] = ("on_this_day_intro", "on_this_day_bgm"),
        ["song.2726.annotation.0.drill.0"] = ("string_1_frets_exercise_extr_drills_intro", "string_1_frets_exercise_extr_drills_bgm"),
        ["song.2640.annotation.0"] = ("easy_song_intro", "easy_song_bgm"),
        ["song.2640.annotation.0.drill.0"] = ("easy_song_intro", "easy_song_drill_0_bgm"),
        ["song.2640.annotation.0.drill.1"] = ("easy_song_intro", "easy_song_bgm"),
        ["song.2721.annotation.0.drill.0"] = ("string_2_frets_exercise_drills_intro", "string_2_frets_exercise_drills_bgm"),
        ["song.2727.annotation.0.drill.0"] = ("string_2_frets_exercise_extr_drills_intro", "string_2_frets_exercise_extr_drills_bgm"),
    };

    private readonly AudioSource _source = new();
    private AudioClip? _intro;
    private AudioClip? _loop;
    private float _wantedVolume;
    private float _fadeSpeed;
    private bool _stopsWhenSilent;
    private bool _isHeard;
    private double _drifts = double.PositiveInfinity;

    /// <summary>Intro and loop are loaded.</summary>
    public bool loaded => _intro is not null && _loop is not null;

    public float IntroLength => _intro?.Length ?? 0;

    /// <summary>Loads the recording for a piece. Most pieces have none.</summary>
    public IEnumerator Configure(string annotationId)
    {
        _intro = _loop = null;
        if (!Tracks.TryGetValue(annotationId, out var files)) yield break;
        if (!Device.Assets.Exists(PathOf(files.Intro)) || !Device.Assets.Exists(PathOf(files.Loop))) yield break;
        Task<AudioClip?> intro = Sounds.Load(PathOf(files.Intro)), loop = Sounds.Load(PathOf(files.Loop));
        yield return Task.WhenAll(intro, loop);
        (_intro, _loop) = (intro.Result, loop.Result);
    }

    public bool IsPlayingIntro => _source.IsPlaying && _source.Clip == _intro;

    public void PlayIntro() => Begin(_intro, 0, loops: false, Volume);

    /// <summary>Fades the intro in again after a pause.</summary>
    /// <param name="songTime">Negative, because the song begins after the intro.</param>
    public void ContinueIntro(double songTime)
    {
        Begin(_intro, IntroLength + songTime, loops: false, Silent);
        Fade(Volume, FadeInSpeed, stops: false);
    }

    /// <summary>Call once a frame during the song. Starts the loop after the intro, and corrects a position that has been off for a while.</summary>
    /// <param name="isHeard">False keeps the loop playing in silence.</param>
    /// <param name="repeats">False if the song has only one pass. Then the recording ends with it.</param>
    public void KeepInStep(SongClock clock, bool isHeard, bool repeats)
    {
        if (!loaded) return;
        // The first note may come before the next frame. A loop that starts only then would lose the beginning of its first beat.
        if (clock.Time < -SongClock.UntilNextFrame * clock.Speed)
        {
            if (_source.IsPlaying) Follow(IntroLength + clock.Time);
            return;
        }
        if (!repeats && clock.Time >= _loop!.Length) return;
        var songTime = clock.Time % _loop!.Length;
        if (_source.Clip != _loop || !_source.IsPlaying)
        {
            // In the middle of a song, fade in.
            Begin(_loop, songTime, repeats, isHeard && songTime < SoftStart ? Volume : Silent);
            _isHeard = isHeard && songTime < SoftStart;
        }
        if (_isHeard != isHeard)
        {
            _isHeard = isHeard;
            if (isHeard) Fade(Volume, FadeInSpeed, stops: false);
            else FadeOut(stopAudio: false, quick: false);
        }
        Follow(songTime);
    }

    /// <summary>The recording plays its last pass, and then ends by itself.</summary>
    public bool IsEnding => _source is { IsPlaying: true, Loop: false };

    /// <summary>The position in the intro or the loop.</summary>
    public double GetTime() => _source.Time;

    public void Stop()
    {
        _fadeSpeed = 0;
        _source.Stop();
    }

    /// <summary>Stops and releases the recording, because half a minute takes ten megabytes.</summary>
    public void Forget()
    {
        Stop();
        _source.Clip = _intro = _loop = null;
    }

    public void FadeOut(bool stopAudio, bool quick)
    {
        _isHeard = false;
        Fade(0, quick ? 2 : 1, stopAudio);
    }

    /// <summary>Call once a frame.</summary>
    public void Step()
    {
        if (_fadeSpeed == 0) return;
        var way = _wantedVolume - _source.Volume;
        var step = _fadeSpeed * FrameTime.Delta;
        if (Math.Abs(way) > step)
        {
            _source.Volume += Math.Sign(way) * step;
            return;
        }
        _source.Volume = _wantedVolume;
        _fadeSpeed = 0;
        if (_stopsWhenSilent) _source.Stop();
    }

    public void Dispose() => _source.Dispose();

    private static string PathOf(string file)
    {
        var path = $"bg_music/{file}.ogg";
        return $"{PathsInfo.InstrumentStreamingAssetsPath(path)}/{path}";
    }

    private void Follow(double songTime)
    {
        var time = _source.Time;
        if (songTime > SongStart && time < LoopStart) return;
        if (Math.Abs(time - songTime) <= LargestDrift || time <= .1)
        {
            _drifts = double.PositiveInfinity;
            return;
        }
        _drifts = Math.Min(_drifts, FrameTime.Now);
        if (FrameTime.Now > _drifts + LongestDrift) _source.Time = songTime;
    }

    private void Begin(AudioClip? clip, double time, bool loops, float volume)
    {
        _fadeSpeed = 0;
        _source.Clip = clip;
        _source.Loop = loops;
        _source.Volume = volume;
        _source.Play();
        _source.Time = time;
    }

    private void Fade(float volume, float speed, bool stops)
    {
        if (!_source.IsPlaying) return;
        _wantedVolume = volume;
        _fadeSpeed = speed;
        _stopsWhenSilent = stops;
    }
}
