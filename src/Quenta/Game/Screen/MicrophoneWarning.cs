using Quenta.Audio;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>Says what to do while the program can't hear the instrument.</summary>
internal sealed class MicrophoneWarning : View
{
    private readonly Chip _words = new("", Icon.Microphone) { Anchor = Anchor.Top, Active = false };

    private MicrophoneState _state;

    public MicrophoneWarning()
    {
        Anchor = Anchor.TopEdge;
        Y = Look.SpaceTop + Look.SizeControl + Look.SpaceRow;
        Children = [_words];
    }

    /// <summary>The program has just become deaf.</summary>
    public Action? Lost { get; init; }

    protected override void OnStep()
    {
        if (AudioController.Microphone == _state) return;
        _state = AudioController.Microphone;
        var help = TunerAdvice.ForMicrophone;
        _words.Active = help is not null;
        if (help is not null) _words.Text = help.ToString()!;
        if (_state == MicrophoneState.Missing) Lost?.Invoke();
    }
}
