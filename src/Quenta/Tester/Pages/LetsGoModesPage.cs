/*
 * Shows the shuffled round as a grid and steps through it with a button or the Enter key.
 * LetsGoModes owns the order and the position; the page just reads them and rebuilds the grid
 * after every step. The position counts on through ten rounds, while the grid repeats the same
 * round and highlights the place within it.
 */
using System.Text.RegularExpressions;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>One round of everything that Let's Go could offer. The next item is highlighted.</summary>
internal sealed partial class LetsGoModesPage : Column
{
    private const int Columns = 7;
    private const float RowHeight = 56;

    private readonly LetsGoModes _modes = new(Device.Random);
    private readonly Label _place = new("", Look.TypeBody) { Grow = 1, Color = Look.TextSoft };
    private readonly Column _round = new() { Gap = Look.SpaceNear, Align = Align.Stretch };

    public LetsGoModesPage()
    {
        Anchor = Anchor.MiddleRow;
        Margin = new Edges(Look.SpaceEdge, Look.SizeBar, Look.SpaceEdge, 0);
        Gap = Look.SpaceGroup;
        Align = Align.Stretch;
        Children =
        [
            _round,
            new Row
            {
                Align = Align.Center, Children = [_place, new PushButton(Localized.String("NEXT", "Next")) { IconAfter = Icon.CaretRight, Shortcut = Key.Enter, Rest = 0, Clicked = GoOn }],
            },
        ];
        // The index starts at -1, so this first step moves it to 0 and fills the label and the
        // grid.
        GoOn();
    }

    private void GoOn()
    {
        // The returned mode isn't needed, as the highlight is found by index. Modes occur several
        // times in a round, so the mode alone wouldn't tell the place.
        _modes.Next();
        _place.Text = $"{_modes.Index + 1} of {LetsGoModes.Rounds * _modes.Round.Count}";
        // The items are numbered before they are cut into lines, so that a cell knows its place in
        // the whole round and not in its line.
        _round.Children = [.. _modes.Round.Index().Chunk(Columns).Select(line => new Row { Gap = Look.SpaceNear, Height = RowHeight, Align = Align.Stretch, Children = [.. line.Select(Cell)] })];
    }

    /// <summary>
    /// The remainder maps the running index to the round: with 49 items, index 50 highlights place
    /// 1. The label splits the mode's name into words, so MelodySuperSpeed becomes "Melody Super
    /// Speed" and Rhythm2 becomes "Rhythm 2".
    /// </summary>
    private View Cell((int Index, LetsGoMode Mode) place) => new()
    {
        Grow = 1, Width = 0, Background = place.Index == _modes.Index % _modes.Round.Count ? Surface.Bright(Look.Action, Look.RadiusControl) : Surface.Control,
        Children = [new Label(WordStart().Replace(place.Mode.ToString(), " $1"), Look.TypeLabel) { Anchor = Anchor.MiddleRow, Margin = new Edges(Look.SpaceTight, 0), TextAlign = Align.Center, MaxLines = 2, SmallestZoom = .8f }],
    };

    /// <summary>Finds the start of words and numbers.</summary>
    [GeneratedRegex("(?<=[a-z])([A-Z0-9])")]
    private static partial Regex WordStart();
}
