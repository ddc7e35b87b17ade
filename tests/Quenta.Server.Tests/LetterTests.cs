/*
 * Checks the emails that the server sends, with a socket in the test that plays the mail server.
 * The socket is bound before the server starts, so that its port can go into the settings, but it
 * listens only later. That way one test sees both the failure and the success.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Quenta.Tests;

namespace Quenta.Server.Tests;

public class LetterTests
{
    private const string Ann = """{"email":"ann@example.org","userName":"ann","password":"long enough"}""";

    [Fact]
    public async Task Emails_go_to_the_mail_server_and_without_one_no_account_can_be_created()
    {
        // The port is taken, but nobody listens there yet.
        using var mail = new Socket(SocketType.Stream, ProtocolType.Tcp);
        // Port 0 lets the system choose a free one.
        mail.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        await using var server = new LiveServer(settings: ["--MAIL_HOST", "127.0.0.1", "--MAIL_PORT", $"{((IPEndPoint)mail.LocalEndPoint!).Port}", "--PUBLIC_URL", "https://quenta.example/"]);
        Assert.Equal(500, (await server.Ask("/accounts.createAccount", body: Ann)).Status);
        // Refused for the address itself, unlike the 500 above, which comes from the missing mail
        // server.
        Assert.Equal(422, (await server.Ask("/accounts.createAccount", body: Ann.Replace("ann@", "jörg@"))).Status);

        mail.Listen();
        // Starts before the request, because the request is answered only once the letter was
        // accepted.
        var letter = Receive(mail);
        Assert.Equal(200, (await server.Ask("/accounts.createAccount?hl=en", body: Ann)).Status);
        var text = await letter;
        Assert.Contains("RCPT TO:<ann@example.org>", text);
        Assert.Contains("Message-ID: <", text);
        // The setting ends with a slash, yet the link has a single one.
        Assert.Contains("Quenta:\r\nhttps://quenta.example/verify?code=", text);

        letter = Receive(mail);
        Assert.Equal(200, (await server.Ask("/accounts.resetPassword?hl=de", body: Ann)).Status);
        // This letter is encoded in Base64, after the empty line that ends its headers.
        Assert.Contains(":\r\nhttps://quenta.example/verify?code=", Encoding.UTF8.GetString(Convert.FromBase64String((await letter).Split("\r\n\r\n")[1])));
    }

    /// <summary>Acts as a mail server for one email, and returns what it received.</summary>
    private static async Task<string> Receive(Socket mail)
    {
        await using var client = new NetworkStream(await mail.AcceptAsync(), ownsSocket: true);
        using var reader = new StreamReader(client);
        await using var writer = new StreamWriter(client) { AutoFlush = true, NewLine = "\r\n" };
        await writer.WriteLineAsync("220 ready");
        var heard = "";
        for (var isLetter = false; await reader.ReadLineAsync() is { } line;)
        {
            heard += line + "\r\n";
            // Lines of the letter get no answer until the single dot that ends it.
            if (isLetter && line != ".") continue;
            isLetter = line == "DATA";
            await writer.WriteLineAsync(isLetter ? "354 go on" : "250 fine");
            if (line == ".") break;
        }
        return heard;
    }
}
