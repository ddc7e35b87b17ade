using System.Security.Claims;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Diagnostics;
using Microsoft.AspNetCore.Mvc;
using Quenta.Server.Accounts;
using Quenta.Server.Data;
using Quenta.Server.Friends;
using Quenta.Server.Letters;
using Quenta.Server.Progress;

namespace Quenta.Server;

/// <summary>The server for players' accounts. It keeps everything in its database, so several servers can share one.</summary>
public static class AccountServer
{
    /// <summary>A program sends one request after the other, and a player has few machines. More would only take memory from others.</summary>
    private static readonly ConcurrencyLimiterOptions OfOnePlayer = new() { PermitLimit = 4, QueueLimit = 100 };

    /// <summary>The log gets the same kind of fault only so often.</summary>
    private static readonly FixedWindowRateLimiterOptions OfOneFault = new() { PermitLimit = 10, Window = TimeSpan.FromHours(1) };

    /// <summary>Without a mail server, emails are printed to <paramref name="printer"/>, or to the console if it is null.</summary>
    public static WebApplication Build(string[] args, TextWriter? printer = null)
    {
        // SQLite works without waiting. With one thread for each processor, a few long answers would keep all short ones waiting.
        ThreadPool.GetMinThreads(out _, out var ports);
        ThreadPool.SetMinThreads(4 * Environment.ProcessorCount, ports);
        var builder = WebApplication.CreateBuilder(args);
        builder.Configuration.AddEnvironmentVariables("QUENTA_").AddCommandLine(args);
        // Don't log addresses: they contain names, keys and codes.
        builder.Logging.AddFilter("Microsoft.AspNetCore", LogLevel.Warning);
        // Strangers could fill the log with logins that don't exist.
        builder.Logging.AddFilter(typeof(Login).FullName, LogLevel.Warning);
        // The same for requests that end in the middle. The exception handler below logs the faults of this program.
        builder.Logging.AddFilter("Microsoft.AspNetCore.Server.Kestrel", LogLevel.Critical);
        builder.WebHost.ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = LargeBodies.From;
        });
        // What the server reads ahead for each connection.
        builder.WebHost.UseSockets(sockets => sockets.MaxReadBufferSize = LargeBodies.From);
        builder.Services.ConfigureHttpJsonOptions(json =>
        {
            // Keep the names of fields as they are.
            json.SerializerOptions.PropertyNamingPolicy = null;
            json.SerializerOptions.PropertyNameCaseInsensitive = false;
            json.SerializerOptions.RespectNullableAnnotations = true;
            json.SerializerOptions.TypeInfoResolver = json.SerializerOptions.TypeInfoResolver!.WithAddedModifier(RefuseGaps);
        });
        // AddAuthentication would also write keys for cookies, which this server doesn't use, into the home folder.
        builder.Services.AddAuthenticationCore(options => options.AddScheme<Login>(Login.Name, null));
        builder.Services.AddAuthorization();
        builder.Services.AddRateLimiter(limits => limits.AddPolicy(
            Login.Account, context => RateLimitPartition.GetConcurrencyLimiter(context.User.FindFirstValue(Login.Account), _ => OfOnePlayer)));
        builder.Services
            .AddSingleton<ServerSettings>()
            .AddSingleton(services => new Database(services.GetRequiredService<ServerSettings>().Database))
            .AddSingleton(services => new Post(services.GetRequiredService<ServerSettings>(), printer ?? Console.Out))
            .AddSingleton<FairDatabase>().AddSingleton<AccountBook>().AddSingleton<Attempts>().AddSingleton(_ => Turns.OfPasswords()).AddSingleton<ProgressBook>().AddSingleton<FriendBook>();

        var app = builder.Build();
        var settings = app.Services.GetRequiredService<ServerSettings>();
        var database = app.Services.GetRequiredService<Database>();
        app.Logger.LogInformation("The accounts are kept in {Place}", database.Place);
        database.Prepare(Schema.Steps).GetAwaiter().GetResult();
        app.Lifetime.ApplicationStarted.Register(() =>
        {
            if (settings.PublicUrl.Length == 0) settings.PublicUrl = app.Urls.First().TrimEnd('/');
        });
        // A stranger who finds a way to cause a fault must not fill the disk with it. Each kind counts on its own, so that it hides no others.
        var logged = PartitionedRateLimiter.Create<ExceptionHandlerSuppressDiagnosticsContext, object>(fault => RateLimitPartition.GetFixedWindowLimiter<object>(
            (fault.Exception.GetType(), fault.HttpContext.Features.Get<IExceptionHandlerFeature>()?.Endpoint), _ => OfOneFault));
        app.UseExceptionHandler(new ExceptionHandlerOptions
        {
            ExceptionHandler = _ => Task.CompletedTask,
            StatusCodeSelector = fault => fault is BadHttpRequestException refused ? refused.StatusCode : StatusCodes.Status500InternalServerError,
            // Clients cause these when they hang up or send too slowly.
            SuppressDiagnosticsCallback = fault => fault.Exception is OperationCanceledException or BadHttpRequestException or ConnectionResetException || !logged.AttemptAcquire(fault).IsAcquired,
        });
        // Programs and browsers send only UTF-8. An encoding that doesn't exist would count as a fault of the server below.
        app.Use((context, next) =>
        {
            var encoding = context.Request.GetTypedHeaders().ContentType?.Charset ?? default;
            if (!encoding.HasValue || encoding.Equals("utf-8", StringComparison.OrdinalIgnoreCase)) return next(context);
            context.Response.StatusCode = StatusCodes.Status415UnsupportedMediaType;
            return Task.CompletedTask;
        });
        app.UseAuthentication();
        app.UseAuthorization();
        app.UseRateLimiter();
        app.UseLargeBodies();
        var programs = app.MapGroup("").AddEndpointFilter(async (context, next) =>
            settings.ApiKeys.Count == 0 || settings.ApiKeys.Contains(context.HttpContext.Request.Query["api_key"].ToString())
                // Not 401, because a program would take that as a logout.
                ? await next(context)
                : Results.StatusCode(StatusCodes.Status403Forbidden));
        var players = programs.MapGroup("").RequireAuthorization(policy => policy.RequireClaim(Login.Usable)).RequireRateLimiting(Login.Account);
        programs.MapGet("/ping.checkAvailability", () => Results.Ok());
        // Events aren't stored, because nothing here evaluates them. They aren't even read, so they may have any size.
        programs.MapPost("/events", () => Results.Ok()).WithMetadata(new DisableRequestSizeLimitAttribute());
        programs.MapAccounts(players);
        players.MapProgress();
        players.MapFriends();
        app.MapPages();
        return app;
    }

    /// <summary>Also rejects missing fields and null entries in lists, which the annotations alone don't cover.</summary>
    private static void RefuseGaps(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
            property.IsRequired = property.AssociatedParameter is { IsNullable: false, HasDefaultValue: false, ParameterType.IsValueType: false };
        foreach (var property in type.Properties.Where(property => property.PropertyType.IsArray))
            if (property.Set is { } set)
                property.Set = (record, list) =>
                {
                    if (list is object?[] entries && entries.Contains(null)) throw new JsonException($"There is nothing in a place of {property.Name}");
                    set(record, list);
                };
    }
}
