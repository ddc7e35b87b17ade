/*
 * Takes a rating in stars, logs it, and asks RateAppManager for the rate view only if all five are
 * picked. Select keeps the number, lights the stars and makes the send button usable; Submit and
 * OnCloseButtonPressed log the outcome and hide the popup.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Asks for one to five stars. Only five stars lead to the program's store page.</summary>
internal sealed class PreRateAppPopup : SmallPopup
{
    private const int All = 5;

    private readonly RateAppStar[] _stars;
    private readonly PushButton _submit;
    /// <summary>
    /// Zero until the first click on a star and from then on 1 to 5, which is how
    /// OnCloseButtonPressed tells a plain refusal from a rating that was picked but not sent.
    /// </summary>
    private int _selected;

    public PreRateAppPopup() : base(new SoundingSign(Icon.Star, Look.Gold))
    {
        Title = "How do you like Quenta?";
        _stars = [.. Enumerable.Range(1, All).Select(stars => new RateAppStar { Name = $"{stars} of {All}", Clicked = () => Select(stars) })];
        Controls =
        [
            new Row { Justify = Justify.Between, Margin = new Edges(0, 0, 0, Look.SpaceNear), Children = _stars },
            _submit = new PushButton("Send") { Usable = false, Clicked = Submit },
            new QuietButton(Localized.String("PERMISSIONS_POPUP_LATER", "Not now")) { Ground = Ground.Panel, Clicked = OnCloseButtonPressed },
        ];
    }

    public override void OnCloseButtonPressed()
    {
        if (isAnimating) return;
        if (_selected == 0) VadFirebase.LogEvent("pre_rate_app_not_now_selected");
        else VadFirebase.LogEvent("pre_rate_app_cancel_selected", "stars", _selected);
        HideAnimated();
    }

    private void Select(int stars)
    {
        _selected = stars;
        // Sets every star, so that a lower choice also puts some out: for 3, indices 0 to 2 are
        // selected, and 3 and 4 aren't.
        for (var i = 0; i < All; i++) _stars[i].selected = i < stars;
        _submit.Usable = true;
    }

    private void Submit()
    {
        if (isAnimating) return;
        VadFirebase.LogEvent("pre_rate_app_submit_selected", "stars", _selected);
        if (_selected == All)
        {
            VadFirebase.LogEvent("pre_rate_app_submit_5_stars");
            RateAppManager.ShowRateViewIfPossible();
        }
        HideAnimated();
    }
}
