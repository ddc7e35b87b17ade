using Quenta.Backend;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>A player as a note head, with the first letter of the name and the color of the level.</summary>
public sealed class UserHead(float width) : Head("", width)
{
    public void Show(UserInfo user)
    {
        // A letter may consist of several characters.
        var letters = System.Globalization.StringInfo.GetTextElementEnumerator(user.userName.Trim());
        Text = letters.MoveNext() ? RichText.Escape(letters.GetTextElement().ToUpperInvariant()) : "?";
        Tone = Look.Level(Math.Max(1, user.userLevel.total));
        TextColor = Look.On(Tone);
    }
}
