using Quenta.Platform;

try
{
    using var window = new Window("Quenta");
    window.Run();
    return ErrorLog.Count == 0 ? 0 : 1;
}
catch (InvalidOperationException error)
{
    ErrorLog.Write(error.Message);
    return 2;
}
