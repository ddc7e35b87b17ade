using System.Net;
using System.Net.Sockets;
using Quenta.Backend;
using Quenta.Platform;

namespace Quenta.Tests.Backend;

/// <summary>Base for tests of a program that uses the real server on this machine.</summary>
public abstract class OnlineProgram : IAsyncLifetime
{
    private readonly Installation _installation = new();

    protected OnlineProgram()
    {
        Device.Web = new HttpWeb();
        (BackendClient.API_URL, BackendClient.API_KEY) = (Server.Url, LiveServer.ApiKey);
    }

    protected LiveServer Server { get; } = new();

    protected Headless Headless { get; } = new();

    public virtual Task InitializeAsync() => Task.CompletedTask;

    public async Task DisposeAsync()
    {
        Headless.Dispose();
        Device.Web = new NoWeb();
        _installation.Dispose();
        await Server.DisposeAsync();
    }

    /// <summary>From now on, requests go to a server that accepts them and never answers. They fail when it is disposed.</summary>
    protected static TcpListener UseSilentServer()
    {
        var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        BackendClient.API_URL = $"http://{silent.LocalEndpoint}";
        return silent;
    }

    protected bool Says(string words) => Headless.Stage.FindWords(words) is not null;

    protected void Type(string text) => Headless.Stage.Input.Text(text);
}
