// Builds the server from the command-line arguments and runs it until shutdown.
await Quenta.Server.AccountServer.Build(args).RunAsync();
