using Quenta.Audio;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>Says what to do while the program can't hear the instrument.</summary>
internal sealed class MicrophoneWarning : View
{
    private readonly Chip _words = new("", Icon.Microphone) { Anchor = Anchor.Top, Active = false, Background = Surface.Card with { Radius = Look.RadiusSmall } };

    private (MicrophoneState Microphone, bool IsNeeded) _state;

    public MicrophoneWarning()
    {
        Anchor = Anchor.TopEdge;
        Y = Look.SpaceTop + Look.SizeControl + Look.SpaceSection;
        Children = [_words];
    }

    /// <summary>The program has just become deaf.</summary>
    public Action? Lost { get; init; }

    /// <summary>There is something to play. What is only looked at stays clear of the warning.</summary>
    public Func<bool> IsNeeded { get; init; } = static () => true;

    protected override void OnStep()
    {
        var state = (AudioController.Microphone, IsNeeded: IsNeeded());
        if (state == _state) return;
        var isLost = state.Microphone == MicrophoneState.Missing && _state.Microphone != MicrophoneState.Missing;
        _state = state;
        var help = state.IsNeeded ? TunerAdvice.ForMicrophone : null;
        _words.Active = help is not null;
        if (help is not null) _words.Text = help.ToString()!;
        if (isLost) Lost?.Invoke();
    }
}
