using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Tells the player, once, that results can't be saved.</summary>
public static class SavingTrouble
{
    // Another program may lock the file for a moment, so wait before warning the player.
    private const float Patience = 12;

    /// <summary>What the player can do about it.</summary>
    public static string Words =>
        Localized.String("SAVING_FAILED_TEXT", "The disk may be full or write-protected. Free up some space before you close Quenta, or what you play now will be lost.");

    public static IEnumerator Watch()
    {
        do
        {
            yield return Wait.Until(() => !Device.Settings.CanSave);
            yield return Wait.Seconds(Patience);
        }
        while (Device.Settings.CanSave);
        yield return Stage.Current.Lasting.Add(new MessagePopup()).ShowMessage(
            Localized.String("SAVING_FAILED_TITLE", "Quenta can't save"),
            Words,
            messageType: MessagePopup.MessageType.Negative);
    }
}
