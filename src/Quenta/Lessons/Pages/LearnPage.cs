using Quenta.Audio;
using Quenta.Content;
using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>What the player can do to go on from a page.</summary>
public enum NextButtonState
{
    Next,

    /// <summary>Leaves out the rest of a film.</summary>
    Skip,

    /// <summary>There is something to play, which can be heard again.</summary>
    Hear,
    Disabled,
}

/// <summary>
/// One page of a lesson. It lives as long as it is shown. The lesson calls the operations below in their order; a page
/// that was played well calls <see cref="Pass"/>.
/// </summary>
public abstract class LearnPage : View
{
    /// <summary>For <see cref="Pass"/>: on to the last page.</summary>
    public const int ToTheEnd = int.MaxValue;

    protected LearnPage(LearnSlide slide)
    {
        learnSlide = slide;
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    public LearnSlide learnSlide { get; }

    public bool isPaused { get; private set; }

    /// <summary>It was passed, and the lesson is about to go on.</summary>
    public bool isCompleted { get; private set; }

    /// <summary>The teacher speaks: nothing that is heard counts.</summary>
    public bool voiceIsPlaying { get; private set; }

    public NextButtonState Next
    {
        get;
        protected set
        {
            field = value;
            NextChanged?.Invoke();
        }
    } = NextButtonState.Next;

    /// <summary>False while it still loads what it shows.</summary>
    public virtual bool IsReady => true;

    /// <summary>Only the strongest note can be heard here.</summary>
    public virtual bool HearsSingleNotes => learnSlide.tunerDetectionAlgo;

    /// <summary>A sound tells the player that he has done it.</summary>
    public virtual bool IsCheered => true;

    /// <summary>Seconds between passing the page and leaving it.</summary>
    public virtual float Rest => .5f;

    /// <summary>Passed, and how many pages further the lesson goes on.</summary>
    internal Action<int>? Passed { get; set; }

    /// <summary>The teacher has something else to say, by the name of its recording.</summary>
    internal Action<string>? Said { get; set; }

    internal Action? NextChanged { get; set; }

    /// <summary>Something was played on an instrument of the page itself. It counts when the microphone's sounds would.</summary>
    internal Action<DetectionOutput>? Played { get; set; }

    public virtual void Pause() => isPaused = true;

    public virtual void Resume() => isPaused = false;

    /// <summary>Before it is seen.</summary>
    public virtual void WillAppear()
    {
    }

    /// <summary>It is there, and so is the player's attention, unless the teacher speaks.</summary>
    public virtual void DidAppear()
    {
    }

    public virtual void DidStartVoice() => voiceIsPlaying = true;

    /// <summary>Said all, or stopped by the player.</summary>
    public virtual void DidFinishVoice() => voiceIsPlaying = false;

    public virtual void WillDisappear()
    {
    }

    public virtual void DidDisappear()
    {
    }

    /// <summary>What was heard, while this page is open and the teacher silent.</summary>
    public virtual void HandleDetectionOutput(DetectionOutput detectionOutput)
    {
    }

    /// <summary>The player wants to hear again what he is to play.</summary>
    public virtual void Hear()
    {
    }

    protected void Speak(string voiceHref) => Said?.Invoke(voiceHref);

    /// <summary>The player has done what the page asks for. It counts once.</summary>
    protected void Pass(int pages = 1)
    {
        if (isCompleted) return;
        isCompleted = true;
        Passed?.Invoke(pages);
    }
}
