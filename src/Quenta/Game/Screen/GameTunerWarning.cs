using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>Appears when the instrument sounds out of tune. A click opens the tuner.</summary>
internal sealed class GameTunerWarning : QuietButton
{
    private const float Seconds = .25f;

    public GameTunerWarning() : base("", Icon.TuningFork)
    {
        Name = "Out of tune";
        Width = Look.SizeControl;
        SidePadding = 0;
        TextColor = Look.Gold;
        Active = false;
    }

    public void ShowAnimated() => Tween.FadeIn(this, Seconds, Ease.SmoothStep);

    public void HideAnimated() => Tween.FadeOut(this, Seconds, Ease.SmoothStep);
}
