using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>The languages that there are texts for, each in its own words.</summary>
public sealed class LanguageList : Column
{
    private const int Columns = 3;

    public LanguageList()
    {
        Gap = Look.SpaceTight;
        Align = Align.Stretch;
        foreach (var languages in Languages.All.Where(LocalizationManager.HasTexts).Chunk(Columns))
        {
            var row = Add(new Row { Gap = Look.SpaceTight });
            foreach (var language in languages) row.Add(Button(language));
            // The last row keeps its columns.
            for (var i = languages.Length; i < Columns; i++) row.Add(new View { Grow = 1 });
        }
    }

    public Action<PreferredLocalization>? Chosen { get; set; }

    private PushButton Button(PreferredLocalization language)
    {
        var isCurrent = language == LocalizationManager.Instance.preferredLocalization;
        var button = isCurrent ? new PushButton(Languages.Name(language)) { Tone = Look.SurfaceLit } : new QuietButton(Languages.Name(language));
        button.Grow = 1;
        button.Clicked = () => Chosen?.Invoke(language);
        return button;
    }
}
