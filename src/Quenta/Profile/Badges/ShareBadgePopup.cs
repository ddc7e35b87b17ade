/*
 * Shows one badge in a popup and runs the ways to share it. Show fills the views from the badge,
 * then the picture flies from the clicked view to its place above the panel; hiding sends it back.
 * Copy, Mail and Save run as tasks and end in Finish, which counts the sharing, logs it, closes
 * the popup and finally calls Shared. A cancelled or failed save doesn't reach Finish. The tasks
 * and the flight read the badge and the start view kept by Show, so Show has to come first.
 */
using System.Collections;
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Profile;

/// <summary>
/// A large badge, to copy, save or send. It counts as shared only when that is done, not when the player closes the popup or
/// cancels the file dialog.
/// </summary>
public sealed class ShareBadgePopup : VadPopup
{
    private const float BadgeWidth = 276;
    private const float PanelHeight = 584;
    private const int PictureWidth = 1080;
    private const float TimeToLight = .6f;
    private const float TimeToRead = .8f;

    private readonly Panel _panel = new() { Anchor = Anchor.Fill, Overflow = 0, Cached = true };
    /// <summary>
    /// Added to the popup itself and not to ContentView, so that it can fly on its own while the
    /// content has its own animation.
    /// </summary>
    private readonly BadgeView _picture = new(BadgeWidth) { Anchor = Anchor.BottomRight, Active = false };
    private readonly Label _earned = new("", Look.TypeHeading) { TextAlign = Align.Center, VerticalAlign = Align.Center, Balanced = true, MaxLines = 3, SmallestZoom = .7f };
    private readonly QuietButton _copy = new("", Icon.LinkSimple) { Grow = 1, SidePadding = Look.SpaceTight, Ground = Ground.Panel };
    private readonly PushButton _save = new("", Icon.DownloadSimple) { Grow = 1, SidePadding = Look.SpaceTight };
    private readonly QuietButton _mail = new("", Icon.EnvelopeSimple) { Grow = 1, SidePadding = Look.SpaceTight, Ground = Ground.Panel };
    private readonly PushButton _close = new(Localized.String("MESSAGE_POPUP_CLOSE", "OK")) { Grow = 1 };
    private readonly MessagePopup _message = new();

    /// <summary>
    /// Both are null until the first Show, and the methods that use them rely on it having run.
    /// </summary>
    private Badge? _badge;
    private View? _from;

    public ShareBadgePopup()
    {
        animationMode = VadPopupAnimationMode.RightToLeft;
        // Centres the badge over the panel, which has the same distance from the right edge.
        _picture.X = -Look.SpaceEdge - (Look.SizePopup - BadgeWidth) / 2;
        // Counts up from the bottom: the panel's foot, its height to reach its top, then the
        // padding and the picture's own height down again. The picture so covers the empty view
        // that the column reserves for it. Change these together with ContentView.
        _picture.Y = -Look.SpaceGroup - PanelHeight + Look.SpaceSection + _picture.Height;
        ContentView = new View
        {
            Anchor = Anchor.BottomRight, X = -Look.SpaceEdge, Y = -Look.SpaceGroup, Width = Look.SizePopup, Height = PanelHeight,
            Children =
            [
                _panel,
                new Column
                {
                    Anchor = Anchor.Fill, Padding = Look.SpaceSection, Align = Align.Stretch,
                    Children =
                    [
                        new View { Height = _picture.Height },
                        new View { Grow = 1, Children = [_earned] },
                        new Row { Gap = Look.SpaceNear, Children = [_copy, _save, _mail, _close] },
                    ],
                },
                new IconButton(Icon.X) { Anchor = Anchor.TopRight, X = -Look.SpaceSection, Y = Look.SpaceGroup, Ground = Ground.Panel, Clicked = OnCloseButtonPressed },
            ],
        };
        _earned.Anchor = Anchor.Fill;
        _close.Clicked = OnCloseButtonPressed;
        _copy.Clicked = () => StartTask(Copy());
        _save.Clicked = () => StartTask(Save());
        _mail.Clicked = () => StartTask(Mail());
        onHidden = () => _picture.Active = false;
        Add(_picture);
        Add(_message);
    }

    /// <summary>The player has shared a badge.</summary>
    public Action? Shared { get; set; }

    /// <summary>
    /// Empty for a badge without a page. Copy then takes the picture instead, and the button's text
    /// and icon follow the same test.
    /// </summary>
    private string Link => BadgeImageUrlsProvider.GetShareLinkForBadge(_badge!);

    /// <summary>Shows a badge, growing out of a view on the page.</summary>
    public void Show(Badge badge, View from)
    {
        // Ignored while the popup is open or moving, so the badge and the start view don't change
        // in the middle of a flight.
        if (isAnimating || isShowing) return;
        (_badge, _from) = (badge, from);
        (_picture.Kind, _picture.Number, _picture.Caption) = (badge.Kind, badge.Number, badge.Caption);
        _panel.Tone = BadgeArt.ColorOf(badge.Kind, badge.Number);
        _earned.Text = badge.Earned;
        // An earned badge has the three sharing buttons, an unearned one only OK. The cross in the
        // corner closes both.
        _copy.Active = _save.Active = _mail.Active = badge.IsEarned;
        _close.Active = !badge.IsEarned;
        // Finish overwrites a button's text with its confirmation, such as "Copied", so the texts
        // have to be set anew for each badge.
        _copy.Text = Link.Length > 0 ? Localized.String("SHARE_COPY_LINK", "Copy link") : Localized.String("SHARE_COPY", "Copy");
        _save.Text = Localized.String("SHARE_SAVE_PICTURE", "Save picture");
        _mail.Text = Localized.String("SHARE_MAIL", "Mail");
        _copy.Icon = Link.Length > 0 ? Icon.LinkSimple : Icon.Image;
        _picture.Active = true;
        // Dark at first, because the tween below waits for the flight to end before it raises the
        // light.
        _picture.Light = 0;
        ShowAnimated();
        Fly(home: false);
        // The marks on the ring light up clockwise.
        Tween.Run(TimeToLight, t => _picture.Light = t, Ease.Linear, _picture, nameof(_picture.Light)).After(Look.TimeScene);
    }

    public override void HideAnimated()
    {
        // The flight home starts only from the resting popup, so a second call during the
        // animation doesn't start it again.
        if (isShowing && !isAnimating) Fly(home: true);
        base.HideAnimated();
    }

    /// <summary>The badge as a separate picture with transparent corners.</summary>
    private static SKImage Paint(Badge badge)
    {
        using var surface = SKSurface.Create(new SKImageInfo(PictureWidth, PictureWidth * 4 / 3));
        BadgeArt.Paint(surface.Canvas, new SKSize(PictureWidth, PictureWidth * 4 / 3f), badge.Kind, badge.Number, badge.Caption);
        // The snapshot remains valid after the surface is disposed. It belongs to the caller.
        return surface.Snapshot();
    }

    private void Fly(bool home)
    {
        // The positions and sizes read below are only right after the layout has been brought up
        // to date.
        Stage!.Arrange();
        var place = new Vector2(_picture.Bounds.MidX, _picture.Bounds.MidY);
        // The way from the picture's resting centre to the centre of the start view, both in the
        // popup's coordinates.
        var away = FromStage(_from!.ToStage(new Vector2(_from.Size.Width, _from.Size.Height) / 2)) - place;
        var small = _from.Size.Height / _picture.Size.Height;
        Tween.Run(home ? hideDuration : Look.TimeScene, t =>
        {
            // 1 is at the start view and 0 at rest. If the start view is a quarter as high as the
            // picture, small is .25, and halfway the scale is 1 - .75 * .5 = .625.
            var far = home ? t : 1 - t;
            _picture.Offset = away * far;
            _picture.Scale = new Vector2(1 + (small - 1) * far);
        }, Ease.InOutCubic, _picture, nameof(Fly));
        if (home) return;
        // Puts the picture at the start view at once, without waiting for the tween's first step.
        // The way home needs no such step, as it begins at rest.
        _picture.Offset = away;
        _picture.Scale = new Vector2(small);
    }

    /// <summary>
    /// Has no yield of its own, so the clipboard is filled as soon as the method is called. Only
    /// Finish, whose enumerator it returns, runs as a task. Mail works the same way.
    /// </summary>
    private IEnumerator Copy()
    {
        if (Link.Length > 0) Device.System.Clipboard = Link;
        else Device.System.Copy(Paint(_badge!), _badge!.Said);
        return Finish("clipboard", _copy, Localized.String("SHARE_COPIED", "Copied"));
    }

    private IEnumerator Mail()
    {
        // The subject has to be a single line. Trim removes the line break that is left over when
        // there is no link.
        Device.System.WriteMail(Localized.String("APP_NAME_TUTORIAL", "Quenta").Replace('\n', ' '), $"{_badge!.Said}\n{Link}".Trim());
        return Finish("mail", _mail, _mail.Text);
    }

    private IEnumerator Save()
    {
        // Prevents a second save while the file dialog is open or the picture is being written.
        _save.Usable = false;
        var saving = SavePicture(_badge!);
        yield return saving;
        _save.Usable = true;
        // Null means cancelled: the popup stays open, and nothing is counted or reported.
        if (saving.Result is null) yield break;
        if (saving.Result == true) yield return Finish("file", _save, Localized.String("SHARE_SAVED", "Saved"));
        else
            yield return _message.ShowMessage(Localized.String("SHARE_NOT_SAVED", "The picture could not be saved."),
                Localized.String("SHARE_NOT_SAVED_HELP", "Try another folder, or copy the picture."), messageType: MessagePopup.MessageType.Negative);
    }

    /// <summary>Null if the player cancels.</summary>
    private static async Task<bool?> SavePicture(Badge badge)
    {
        try
        {
            using var picture = Paint(badge);
            // The website's name ends in .jpg, but a PNG is written, so "en_streak_007.jpg" is
            // suggested as "en_streak_007.png".
            if (await Device.System.AskWhereToSave(Path.ChangeExtension(BadgeImageUrlsProvider.FileNameOf(badge), ".png")) is not { Length: > 0 } path) return null;
            // Encoding a picture of 1080 by 1440 takes a while, so it leaves the calling thread.
            // The picture is disposed only at the end of the block, after the encoding.
            using var png = await Task.Run(() => picture.Encode(SKEncodedImageFormat.Png, 100));
            await File.WriteAllBytesAsync(path, png.ToArray());
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            ErrorLog.Write("A badge's picture can't be saved", error);
            return false;
        }
    }

    private IEnumerator Finish(string target, PushButton button, string done)
    {
        // Counted before the waiting, so it holds even if the player closes the popup while the
        // confirmation is shown.
        VadPlayerPrefs.SetHasSharedBadge();
        VadFirebase.LogEvent("share_badge",
            new VadParameter("target", target), new VadParameter("share_identifier", _badge!.Identifier), new VadParameter("share_value", _badge.Value), new VadParameter("is_valid", "True"));
        button.Text = done;
        yield return Wait.Seconds(TimeToRead);
        // The player may have closed it already.
        if (isShowing && !isAnimating) HideAnimated();
        // Shared is called only once the popup has gone, whether this method or the player closed
        // it.
        yield return Wait.Until(() => !isShowing);
        Shared?.Invoke();
    }

    /// <summary>The badge is the light source.</summary>
    private sealed class Panel : View
    {
        private const float LightFrom = 212, LightRadius = 400;
        private static readonly Surface Ground = new(Look.GroundHillNear, Look.SurfacePanelFoot) { Radius = Look.RadiusPopup, Edge = Look.Edge };

        public SKColor Tone { get; set => SetPainted(ref field, value); }

        protected override void Draw(SKCanvas canvas)
        {
            Ground.Paint(canvas, Size);
            // The light fades from the badge's tone through a warm colour, reached at .6 * 400 =
            // 240 from the centre, to nothing at 400.
            using var light = SKShader.CreateRadialGradient(new SKPoint(Size.Width / 2, LightFrom), LightRadius,
                [Tone.WithAlpha(102), Look.Heat[1].WithAlpha(66), Look.Heat[1].WithAlpha(0)], [0, .6f, 1], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, IsDither = true, Shader = light };
            canvas.DrawRoundRect(SKRect.Create(Size), Look.RadiusPopup, Look.RadiusPopup, paint);
            // Must match the picture's resting place: centred, one padding below the top. This
            // glowing shape stays on the panel while the picture flies.
            var badge = SKRect.Create((Size.Width - BadgeWidth) / 2, Look.SpaceSection, BadgeWidth, BadgeWidth * 4 / 3);
            new Surface(Look.GroundDeep) { Radius = BadgeWidth * .387f, Glow = Look.GlowWide(Tone) }.Paint(canvas, badge, 1);
        }
    }
}
