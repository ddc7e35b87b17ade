namespace Quenta.Server;

/// <summary>What can be set, as QUENTA_NAME in the environment or --NAME on the command line. The README tells more.</summary>
public sealed class ServerSettings(IConfiguration configuration)
{
    /// <summary>Where the accounts lie: a connection string of PostgreSQL, or else a file.</summary>
    public string Database { get; } = configuration["DATABASE"] is { Length: > 0 } database ? database : "quenta.db";

    /// <summary>Of these, programs have to know one to be served; none serves all.</summary>
    public IReadOnlyList<string> ApiKeys { get; } = (configuration["API_KEY"] ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>So many wrong passwords, and letters that nobody opens, may come from one machine in a quarter of an hour.</summary>
    public int Attempts { get; } = configuration.GetValue("ATTEMPTS", 100);

    /// <summary>
    /// How players reach this server: it stands in the links of its letters. Never taken from a request, which anybody
    /// can write.
    /// </summary>
    public string PublicUrl { get; set; } = (configuration["PUBLIC_URL"] ?? "").TrimEnd('/');

    /// <summary>Empty prints the letters in place of sending them.</summary>
    public string MailHost { get; } = configuration["MAIL_HOST"] ?? "";

    public int MailPort { get; } = configuration.GetValue("MAIL_PORT", 587);

    public string MailUser { get; } = configuration["MAIL_USER"] ?? "";

    public string MailPassword { get; } = configuration["MAIL_PASSWORD"] ?? "";

    public string MailFrom { get; } = configuration["MAIL_FROM"] ?? "Quenta <quenta@localhost>";
}
