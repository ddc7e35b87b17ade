/*
 * Builds the views around the highway and connects them to one run at a time. Gestures on the
 * timeline go straight to the run as calls such as JumpTo and Practice. In the other direction,
 * Show hands the run its callbacks, and from then on data arrives in two ways: ReadFrame polls the
 * values that change continuously, while ReadRun answers Changed and redraws only what differs
 * from the last snapshot. ShowWithoutRun drops the run, which also ends the polling.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>
/// The screen while a piece is played: the highway, the row above it, and a miniature of the piece below. It reads the run that it shows,
/// and tells it what the player wants.
/// </summary>
public sealed class GameScreen : View
{
    private const float ClickVolume = .4f;

    private readonly AudioSource _clicks;
    /// <summary>
    /// Null before the first Show and after ShowWithoutRun, which deactivates the timeline because
    /// its handlers assume a run.
    /// </summary>
    private Run? _run;
    /// <summary>
    /// What ReadRun last showed. Null differs from every phase, offer and mode, so the next ReadRun
    /// shows everything.
    /// </summary>
    private (RunPhase Phase, Charge Charge, RunOffer Offer, GameMode Mode)? _shown;

    public GameScreen()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _clicks = Own(new AudioSource());
        // Notes must be created first, because the charge view and the timeline are constructed
        // from it.
        Children =
        [
            Notes = new NotesController(),
            Curtain = new Curtain(),
            Charge = new GameModeView(Notes.State),
            Goal = new DayGoalLine(),
            Timeline = new GameTimeline(Notes)
            {
                Grabbed = () => _run!.Hold(true),
                Released = () => _run!.Hold(false),
                Moved = share => _run!.JumpTo(share),
                FromMoved = share => _run!.Practice(share, isEnd: false),
                ToMoved = share => _run!.Practice(share, isEnd: true),
            },
            Bar = new GamePreahearSongOverlay(),
        ];
    }

    public NotesController Notes { get; }

    public Curtain Curtain { get; }

    public GameModeView Charge { get; }

    public DayGoalLine Goal { get; }

    public GameTimeline Timeline { get; }

    public GamePreahearSongOverlay Bar { get; }

    /// <summary>The current second of the pass; null without a run.</summary>
    public int? Second => _run is null ? null : (int)(Notes.GetPlace().Share * Notes.oneIterLength);

    /// <summary>Shows a run that was just laid out on <see cref="Notes"/>.</summary>
    internal void Show(Run run)
    {
        var setup = run.Setup;
        _run = run;
        _shown = null;
        run.Changed = ReadRun;
        run.Climbed = ShowGain;
        run.Advised = Advise;
        run.Behind = Curtain.Behind;
        run.IsInstructed = Bar.VoiceIsPlaying;

        // While notes wait, the neck needs the room of the timeline.
        Timeline.Active = !setup.IsInstantPause && !setup.IsLesson;
        // The timeline ignores the pointer without this, so the ends of the practiced part can't
        // be dragged either.
        Timeline.CanMove = setup.IsRiff;
        Timeline.CanChooseRange = setup.Mode == PlayMode.Practice && !setup.Rules.HasEasyCharge;
        Goal.Active = Timeline.Active && Notes.Area.WayPlace is null;
        // Must precede the calls below: it sets the mode back to Normal and the time to 0, which
        // would erase what they show.
        Bar.resetAllVariablesForReloadScene();
        Bar.FitTo(setup.Instrument);
        Bar.SetSpeedActive(setup.CanChooseSpeed);
        // Goes first because it may restart the charge at 0 or 100, and ReadFrame then sets the
        // actual target.
        ReadRun();
        ReadFrame(run);
    }

    /// <summary>Shows the highway without a run, so there is nothing to pass or to lose.</summary>
    internal void ShowWithoutRun()
    {
        _run = null;
        Charge.SetMode(GameModeView.Mode.Drill);
        Timeline.Active = Goal.Active = false;
        Bar.resetAllVariablesForReloadScene();
        Bar.SetSpeedActive(false);
    }

    protected override void OnStep()
    {
        if (_run is not null) ReadFrame(_run);
    }

    private void ReadFrame(Run run)
    {
        (Timeline.From, Timeline.To) = (run.Stretch.From, run.Stretch.To);
        // The current second is cut off, but the length is rounded: halfway through 45.6 seconds,
        // this shows 22 of 46.
        Bar.SetTime(Second!.Value, (int)MathF.Round(Notes.oneIterLength));
        Bar.SetSpeed(run.Tempo.Percentage, 0);
        Bar.WarnOfTuning(run.IsOutOfTune);
        Bar.SetCountdown(run.SecondsToFind);
        // In other phases, polling would overwrite the charge that ShowPhase has set, such as the
        // full one after passing.
        if (run.Phase == RunPhase.Playing) Charge.SetCounter(run.Charge.Shown);
    }

    private void ReadRun()
    {
        var (run, before) = (_run!, _shown);
        _shown = (run.Phase, run.Charge, run.Offer, run.Setup.GameMode);
        if (before?.Mode != run.Setup.GameMode) Bar.Mode = run.Setup.GameMode;
        if (before?.Offer != run.Offer) ShowOffer(run);
        if (before?.Phase != run.Phase || before?.Charge != run.Charge) ShowPhase(run);
    }

    private void ShowOffer(Run run)
    {
        if (run.Offer != RunOffer.Next) Bar.ShowWithTitle(SongTitle.Of(run.Setup.Song.DisplyName).Alone, tgActive: run.Offer == RunOffer.Go);
        // Must follow ShowWithTitle, which activates "Listen again" for any offer but Go. With
        // None, this hides both buttons.
        Bar.SetActiceGoButton(run.Offer != RunOffer.None);
        if (run.Offer == RunOffer.Next) Bar.SetActionButtonNext();
    }

    private void ShowPhase(Run run)
    {
        switch (run.Phase)
        {
            case RunPhase.Passed:
                Click();
                Charge.SetCounter(100, instant: true);
                // Must follow SetCounter, which would reset the charge speed that this sets.
                Charge.SetSuccess();
                // Remove the last advice.
                Bar.Advise("");
                break;
            case RunPhase.Over:
                // Polling has stopped, so the final charge is passed on here. It also sets the
                // target of the red tint, to which SetFailed then jumps: a charge of 0 gives a
                // tint of 100 in Play and Survival.
                Charge.SetCounter(run.Charge.Shown);
                if (run.Charge.IsLost) Charge.SetFailed();
                break;
            default:
                Charge.SetMode(run.Charge switch
                {
                    PlayCharge => GameModeView.Mode.Play,
                    SurvivalCharge => GameModeView.Mode.Survival,
                    PracticeCharge => GameModeView.Mode.Practice,
                    _ => GameModeView.Mode.Drill,
                });
                // Must follow SetMode, which turns listening off.
                if (run.Phase != RunPhase.Playing && run.Offer == RunOffer.Go) Charge.SetListenMode();
                break;
        }
    }

    private void ShowGain(int gain)
    {
        Click();
        // The charge overflows, and starts over at 0.
        Charge.SetCounter(200, instant: true);
        // At 60 frames per second, the value falls from 200 to 160, 128, 102 and 82, so the charge
        // looks full for three frames before it sinks.
        Charge.SetCounter(0);
        Bar.SetSpeed(_run!.Tempo.Percentage, gain);
    }

    private void Advise(RunAdvice advice)
    {
        var run = _run!;
        switch (advice)
        {
            case RunAdvice.PressGo or RunAdvice.PressGoNow:
                Bar.BounceGoButton(showHighlight: advice == RunAdvice.PressGoNow);
                break;
            case RunAdvice.ListenAgain:
                Bar.AdviseToListen();
                break;
            case RunAdvice.TryNotes:
                Bar.Advise(Localized.String("EAR_TIME_IS_UP", "Time's up. Here are the notes: try them out."));
                break;
            case RunAdvice.KeepTempo:
                Bar.Advise(Localized.String("KEEP_TEMPO_ADVICE", "Every wait lowers the wave. Keep up with the tempo to move on."));
                break;
            case RunAdvice.FillCharge:
                Say(Localized.String("CHARGE_ADVICE", "Right notes raise the wave, and misses lower it. When it reaches the top, you move on."));
                break;
            // The numbers come from the practice charge, so with another charge this advice shows
            // nothing.
            case RunAdvice.HitMore when run.Charge is PracticeCharge charge:
                Say(Localized.Format("PRACTICE_ADVICE", "{0} of {1} notes were right. Get {2} right to move on.", charge.TooFew!, Notes.sequenceNoteCount, charge.Needed));
                break;
            case RunAdvice.PlayInTime:
                Say(Localized.Format("PRACTICE_TIMING_ADVICE", "{0} of {1} notes were on time. In this mode, nearly all must be.", run.Score.Counts.great, Notes.sequenceNoteCount));
                break;
        }

        // Adds the hint about speed only where the player can change it.
        void Say(string words) => Bar.Advise(run.Setup.CanChooseSpeed ? words + " " + Localized.String("SPEED_ADVICE", "Too fast? Choose a lower speed.") : words);
    }

    /// <summary>Plays a click when the player has achieved something. While the metronome clicks, it is a hi-hat instead.</summary>
    private void Click() => _clicks.PlayOneShot((Notes.isMetronome ? Samples.ClosedHiHat : Samples.Metronome).Clip, ClickVolume);
}
