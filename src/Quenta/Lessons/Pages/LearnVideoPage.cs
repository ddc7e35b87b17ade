using System.Collections;
using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>A film. When it ends, the lesson goes on. If there is no film, only the title is shown.</summary>
public sealed class LearnVideoPage : LearnPage
{
    private readonly LearnSlideVideo _slide;
    private readonly Task<IFilm?> _loading;
    private readonly UIVideoPlayer _player = new();

    /// <param name="next">What the player is to do after the film.</param>
    public LearnVideoPage(LearnSlideVideo slide, IReadOnlyList<LearnSlide> next) : base(slide)
    {
        _slide = slide;
        _loading = Films.Load(slide, next);
        _player.onVideoFinishedPlaying = () => Pass();
        Next = NextButtonState.Skip;
        Children = [new Stars(80, 90, 600), _player, new LessonTitle(FilmTitle.Of(slide))];
    }

    public override bool IsCheered => false;

    public override float Rest => 0;

    /// <summary>The notes of a drawn film would drown the teacher's words. A film from the assets may have been made for them.</summary>
    private bool WaitsForTeacher => voiceIsPlaying && _loading is { IsCompletedSuccessfully: true, Result: DrawnFilm };

    public override void Pause()
    {
        base.Pause();
        _player.PauseVideo();
    }

    public override void Resume()
    {
        base.Resume();
        if (!WaitsForTeacher) _player.ResumeVideo();
    }

    public override void DidStartVoice()
    {
        base.DidStartVoice();
        if (WaitsForTeacher) _player.PauseVideo();
    }

    public override void DidFinishVoice()
    {
        var hasWaited = WaitsForTeacher;
        base.DidFinishVoice();
        // The player may have started the film with a click.
        if (hasWaited && !isPaused && !_player.isPlaying) _player.ResumeVideo();
    }

    public override void WillAppear()
    {
        base.WillAppear();
        _player.Active = false;
    }

    public override void DidAppear() => StartTask(Play());

    public override void WillDisappear() => _player.PauseVideo();

    private IEnumerator Play()
    {
        yield return _player.PrepareVideo(_loading);
        _player.Active = _player.hasLoadedVideo;
        yield return Wait.Until(() => !isPaused);
        if (_player.hasLoadedVideo)
        {
            _player.PlayVideo(_slide.startTime, _slide.endTime);
            if (WaitsForTeacher) _player.PauseVideo();
        }
        else if (_slide.title.Length > 0) Next = NextButtonState.Next;
        else Pass();
    }
}
