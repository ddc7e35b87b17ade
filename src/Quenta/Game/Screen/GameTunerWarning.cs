using System.Collections;
using Quenta.Platform;
using Quenta.Ui;
using Quenta.Ui.Animation;

namespace Quenta.Game;

/// <summary>Comes up when the instrument sounds out of tune. A press leads to the tuner.</summary>
internal sealed class GameTunerWarning : QuietButton
{
    private const float Seconds = .25f;

    private FrameTask? _fading;

    public GameTunerWarning() : base("", Icon.TuningFork)
    {
        Name = "Out of tune";
        Width = Look.SizeControl;
        SidePadding = 0;
        TextColor = Look.Gold;
        Active = false;
    }

    public void ShowAnimated()
    {
        _fading?.Stop();
        Active = true;
        _fading = StartTask(this.FadeAlpha(0, 1, Seconds));
    }

    public void HideAnimated()
    {
        _fading?.Stop();
        if (Active) _fading = StartTask(FadeOut());
    }

    private IEnumerator FadeOut()
    {
        yield return this.FadeAlpha(1, 0, Seconds);
        Active = false;
    }
}
