/*
 * Shows single pages of the first start without walking through the ones before them. Page puts a
 * tutorial page into its own PageTurner over the night background, while the language choice is a
 * popup and opens through Popups.Opening instead.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Tutorial;
using Quenta.Ui;

namespace Quenta.Gallery.Pages;

/// <summary>The pages that a new player sees.</summary>
public static class FirstStart
{
    public static View Landing() => Page(new LandingPage());

    public static View WhichInstrument() => Page(new SelectInstrumentPage { Before = Nothing });

    public static View HowWell() => Page(new TutorialSkillController { Before = Nothing });

    public static View TakeYourGuitar() => Page(new LetsGoPage(Instrument.Guitar) { Before = Nothing });

    public static View SitDownAtYourPiano() => Page(new LetsGoPage(Instrument.Piano) { Before = Nothing });

    public static View OnTheScreen() => Page(new VirtualPage(Instrument.Guitar) { Before = Nothing });

    public static View Language() => new Popups.Opening { Anchor = Anchor.Fill, Opened = view => view.Add(new LanguagePopup()).Show() };

    /// <summary>
    /// Given to Before as a method, not as a page, so a landing page is built only if the way back
    /// is asked for.
    /// </summary>
    private static LandingPage Nothing() => new();

    private static View Page(TutorialPage page)
    {
        var pages = new PageTurner();
        pages.Show(page);
        // The night comes first among the children, so the pages are drawn over it.
        return new View { Anchor = Anchor.Fill, Children = [new Night(), pages] };
    }
}
