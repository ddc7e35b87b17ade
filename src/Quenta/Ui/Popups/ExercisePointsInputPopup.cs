/*
 * Takes a number of points and books it together with playing time. Submitting by button or from
 * the field stores the points at once, then a task closes the popup, clears it and reports the
 * number. Closing it instead stores and reports nothing.
 */
using System.Collections;
using System.Globalization;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Lets a developer add XP, with the matching playing time.</summary>
public sealed class ExercisePointsInputPopup : SmallPopup
{
    /// <summary>
    /// 10 points count as 300 seconds.
    /// </summary>
    private const int SecondsForPoint = 30;

    private readonly StringField _points = new("XP");
    private readonly PushButton _submit = new("Add");

    public ExercisePointsInputPopup()
    {
        Title = "Add XP";
        HasCross = true;
        _points.Changed = OnPointsInputFieldChanged;
        _points.Field.Submitted = OnSubmitButtonPressed;
        _submit.Clicked = OnSubmitButtonPressed;
        _submit.Margin = new Edges(0, Look.SpacePart, 0, 0);
        Controls = [_points, _submit];
    }

    /// <summary>Called with the added points, after the popup has closed.</summary>
    public Action<int>? onExercisePointsAdded { get; set; }

    public override void ShowAnimated()
    {
        Clear();
        base.ShowAnimated();
        _points.Field.Focus();
    }

    public override void OnCloseButtonPressed()
    {
        HideAnimated();
        Clear();
    }

    private void OnPointsInputFieldChanged(string text) => _submit.Usable = text.Length > 0;

    private void OnSubmitButtonPressed()
    {
        // Accepts digits with an optional leading sign, so "-5" passes on -5 and -150. Spaces,
        // separators or a number beyond the int range end here, and the popup stays open with its
        // text.
        if (!int.TryParse(_points.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var points)) return;
        VadPlayerPrefs.AddToTotalExercisePoints(points, points * SecondsForPoint);
        CoroutineSingleton.Instance.StartTask(Finish(points));
    }

    private IEnumerator Finish(int points)
    {
        yield return HideAnimatedCoroutine();
        Clear();
        onExercisePointsAdded?.Invoke(points);
    }

    private void Clear()
    {
        // An empty field can't be submitted by the button, so both are reset together.
        _points.Text = "";
        _submit.Usable = false;
    }
}
