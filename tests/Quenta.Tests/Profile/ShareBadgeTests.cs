/*
 * Drives the share popup as a player would and checks what ends up on the clipboard, on disk and
 * in the share count. The constructor opens the popup for a 30 day streak and runs the stage for a
 * second, so each test starts with it showing. Tests then click by visible words and let time run,
 * because results and closing take effect while the stage runs. A share is checked both through
 * the Shared callback and through the stored count.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Profile;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Tests.Profile;

public sealed class ShareBadgeTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private readonly ShareBadgePopup _popup;
    /// <summary>
    /// Field initializers run in textual order, so the system is read after the installation and
    /// the headless stage have been created.
    /// </summary>
    private readonly PlainSystem _system = (PlainSystem)Device.System;
    private int _shared;

    public ShareBadgeTests()
    {
        var page = _headless.Stage.Scenes.Add(new View { Anchor = Anchor.Fill });
        _popup = page.Add(new ShareBadgePopup { Shared = () => _shared++ });
        _popup.Show(Badge.LongestDailyGoalStreak(30), page.Add(new BadgeView(96)));
        _headless.Run(1);
    }

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    [Fact]
    public void A_copied_badge_is_a_picture_with_text_and_counts_once_a_day()
    {
        _headless.Click("Copy");
        _headless.Run(.5);
        // The player doesn't have to wait until it closes by itself.
        _headless.Press(Key.Escape);
        // Closing early with Escape must neither undo the share nor count it a second time.
        _headless.Run(2);
        Assert.Equal((1080, 1440), (_system.CopiedPicture!.Width, _system.CopiedPicture.Height));
        Assert.Equal("My longest daily goal streak in Quenta guitar is 30 days!", _system.Clipboard);
        Assert.Equal((1, 1, false), (_shared, VadPlayerPrefs.GetSharedCount(), _popup.isShowing));
    }

    [Fact]
    public void A_saved_badge_is_a_PNG_file_in_the_chosen_place()
    {
        var folder = Directory.CreateTempSubdirectory();
        // This path is the answer to the save dialog, so it has to be set before the click.
        _system.PlaceToSave = Path.Combine(folder.FullName, "mine.png");
        _headless.Click("Save picture");
        Assert.True(_headless.RunUntil(() => _shared == 1));
        using var picture = SKBitmap.Decode(_system.PlaceToSave);
        // The corner must be transparent and the exact middle, 540 of 1080 and 720 of 1440,
        // opaque, so the file has to keep its alpha channel.
        Assert.Equal((1080, 1440, 0, 255), (picture.Width, picture.Height, picture.GetPixel(3, 3).Alpha, picture.GetPixel(540, 720).Alpha));
        folder.Delete(recursive: true);
    }

    [Fact]
    public void Closing_a_dialog_or_the_popup_does_not_count_as_sharing()
    {
        // No place has been set yet, which acts like a dialog closed without a choice: the popup
        // stays open.
        _headless.Click("Save picture");
        _headless.Run(1);
        Assert.True(_popup.isShowing);
        // The folder doesn't exist, so writing fails and the player must be told.
        _system.PlaceToSave = "/there/is/no/such/folder.png";
        _headless.Click("Save picture");
        Assert.True(_headless.RunUntil(() => _headless.Stage.FindWords("The picture could not be saved.") is not null));
        _headless.Run(1);
        _headless.Press(Key.Escape);
        _headless.Run(1);
        _headless.Press(Key.Escape);
        _headless.Run(1);
        Assert.Equal((0, 0, false), (_shared, VadPlayerPrefs.GetSharedCount(), _popup.isShowing));
        Assert.Equal(0, VadPlayerPrefs.GetSharedCount());
    }
}
