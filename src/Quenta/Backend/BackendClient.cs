using System.Text;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Backend;

/// <summary>
/// Requests to the server with the players' accounts. If no server is set, nobody is logged in, and nothing waits for an answer.
/// </summary>
public static partial class BackendClient
{
    private const string Platform = "android";
    private const double LongestWait = 100;

    private static readonly string Site = Origin("QUENTA_DOMAIN_URL");

    private static string _fullAccount = "";

    /// <summary>Sent with every request; empty while nobody is logged in.</summary>
    public static string accessToken => GameInfo.loginInfo?.accessToken ?? "";

    /// <summary>The server no longer accepts this login.</summary>
    public static bool accessTokenRevoked { get; private set; }

    /// <summary>A part of the current synchronization has failed, so the next one starts from the beginning.</summary>
    public static bool requestError { get; private set; }

    /// <summary>The account had no room for some of what was last sent.</summary>
    public static bool isAccountFull => _fullAccount.Length > 0 && _fullAccount == accessToken;

    /// <summary>Without a slash at the end; empty if there is no server.</summary>
    public static string API_URL { get; internal set; } = Origin("QUENTA_API_URL");

    public static string API_KEY { get; internal set; } = PathsInfo.Setting("QUENTA_API_KEY");

    /// <summary>The website that invitations link to; by default, the server's address.</summary>
    public static string DOMAIN_URL => Site.Length > 0 ? Site : API_URL;

    public static bool IsAvailable => API_URL.Length > 0;

    /// <summary>The query of every request for a player's own data begins like this. The token itself is in the header.</summary>
    internal static string PlayerQuery => "access_token=&" + Query;

    internal static string Query => $"api_key={Escape(API_KEY)}&source=app";

    /// <summary>Describes the variant of the program.</summary>
    internal static string VariantQuery => $"platform={Platform}&ab_group={VadPlayerPrefs.GetUserAbGroupRandomNumber(true)}";

    /// <summary>The same, in the order used for a new account.</summary>
    internal static string VariantQueryAfterLanguage => $"ab_group={VadPlayerPrefs.GetUserAbGroupRandomNumber(true)}&platform={Platform}";

    internal static string VersionQuery => $"app_version={Escape(DeviceInfo.appVersion)}";

    public static WebRequest UWRJsonPost(string address, string json) => new(address, "POST")
    {
        Headers = { ["Content-Type"] = "application/json" },
        Body = Encoding.UTF8.GetBytes(json),
    };

    internal static string Escape(string value) => Uri.EscapeDataString(value);

    /// <summary>Sends a request, as a POST if it has a body. Everything, including parsing the answer, runs off the main thread.</summary>
    internal static Task<Answer<T>> Send<T>(string path, string authorization = "", Func<string>? json = null, double longestWait = LongestWait)
        where T : class
    {
        var (web, address) = (Device.Web, API_URL + path);
        if (!IsAvailable) return Task.FromResult(default(Answer<T>));
        return Task.Run(async () =>
        {
            var request = json is null ? new WebRequest(address) : UWRJsonPost(address, json());
            if (authorization.Length > 0) request.Headers["Authorization"] = authorization;
            var answer = await web.Send(request with { Timeout = TimeSpan.FromSeconds(longestWait) }).ConfigureAwait(false);
            var content = answer.Status == 200 ? WireJson.Read<T>(answer.Text) : null;
            // Never log the whole address: it contains keys and names. Requests that only send data get an empty answer.
            if (content is null && answer is not { Status: 200, Body.Length: 0 }) ErrorLog.Note($"The server didn't do {path.Split('?')[0]}: status {answer.Status}, {answer.Body.Length} bytes");
            return new Answer<T>(answer.Status, content);
        });
    }

    // A token must never be sent unencrypted, except to a server on this machine.
    private static string Origin(string setting)
    {
        var text = PathsInfo.Setting(setting);
        if (text.Length == 0) return "";
        if (Uri.TryCreate(text, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttps || (uri.Scheme == Uri.UriSchemeHttp && uri.IsLoopback)))
            return text.TrimEnd('/');
        ErrorLog.Write($"{setting} has to be an https address, so it is not used");
        return "";
    }
}

/// <summary>The server's answer. Status 0 means that there was none; null content means that the program can't read it.</summary>
internal readonly record struct Answer<T>(int Status, T? Content) where T : class;
