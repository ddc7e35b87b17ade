using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>Says below the title what to do while the program can't hear the instrument.</summary>
internal sealed class MicrophoneWarning : View
{
    private const float Below = Look.SpaceTop + Look.SizeControl + Look.SpaceTight;

    private readonly VoiceLine _words = new() { Background = new Surface(Look.GroundDeep) { Radius = Look.RadiusSmall }, Gap = Look.SpaceTight, Align = Align.Center };

    private (MicrophoneState Microphone, bool IsNeeded, bool IsLower, Instrument? Unheard) _state;

    public MicrophoneWarning()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _words.Insert(0, new IconView(Icon.Microphone, Look.SizeIconSmall) { Tone = Look.Gold });
        Children = [_words];
    }

    /// <summary>Moves down, because the words of a voice take its place.</summary>
    public Func<bool> IsLower { get; init; } = static () => false;

    /// <summary>The microphone has just been lost.</summary>
    public Action? Lost { get; init; }

    /// <summary>There is something to play. Otherwise, there is no warning.</summary>
    public Func<bool> IsNeeded { get; init; } = static () => true;

    /// <summary>The instrument that can't be heard, though the microphone works; null if there is none.</summary>
    public Func<Instrument?> Unheard { get; init; } = static () => null;

    protected override bool IsStill => true;

    protected override void OnStep()
    {
        var state = (AudioController.Microphone, IsNeeded: IsNeeded(), IsLower: IsLower(), Unheard: Unheard());
        if (state == _state) return;
        var isLost = state.Microphone == MicrophoneState.Missing && _state.Microphone != MicrophoneState.Missing;
        _state = state;
        var advice = state.Unheard is { } instrument ? HearingAdvice.ForUnheard(instrument) : HearingAdvice.ForMicrophone;
        _words.Text = state.IsNeeded ? $"{advice}" : "";
        _words.Y = state.IsLower ? Below + Look.SpaceGroup : Below;
        if (isLost) Lost?.Invoke();
    }
}
