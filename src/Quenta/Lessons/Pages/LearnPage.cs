using Quenta.Audio;
using Quenta.Content;
using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>The button that a page offers.</summary>
public enum NextButtonState
{
    Next,

    /// <summary>Skips the rest of a film.</summary>
    Skip,

    /// <summary>Plays the notes again that the player is to play.</summary>
    Hear,
    Disabled,
}

/// <summary>
/// A page of a lesson. It exists only while it is shown. The lesson calls the methods below in their order; the page calls
/// <see cref="Pass"/> when the player has completed it.
/// </summary>
public abstract class LearnPage : View
{
    /// <summary>For <see cref="Pass"/>: jumps to the last page.</summary>
    public const int ToTheEnd = int.MaxValue;

    /// <summary>For <see cref="Pass"/>: opens the same page again.</summary>
    public const int Again = 0;

    protected LearnPage(LearnSlide slide)
    {
        learnSlide = slide;
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    public LearnSlide learnSlide { get; }

    public bool isPaused { get; private set; }

    /// <summary>The player has completed the page, and the lesson is about to go on.</summary>
    public bool isCompleted { get; private set; }

    /// <summary>The teacher is speaking, so nothing that is heard counts.</summary>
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

    /// <summary>False while the page is still loading.</summary>
    public virtual bool IsReady => true;

    /// <summary>Detect only the strongest note on this page.</summary>
    public virtual bool HearsSingleNotes => learnSlide.tunerDetectionAlgo;

    /// <summary>
    /// Leave the program's own sound in the microphone's. Otherwise, a ringing string can be removed with the same note of the program,
    /// and sound like a new stroke when it comes back. Only for pages that ignore everything while the program plays.
    /// </summary>
    public virtual bool HearsItself => false;

    /// <summary>Play a sound when the page is completed.</summary>
    public virtual bool IsCheered => true;

    /// <summary>The player can't get on without playing something, and it is quiet.</summary>
    internal bool IsPlayersTurn => Next != NextButtonState.Next && !isPaused && !isCompleted && !voiceIsPlaying && IsListening;

    /// <summary>The player has played something right on this page.</summary>
    internal virtual bool HasHeardPlayer => false;

    /// <summary>The page has something to play, and isn't playing itself.</summary>
    protected virtual bool IsListening => false;

    /// <summary>Seconds between completing the page and leaving it.</summary>
    public virtual float Rest => .5f;

    /// <summary>Called when the page is completed, with the number of pages to move on.</summary>
    internal Action<int>? Passed { get; set; }

    /// <summary>Called when the teacher is to say something else, with the name of the recording.</summary>
    internal Action<string>? Said { get; set; }

    internal Action? NextChanged { get; set; }

    /// <summary>Reports notes from an instrument on the page. They count whenever those from the microphone would.</summary>
    internal Action<DetectionOutput>? Played { get; set; }

    public virtual void Pause() => isPaused = true;

    public virtual void Resume() => isPaused = false;

    /// <summary>Called before the page becomes visible.</summary>
    public virtual void WillAppear()
    {
    }

    /// <summary>Called when the page is visible. The teacher may start speaking now.</summary>
    public virtual void DidAppear()
    {
    }

    public virtual void DidStartVoice() => voiceIsPlaying = true;

    /// <summary>The teacher has finished, or the player has stopped the voice.</summary>
    public virtual void DidFinishVoice() => voiceIsPlaying = false;

    public virtual void WillDisappear()
    {
    }

    /// <summary>Receives detected notes while the page is open and the teacher silent.</summary>
    public virtual void HandleDetectionOutput(DetectionOutput detectionOutput)
    {
    }

    /// <summary>The player wants to hear again what to play.</summary>
    public virtual void Hear()
    {
    }

    protected void Speak(string voiceHref) => Said?.Invoke(voiceHref);

    /// <summary>Completes the page. Further calls have no effect.</summary>
    protected virtual void Pass(int pages = 1)
    {
        if (isCompleted) return;
        isCompleted = true;
        Passed?.Invoke(pages);
    }
}
