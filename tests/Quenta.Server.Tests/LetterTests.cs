using System.Net;
using System.Net.Sockets;
using Quenta.Tests;

namespace Quenta.Server.Tests;

public class LetterTests
{
    private const string Ann = """{"email":"ann@example.org","userName":"ann","password":"long enough"}""";

    [Fact]
    public async Task Emails_go_to_the_mail_server_and_without_one_no_account_can_be_created()
    {
        var port = FreePort();
        await using var server = new LiveServer(settings: ["--MAIL_HOST", "127.0.0.1", "--MAIL_PORT", $"{port}", "--PUBLIC_URL", "https://quenta.example/"]);
        Assert.Equal(500, (await server.Ask("/accounts.createAccount", body: Ann)).Status);

        using var mail = new TcpListener(IPAddress.Loopback, port);
        mail.Start();
        var letter = Receive(mail);
        Assert.Equal(200, (await server.Ask("/accounts.createAccount?hl=en", body: Ann)).Status);
        var text = await letter;
        Assert.Contains("RCPT TO:<ann@example.org>", text);
        Assert.Contains("https://quenta.example/verify?code", text.Replace("=\r\n", ""));
    }

    private static int FreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    /// <summary>Acts as a mail server for one email, and returns what it received.</summary>
    private static async Task<string> Receive(TcpListener mail)
    {
        using var client = await mail.AcceptTcpClientAsync();
        using var reader = new StreamReader(client.GetStream());
        await using var writer = new StreamWriter(client.GetStream()) { AutoFlush = true, NewLine = "\r\n" };
        await writer.WriteLineAsync("220 ready");
        var heard = "";
        for (var isLetter = false; await reader.ReadLineAsync() is { } line;)
        {
            heard += line + "\r\n";
            if (isLetter && line != ".") continue;
            isLetter = line == "DATA";
            await writer.WriteLineAsync(isLetter ? "354 go on" : "250 fine");
            if (line == ".") break;
        }
        return heard;
    }
}
