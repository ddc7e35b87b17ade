using System.Collections;
using System.Globalization;
using Quenta.Platform;
using Quenta.Ui.Animation;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A tail with a number or a percentage beside it.</summary>
public sealed class UIProgressBar : Row
{
    private readonly Tail _tail = new() { Grow = 1, Tone = Look.Success };
    private readonly Label _text = new("", Look.TypeStrong) { Wrap = false };

    public UIProgressBar()
    {
        Gap = Look.SpaceNear;
        Align = Align.Center;
        Children = [_tail, _text];
    }

    public bool isAnimating { get; private set; }

    public string Text => _text.Text;

    public float Filled => _tail.Value;

    public SKColor textColor { set => _text.Color = value; }

    /// <summary>A value with its goal, which goes when it is reached. The bar fills with it, or as far as it is told.</summary>
    public void SetValueProgress(int progress, int max, float fillAmount = -1)
    {
        _text.Text = progress < max ? progress + Goal(max) : progress.ToString(CultureInfo.InvariantCulture);
        _tail.Value = fillAmount >= 0 ? fillAmount : Share(progress, max);
    }

    public void SetPercentageProgress(float progress)
    {
        var share = Math.Clamp(progress, 0, 1);
        _text.Text = VadStringFormatter.Percent(share * 100);
        _tail.Value = share;
    }

    /// <summary>Counts up with the bar. The number runs on when the bar is full.</summary>
    public IEnumerator AnimateValueProgress(int from, int to, int max, float animationTime)
    {
        float start = Share(from, max), end = Math.Min(to / (float)max, 1.1f);
        return Animate(animationTime, s =>
        {
            _text.Text = Rounded(from + (to - from) * s) + Goal(max);
            _tail.Value = Math.Min(start + (end - start) * s, 1);
        });
    }

    public IEnumerator AnimatePercentageProgress(float from, float to, float animationTime)
    {
        var start = Math.Clamp(from, 0, 1);
        return Animate(animationTime, s =>
        {
            _text.Text = VadStringFormatter.Percent(MathF.Round(100 * (from + (to - from) * s)));
            _tail.Value = Math.Min(start + (to - start) * s, 1);
        });
    }

    private IEnumerator Animate(float seconds, Action<float> show)
    {
        if (isAnimating) yield break;
        isAnimating = true;
        try
        {
            yield return ObjectAnimator.Animate(seconds, t => show(Ease.SmoothStep(Math.Min(t, 1))));
        }
        finally
        {
            isAnimating = false;
        }
    }

    private static float Share(int progress, int max) => Math.Clamp(progress / (float)max, 0, 1);

    private static string Goal(int max) => $"<color=#FFFFFFAA><size=70%> / {max}";

    private static string Rounded(float value) => MathF.Round(value).ToString(CultureInfo.InvariantCulture);
}
