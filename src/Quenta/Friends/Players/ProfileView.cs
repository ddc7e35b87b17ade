/*
 * Shows one player's name, level, counts and skills, and lets the logged-in player follow or block
 * them; on one's own page, buttons to add and invite friends take that place. The constructor
 * builds the controls once, and Refresh then updates the counts and buttons from BE. Both
 * relationship buttons lead to SetRelationship, which uses _isSendingRequest to hold back further
 * presses and runs the request outside the page. Once the server has accepted, SendRelationship
 * changes the local lists and calls PlayerData.Changed.
 */
using System.Collections;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Friends;

/// <summary>A player's page: a night sky of their own, their levels, and a button to follow them.</summary>
public sealed class ProfileView : PlayerPage, IShowsPlayerData
{
    /// <summary>
    /// Both the height of the sky and the top margin of the skills, so that one begins where the
    /// other ends.
    /// </summary>
    private const float Horizon = 400;
    private const string Waiting = "...";

    private readonly Count _followers = new(Localized.String("FOLLOWERS_COUNT", "Followers"));
    private readonly Count _following = new(Localized.String("FOLLOWING_COUNT", "Following"));
    private readonly FollowButton _follow = new();
    private readonly IconButton _more = new(Icon.DotsThree) { Name = "More", Ground = Ground.Art };

    /// <summary>Less common actions, so that nobody blocks a friend by accident.</summary>
    private readonly SmallPopup _options = new() { HasCross = true };
    private readonly QuietButton _block = new("", Icon.Prohibit) { Ground = Ground.Panel, TextColor = Look.Danger };
    private readonly SkillNeck _skills;
    private readonly MessagePopup _message = new();
    /// <summary>
    /// Refresh replaces this with the latest data. The name, level, sky and skills keep showing the
    /// user given to the constructor.
    /// </summary>
    private UserInfo _user;
    /// <summary>
    /// Set from the press until the answer. Meanwhile SetRelationship ignores further presses, and
    /// Refresh leaves the page as it is.
    /// </summary>
    private bool _isSendingRequest;

    public ProfileView(UserInfo user)
    {
        // Must come before Children is built, because Ways reads _user to choose the buttons.
        _user = user;
        var head = new UserHead(Look.SizeHeadLarge);
        head.Show(user);
        _follow.Clicked = OnFollowButtonPressed;
        _more.Clicked = _options.ShowAnimated;
        _options.Title = RichText.Escape(user.userName);
        _options.Controls = [_block];
        _block.Clicked = OnBlockedPressed;
        _followers.Clicked = () => ListWanted?.Invoke(false);
        _following.Clicked = () => ListWanted?.Invoke(true);
        Children =
        [
            new Night(),
            new Sky(user),
            new Row
            {
                Anchor = Anchor.TopEdge, Margin = new Edges(Look.SpaceEdge, Look.SpaceTop, Look.SpaceEdge, 0), Justify = Justify.Between,
                Children = [new IconButton(Icon.CaretLeft) { Name = "Back", Ground = Ground.Art, Shortcut = Key.Escape, Clicked = () => Back?.Invoke() }, _more],
            },
            new Row
            {
                Anchor = Anchor.TopEdge, Margin = new Edges(Look.SpaceEdge, 264, Look.SpaceEdge, 0), Gap = Look.SpacePart, Align = Align.Center,
                Children =
                [
                    head,
                    new Column
                    {
                        Grow = 1,
                        Children =
                        [
                            new Label(RichText.Escape(user.userName), Look.TypeTitle) { MaxLines = 1, SmallestZoom = .6f },
                            new Label(Localized.Format("PROFILE_LEVEL", "Level {0}", user.userLevel.total > 0 ? $"{user.userLevel.total}" : "-"), Look.TypeBody) { Color = Look.TextSoft },
                        ],
                    },
                    _followers, _following, .. Ways(),
                ],
            },
            _skills = new SkillNeck(user.userLevel) { Anchor = Anchor.Fill, Margin = new Edges(0, Horizon, 0, 0) },
            _options,
            _message,
        ];
        // The counts and the block button have no text until this call.
        Refresh();
    }

    /// <summary>Opens the list of players that this player follows (true), or of followers (false).</summary>
    public Action<bool>? ListWanted { get; init; }

    public Action? AddFriend { get; init; }

    public Action? InviteFriend { get; init; }

    /// <summary>
    /// Looks in the logged-in player's own list, not in the followers of the player on this page.
    /// </summary>
    private bool IsFollowing => BE.GetMe().following.Contains(_user.id);

    private bool IsBlocked => BE.GetMe().blocked.Contains(_user.id);

    public override void DidShow()
    {
        // Refresh does nothing while the flag is set, so it has to be cleared first.
        _isSendingRequest = false;
        Refresh();
        // The notes slide in again each time the page returns to the top, not only when it opens.
        _skills.Arrive();
    }

    private View[] Ways() => !_user.isMe
        ? [_follow]
        :
        [
            new PushButton(Localized.String("ADD_FRIEND", "Add friend"), Icon.UserPlus) { Clicked = () => AddFriend?.Invoke() },
            new QuietButton(Localized.String("INVITE_FRIEND", "Invite friend"), Icon.PaperPlaneTilt) { Clicked = () => InviteFriend?.Invoke() },
        ];

    public void Refresh()
    {
        // An update now would replace the waiting dots on the follow button while the answer is
        // still due.
        if (_isSendingRequest) return;
        _user = BE.Latest(_user);
        // The total adds followers that aren't in the list: 20 in the list and 5 more show as 25.
        _followers.Number = _user.followers.Count + _user.moreFollowers;
        _following.Number = _user.following.Count;
        _more.Active = !_user.isMe;
        _block.Text = IsBlocked ? Localized.String("UNBLOCK", "Unblock") : Localized.String("BLOCK", "Block");
        _follow.Show(IsBlocked, IsFollowing);
    }

    /// <summary>
    /// A blocked player is only unblocked by this button, so following them takes a second press.
    /// The same state, Neither, also ends following.
    /// </summary>
    private void OnFollowButtonPressed() => SetRelationship(IsBlocked || IsFollowing ? APIRelationship.Neither : APIRelationship.Following);

    private void OnBlockedPressed()
    {
        _options.HideAnimated();
        SetRelationship(IsBlocked ? APIRelationship.Neither : APIRelationship.Blocked);
    }

    private void SetRelationship(string state)
    {
        // The follow button and the block button share this guard, so their requests can't overlap
        // while the flag is set.
        if (_isSendingRequest) return;
        _isSendingRequest = true;
        _follow.Text = Waiting;
        // The answer counts even if the player has left this page.
        CoroutineSingleton.Instance.StartTask(SendRelationship(GameInfo.loginInfo?.accountId ?? "", state));
    }

    /// <summary>
    /// The account id is taken at the time of the press, so that it can be compared with the
    /// account that is logged in when the answer arrives.
    /// </summary>
    private IEnumerator SendRelationship(string me, string state)
    {
        var request = new SetRelationshipRequest();
        yield return request.setRelationshipState(_user.id, state);
        // Must be cleared before Refresh, which would otherwise return early and leave the dots in
        // place. At this point the local lists still hold the old relationship; they change
        // further down.
        _isSendingRequest = false;
        // After an error, the player can try again.
        if (!IsDestroyed) Refresh();
        // The popup belongs to this page, so it can only be shown while the page exists.
        if (request.FollowsTooMany && !IsDestroyed)
        {
            yield return _message.ShowMessage(
                Localized.String("ERROR_TITLE", "That didn't work."),
                Localized.String("TOO_MANY_FRIENDS", "You already follow as many players as possible. Unfollow one of them first."),
                messageType: MessagePopup.MessageType.Negative);
        }
        // After an error, the local data stays as it was. The same goes for a logout or a change
        // of account, since the BE calls below would then apply to a different player than the one
        // who pressed.
        if (request.requestError || GameInfo.loginInfo?.accountId != me) yield break;
        // Removing the id first means that following can't add a second entry; for Neither and
        // Blocked it simply stays out.
        _user.followers.Remove(me);
        if (state == APIRelationship.Following) _user.followers.Add(me);
        // The two pairs keep following and blocking exclusive: Following runs Follow and UnBlock,
        // Blocked runs UnFollow and Block, and Neither runs UnFollow and UnBlock.
        if (state == APIRelationship.Following) BE.Follow(_user.id);
        else BE.UnFollow(_user.id);
        if (state == APIRelationship.Blocked) BE.Block(_user.id);
        else BE.UnBlock(_user.id);
        // Comes last, so that whoever reacts to it reads lists that are already complete.
        PlayerData.Changed();
    }

    /// <summary>Painted from the player's name, so it always looks the same.</summary>
    private sealed class Sky : View
    {
        private readonly UserInfo _user;

        public Sky(UserInfo user)
        {
            _user = user;
            Anchor = Anchor.TopEdge;
            Height = Horizon;
            // The painting depends only on the user's name and level and on the size, so it
            // needn't be painted anew for each frame.
            Cached = true;
            Overflow = 0;
        }

        protected override void Draw(SKCanvas canvas)
        {
            // The art gets a layer of its own, because DstIn below scales the alpha of everything
            // already in the layer. Without it, the night behind would fade too.
            canvas.SaveLayer();
            // A total level of 0 gets the color of level 1, as in UserHead.
            SongArt.Paint(canvas, Size, _user.userName, Look.Level(Math.Max(1, _user.userLevel.total)));
            // Fully opaque down to 40 percent of the height, then fading to nothing at the lower
            // edge: with a height of 400, from 160 to 400.
            using var fade = SKShader.CreateLinearGradient(new SKPoint(0, Size.Height * .4f), new SKPoint(0, Size.Height), [SKColors.Black, SKColors.Transparent], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = fade, BlendMode = SKBlendMode.DstIn };
            canvas.DrawRect(SKRect.Create(Size), paint);
            canvas.Restore();
        }
    }

    /// <summary>A number that opens a list.</summary>
    private sealed class Count : Button
    {
        private readonly Label _number = new("", Look.TypeHeading);

        public Count(string name)
        {
            FocusRadius = Look.RadiusControl;
            // The fixed width keeps the neighbors in place when the number gets longer.
            Add(new Column { Width = 112, Align = Align.Center, Children = [_number, new Label(name, Look.TypeLabel) { Color = Look.TextSoft, MaxLines = 1, SmallestZoom = .7f }] });
        }

        public int Number { set => _number.Text = Localized.Grouped(value); }
    }

    /// <summary>Glows until it is pressed.</summary>
    private sealed class FollowButton : PushButton
    {
        public void Show(bool isBlocked, bool isFollowing)
        {
            // Being blocked takes precedence over following in the tone and in the text.
            Tone = isBlocked ? Look.Danger : Look.Action;
            if (isFollowing) Plate = Surface.Control;
            Icon = isBlocked || isFollowing ? null : Icon.UserPlus;
            Text = isBlocked ? Localized.String("UNBLOCK", "Unblock") : isFollowing ? Localized.String("FOLLOWING", "Following") : Localized.String("FOLLOW", "Follow");
        }

        /// <summary>
        /// Keeps the base plate and replaces only its glow.
        /// </summary>
        protected override Surface PlateOf(SKColor tone) => base.PlateOf(tone) with { Glow = Look.GlowWide(tone) };
    }
}
