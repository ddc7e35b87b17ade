using Quenta.Audio;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>Says what to do while the program can't hear the instrument.</summary>
internal sealed class MicrophoneWarning : View
{
    private const float Above = Look.SpaceTop + Look.SizeControl + Look.SpaceSection;
    private const float Below = Look.SpaceTop + Look.SizeControl - 2;

    private readonly Chip _words = new("", Icon.Microphone) { Anchor = Anchor.Top, Active = false, Background = Surface.Card with { Radius = Look.RadiusSmall } };

    private (MicrophoneState Microphone, bool IsNeeded, bool IsBelow) _state;

    public MicrophoneWarning()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Children = [_words];
    }

    /// <summary>Above the strings stands what the player is asked for.</summary>
    public Func<bool> IsBelow { get; init; } = static () => false;

    /// <summary>The program has just become deaf.</summary>
    public Action? Lost { get; init; }

    /// <summary>There is something to play. What is only looked at stays clear of the warning.</summary>
    public Func<bool> IsNeeded { get; init; } = static () => true;

    protected override void OnStep()
    {
        var state = (AudioController.Microphone, IsNeeded: IsNeeded(), IsBelow: IsBelow());
        if (state == _state) return;
        var isLost = state.Microphone == MicrophoneState.Missing && _state.Microphone != MicrophoneState.Missing;
        _state = state;
        var help = state.IsNeeded ? TunerAdvice.ForMicrophone : null;
        _words.Active = help is not null;
        if (help is not null) _words.Text = help.ToString()!;
        (_words.Anchor, _words.Y) = state.IsBelow ? (Anchor.Bottom, -Below) : (Anchor.Top, Above);
        if (isLost) Lost?.Invoke();
    }
}
