using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Quenta.Platform.Tests;

public class WebTests
{
    [Fact]
    public async Task A_request_sends_method_headers_and_body_and_gets_any_answer()
    {
        using var server = Listen(out var address);
        var answer = new HttpWeb().Send(new WebRequest(address + "scores", "POST")
        {
            Headers = { ["Authorization"] = "Bearer x", ["Content-Type"] = "application/json" }, Body = "{}"u8.ToArray(),
        });
        var heard = await server.GetContextAsync();
        var body = await new StreamReader(heard.Request.InputStream).ReadToEndAsync();
        Assert.Equal(("POST", "/scores", "Bearer x", "application/json", "{}"),
            (heard.Request.HttpMethod, heard.Request.RawUrl, heard.Request.Headers["Authorization"], heard.Request.ContentType, body));
        heard.Response.StatusCode = 403;
        heard.Response.Close(Encoding.UTF8.GetBytes("nein"), willBlock: true);
        Assert.Equal((403, false, "nein"), ((await answer).Status, (await answer).Succeeded, (await answer).Text));
    }

    [Fact]
    public async Task A_secret_is_sent_only_to_the_requested_server()
    {
        using var asked = Listen(out var first);
        using var other = Listen(out var second);
        var answer = new HttpWeb().Send(new WebRequest(first) { Headers = { ["X-Token"] = "secret" } });
        Redirect(await asked.GetContextAsync(), "/there");
        var heard = await asked.GetContextAsync();
        Assert.Equal(("/there", "secret"), (heard.Request.RawUrl, heard.Request.Headers["X-Token"]));
        Redirect(heard, second);
        heard = await other.GetContextAsync();
        Assert.Null(heard.Request.Headers["X-Token"]);
        heard.Response.Close("here"u8.ToArray(), willBlock: true);
        Assert.Equal("here", (await answer).Text);

        Assert.Equal(0, (await new HttpWeb().Send(new WebRequest("http://quenta.example/") { Headers = { ["X-Token"] = "secret" } })).Status);

        static void Redirect(HttpListenerContext heard, string place)
        {
            heard.Response.Redirect(place);
            heard.Response.Close();
        }
    }

    [Fact]
    public async Task Without_an_answer_the_status_is_0_and_the_log_has_the_reason()
    {
        List<string> log = [];
        ErrorLog.Written += log.Add;
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        // The port is taken, but nobody listens there.
        using var closed = new Socket(SocketType.Stream, ProtocolType.Tcp);
        closed.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        var web = new HttpWeb();
        Assert.Equal(0, (await web.Send(new WebRequest($"http://localhost:{PortOf(silent.Server)}/?key=secret") { Timeout = TimeSpan.FromSeconds(.1) })).Status);
        Assert.Equal(0, (await web.Send(new WebRequest($"http://player:secret@localhost:{PortOf(closed)}/secret") { Headers = { ["X-Token"] = "secret" } })).Status);
        Assert.Equal(0, (await web.Send(new WebRequest("no address"))).Status);
        Assert.Equal(0, (await web.Send(new WebRequest("http://localhost/") { Headers = { ["bad name"] = "\n" } })).Status);
        ErrorLog.Written -= log.Add;
        log.RemoveAll(line => !line.StartsWith("A request to localhost failed: "));
        Assert.Equal(2, log.Count);
        Assert.DoesNotContain(log, line => line.Contains("secret"));
    }

    [Theory]
    [InlineData("https://quenta.example/a?b=c#d", true)]
    [InlineData("HTTP://quenta.example", true)]
    [InlineData("file:///usr/bin/env", false)]
    [InlineData("/usr/bin/env", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("en/terms-of-service/", false)]
    [InlineData("https://", false)]
    [InlineData("", false)]
    public void Only_web_addresses_open_in_the_browser(string address, bool goes)
    {
        var system = new PlainSystem();
        Assert.Equal(goes, system.OpenAddress(address));
        Assert.Equal(goes ? [address] : [], system.Opened);
    }

    private static HttpListener Listen(out string address)
    {
        while (true)
        {
            using (var free = new TcpListener(IPAddress.Loopback, 0))
            {
                free.Start();
                address = $"http://localhost:{PortOf(free.Server)}/";
            }
            try
            {
                var server = new HttpListener { Prefixes = { address } };
                server.Start();
                return server;
            }
            catch (HttpListenerException)
            {
                // Another program has taken the port in between.
            }
        }
    }

    private static int PortOf(Socket socket) => ((IPEndPoint)socket.LocalEndPoint!).Port;
}
