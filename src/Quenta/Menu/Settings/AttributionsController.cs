/*
 * Shows a scrolling page with an introduction and the text of each file in the licence folder. The
 * first Show reads it all into one flat list of short lines, which later calls reuse. The virtual
 * list then asks this class for the count, the height and the view of a line by its index, so long
 * texts need no layout as a whole.
 */
using System.Text;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Other people's work that ships with the program, and its licenses.</summary>
public sealed class AttributionsController : View, IVirtualListDelegate
{
    private const string Folder = "licences";
    private const int LettersALine = 150;
    private const float LineHeight = 20;
    private const float HeadingHeight = 56;

    private readonly TopRow _top = new(Localized.String("ATTRIBUTIONS_TITLE", "Attributions, Licences & Legal Disclaimer"));
    private readonly VirtualList _list;
    /// <summary>
    /// One entry for each cell of the list, in the order shown. It is empty until the first Show.
    /// </summary>
    private readonly List<(string Text, bool IsHeading)> _lines = [];

    public AttributionsController()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Active = false;
        Children =
        [
            new Night(),
            _list = new VirtualList { Anchor = Anchor.Fill, Margin = new Edges(0, Look.SizeBar, 0, 0), Padding = new Edges(Look.SpaceEdge, Look.SpaceGroup), Delegate = this },
            _top,
        ];
    }

    public Action? Back { get => _top.Back; init => _top.Back = value; }

    public void Show()
    {
        if (_lines.Count == 0) Read();
        Active = true;
        _list.Reload();
    }

    int IVirtualListDelegate.GetNumberOfCells(VirtualList list) => _lines.Count;

    /// <summary>
    /// The height comes from the kind of line alone, without measuring, so a text line has to be
    /// short enough for a single row. AddText sees to that with LettersALine.
    /// </summary>
    float IVirtualListDelegate.GetCellViewSize(VirtualList list, int dataIndex) => _lines[dataIndex].IsHeading ? HeadingHeight : LineHeight;

    View IVirtualListDelegate.GetCellView(VirtualList list, int dataIndex)
    {
        var (text, isHeading) = _lines[dataIndex];
        var line = list.Take<Label>();
        line.Text = RichText.Escape(text);
        // Style and colour are set for both kinds of line, so nothing depends on what the label
        // showed before.
        line.Style = isHeading ? Look.TypeHeading : Look.TypeCaption;
        line.Color = isHeading ? Look.TextMain : Look.TextSoft;
        line.VerticalAlign = Align.Center;
        return line;
    }

    private void Read()
    {
        AddText(Localized.String("ATTRIBUTIONS_TEXT",
            "Quenta is built on the work of many people, who share it under the licences below. Like their work, this program comes without any warranty."));
        foreach (var file in Device.Assets.List(Folder))
        {
            // The heading is the file's name without its extension, so renaming a file changes
            // what players read.
            _lines.Add((Path.GetFileNameWithoutExtension(file), true));
            AddText(Encoding.UTF8.GetString(Device.Assets.ReadBytes($"{Folder}/{file}")));
        }
    }

    // Split the text into lines here, so that only the visible ones need a layout.
    private void AddText(string text)
    {
        foreach (var paragraph in text.ReplaceLineEndings("\n").Trim().Split('\n'))
        {
            // Only the end is trimmed, which keeps the indentation. An empty paragraph still adds
            // one empty line, as the space between paragraphs.
            var rest = paragraph.TrimEnd();
            // The search runs backwards from index 150, so a piece has at most 150 letters. With
            // spaces at 140 and 155, the line ends before 140 and the rest starts at 141, without
            // the space. If no space is found after the first letter, the rest stays whole, as
            // cutting at 0 would only add an empty line.
            while (rest.Length > LettersALine && rest.LastIndexOf(' ', LettersALine) is > 0 and var end)
            {
                _lines.Add((rest[..end], false));
                rest = rest[(end + 1)..];
            }
            _lines.Add((rest, false));
        }
    }
}
