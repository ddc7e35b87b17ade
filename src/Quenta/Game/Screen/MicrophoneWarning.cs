using Quenta.Audio;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>Says what to do while the program can't hear the instrument.</summary>
internal sealed class MicrophoneWarning : View
{
    private readonly Chip _words = new(TunerAdvice.NoMicrophone.ToString(), Icon.Microphone) { Anchor = Anchor.Top, Active = false };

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
        var isDeaf = AudioController.Microphone == MicrophoneState.Missing;
        if (_words.Active == isDeaf) return;
        _words.Active = isDeaf;
        if (isDeaf) Lost?.Invoke();
    }
}
