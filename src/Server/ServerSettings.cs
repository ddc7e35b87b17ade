namespace Quenta.Server;

/// <summary>Settings, from QUENTA_NAME in the environment or --NAME on the command line. The README explains them.</summary>
public sealed class ServerSettings(IConfiguration configuration)
{
    /// <summary>The database: a connection string for PostgreSQL, or else a file.</summary>
    public string Database { get; } = configuration["DATABASE"] is { Length: > 0 } database ? database : "quenta.db";

    /// <summary>The keys that programs may use. If there are none, every program is served.</summary>
    public IReadOnlyList<string> ApiKeys { get; } = (configuration["API_KEY"] ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>The number of wrong passwords, and of unopened emails, allowed from one machine in a quarter of an hour.</summary>
    public int Attempts { get; } = configuration.GetValue("ATTEMPTS", 100);

    /// <summary>
    /// The address of this server in the links of emails. It is never taken from a request, because anybody can forge that.
    /// </summary>
    public string PublicUrl { get; set; } = (configuration["PUBLIC_URL"] ?? "").TrimEnd('/');

    /// <summary>If empty, emails are printed instead of sent.</summary>
    public string MailHost { get; } = configuration["MAIL_HOST"] ?? "";

    public int MailPort { get; } = configuration.GetValue("MAIL_PORT", 587);

    public string MailUser { get; } = configuration["MAIL_USER"] ?? "";

    public string MailPassword { get; } = configuration["MAIL_PASSWORD"] ?? "";

    public string MailFrom { get; } = configuration["MAIL_FROM"] ?? "Quenta <quenta@localhost>";
}
