/*
 * Shows a ring that fills between two checks for the opened email, with a ball running at its tip.
 * OnStep derives the fill from the seconds that the shared AccountRequests object still has to
 * wait, and adds the fraction of the current second itself. Cheer takes over the ring for a moment
 * after a success, and _isOpened keeps OnStep from overwriting it.
 */
using System.Collections;
using System.Numerics;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Account;

/// <summary>Waits until the player has opened an email. The ring fills up until the program checks again.</summary>
internal sealed class VerifyPage : View
{
    private const float RingSize = 220;
    private const float Thickness = 8;

    private readonly AccountRequests _requests;
    private readonly Label _email = new("", Look.TypeStrong) { Color = Look.TextSoft };
    private readonly Ring _ring = new(RingSize, Thickness) { Anchor = Anchor.Middle, Tone = Look.String };
    private readonly Ball _ball = new() { Anchor = Anchor.Middle };
    private readonly IconView _sign = new(Icon.EnvelopeSimple, 72) { Anchor = Anchor.Middle, Tone = Look.GroundDeep };
    private bool _isOpened;
    private int _secondsLeft;
    /// <summary>
    /// Seconds since the count last changed, from 0 to 1.
    /// </summary>
    private float _since;

    public VerifyPage(AccountRequests requests)
    {
        _requests = requests;
        Anchor = Anchor.Middle;
        Children =
        [
            new View
            {
                Anchor = Anchor.Middle, Width = RingSize, Height = RingSize, Y = -98,
                Children = [_ring, _sign, _ball],
            },
            new Column
            {
                Anchor = Anchor.Middle, Pivot = new Vector2(.5f, 0), Y = 60, Width = 620, Gap = Look.SpaceNear, Align = Align.Center,
                Children =
                [
                    new Label(Localized.String("VERIFY_EMAIL_CHECK_INBOX", "A verification email has been sent. Check your inbox."), Look.TypeTitle) { TextAlign = Align.Center },
                    _email,
                ],
            },
        ];
    }

    public string Email { set => _email.Text = RichText.Escape(value); }

    /// <summary>Ring and icon turn green for a moment, because the player has opened the email.</summary>
    public IEnumerator Cheer(LoginResult? result)
    {
        // A missing result counts as no success, because null differs from None.
        if (!IsActive || result?.errorType != RequestErrorType.None) yield break;
        _isOpened = true;
        _ring.Value = 1;
        _ring.Tone = _sign.Tone = Look.Success;
        yield return Wait.Seconds(Look.TimeQuick);
        _isOpened = false;
        (_ring.Tone, _sign.Tone) = (Look.String, Look.GroundDeep);
    }

    protected override void OnStep()
    {
        if (_isOpened) return;
        // The requests count whole seconds; this adds the fractions.
        if (_requests.statusWaitForSeconds != _secondsLeft) (_secondsLeft, _since) = (_requests.statusWaitForSeconds, 0);
        // Stops at 1, so if the next count comes late, the ring waits instead of running ahead and
        // jumping back.
        _since = Math.Min(1, _since + FrameTime.Delta);
        // With 10 seconds between checks, 9 left fills the ring from 0 to 0.1, and 0 left from 0.9
        // to 1.
        _ring.Value = Math.Clamp((AccountRequests.SecondsBetweenLooks - 1 - _secondsLeft + _since) / AccountRequests.SecondsBetweenLooks, 0, 1);
        var (sin, cos) = MathF.SinCos(_ring.Value * MathF.Tau);
        // Starts at the top and runs clockwise: 0 gives (0, -1), a quarter gives (1, 0). The
        // radius is (220 - 8) / 2 = 106, the middle of the ring's stroke.
        _ball.Offset = new Vector2(sin, -cos) * (RingSize - Thickness) / 2;
    }
}
