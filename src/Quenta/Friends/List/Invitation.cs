/*
 * Asks the backend for an invitation, puts a link with its identifier on the clipboard and reports
 * success or failure in the given popup.
 */
using System.Collections;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>An invitation link for a friend. It is copied to the clipboard, so that the player can send it in any way.</summary>
public sealed class Invitation(MessagePopup message)
{
    public IEnumerator inviteFriend()
    {
        var request = new CreateInviteRequest();
        yield return request.createInvite();
        // One pattern covers no response, a response without an invite, and a null or empty
        // identifier. Past this block, invite is certain to be set, because the block ends the
        // coroutine.
        if (request.apiResponse?.invite is not { identifier.Length: > 0 } invite)
        {
            yield return message.ShowMessage(
                Localized.String("ERROR_TITLE", "That didn't work."), Localized.String("INVITE_FAILED", "Check your network connection and try again."),
                messageType: MessagePopup.MessageType.Negative);
            yield break;
        }
        // The link is copied before the popup appears, so it can already be pasted when the player
        // reads that it was copied.
        ShareInvite(invite.identifier);
        yield return message.ShowMessage(
            Localized.String("INVITE_COPIED", "Invitation copied"), Localized.String("INVITE_COPIED_HELP", "Paste the link into a message to your friend."));
    }

    public static void ShareInvite(string identifier)
    {
        Device.System.Clipboard = $"{BackendClient.DOMAIN_URL}/create-account?invite={identifier}";
        VadFirebase.LogEvent("invite_friend", "target", "clipboard");
    }
}
