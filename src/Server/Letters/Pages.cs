/*
 * Builds the HTML for PageRoutes. Verify and Reset put a form from Form into the page, while Says
 * shows just a heading. They all end in Page, which encodes the title but inserts the content as
 * it is, so whoever builds content must pass each text through Plain first.
 */
using System.Text;
using System.Text.Encodings.Web;

namespace Quenta.Server.Letters;

/// <summary>The pages for browsers. Mail programs open links on their own, so a link alone changes nothing: its page has a button.</summary>
internal static class Pages
{
    public static IResult Verify(Words words, string email, string code) =>
        Page(words.VerifyTitle, $"<p>{Plain(email)}</p>{Form(code, words.VerifyButton)}");

    /// <summary>
    /// With letsIn false, both the text and the button change, so that nobody expects to be logged
    /// in. The length limits only guide the browser; the POST handler checks the password itself.
    /// </summary>
    public static IResult Reset(Words words, string code, bool letsIn) => Page(words.ResetTitle, $"<p>{Plain(letsIn ? words.ResetWarning : words.ResetSeveral)}</p>" + Form(
        code, letsIn ? words.ResetButton : words.SaveButton,
        $"<input type=password name=password minlength=8 maxlength=200 required autofocus autocomplete=new-password placeholder=\"{Plain(words.PasswordHint)}\">"));

    public static IResult Says(string text, int status = StatusCodes.Status200OK) => Page(text, "", status);

    /// <summary>
    /// Without an action, the form posts to the page's own address, so the hl in the query is kept.
    /// The field is inserted as HTML, not encoded.
    /// </summary>
    private static string Form(string code, string button, string field = "") =>
        $"<form method=post><input type=hidden name=code value=\"{Plain(code)}\">{field}<button>{Plain(button)}</button></form>";

    private static string Plain(string text) => HtmlEncoder.Default.Encode(text);

    /// <summary>
    /// With two dollar signs, the single braces of the CSS stay text and only double ones insert
    /// values. The no-referrer rule matters because the page's address contains the code.
    /// </summary>
    private static IResult Page(string title, string content, int status = StatusCodes.Status200OK) => Results.Content(
        $$"""
        <!doctype html><meta charset=utf-8><meta name=viewport content="width=device-width"><meta name=referrer content=no-referrer><title>Quenta</title>
        <style>
        body { background: #11143a; color: #fff; font: 18px/1.5 system-ui, sans-serif; max-width: 26em; margin: 20vh auto; padding: 0 1em }
        input, button { box-sizing: border-box; width: 100%; margin-top: 1em; padding: .8em; border: 0; border-radius: 12px; font: inherit }
        button { background: #2563d2; color: #fff; font-weight: bold; cursor: pointer }
        </style>
        <h1>{{Plain(title)}}</h1>{{content}}
        """, "text/html", Encoding.UTF8, status);
}
