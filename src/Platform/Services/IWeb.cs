namespace Quenta.Platform;

public sealed record WebRequest(string Address, string Method = "GET")
{
    public Dictionary<string, string> Headers { get; init; } = [];

    public byte[]? Body { get; init; }

    public TimeSpan Timeout { get; init; } = TimeSpan.FromSeconds(30);
}

/// <summary>An answer from the web; status 0 means that there was none.</summary>
public sealed record WebResponse(int Status, byte[] Body)
{
    public static readonly WebResponse None = new(0, []);

    public bool Succeeded => Status is >= 200 and < 300;

    public string Text => global::System.Text.Encoding.UTF8.GetString(Body);
}

/// <summary>Requests to web servers. Errors come back as an answer with status 0; nothing throws.</summary>
public interface IWeb
{
    Task<WebResponse> Send(WebRequest request);
}

public sealed class NoWeb : IWeb
{
    public Task<WebResponse> Send(WebRequest request) => Task.FromResult(WebResponse.None);
}
