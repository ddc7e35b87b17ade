using Quenta.Platform;

namespace Quenta.Tests.Backend;

/// <summary>The real web with errors: some requests and answers are lost, cut off or replaced.</summary>
public sealed class BadWeb(Random random) : IWeb
{
    private readonly HttpWeb _web = new();

    /// <summary>Share of failing requests, from 0 to 1.</summary>
    public double Trouble { get; set; }

    /// <summary>Off: only answers get lost.</summary>
    public bool LosesRequests { get; set; } = true;

    public async Task<WebResponse> Send(WebRequest request)
    {
        if (random.NextDouble() >= Trouble) return await _web.Send(request);
        var kind = random.Next(LosesRequests ? 0 : 1, 5);
        if (kind == 0) return WebResponse.None;
        var answer = await _web.Send(request);
        return kind switch
        {
            1 => WebResponse.None,
            2 => answer with { Body = answer.Body[..(answer.Body.Length / 2)] },
            3 => answer with { Body = "<html>Please log in to this network</html>"u8.ToArray() },
            _ => answer with { Status = 500 },
        };
    }
}
