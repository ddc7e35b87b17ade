/*
 * Checks one session of the static ErrorLog against a folder that already holds seven older logs:
 * opening must leave five files, including the new one.
 */
namespace Quenta.Platform.Tests;

public class ErrorLogTests
{
    [Fact]
    public void Each_session_has_its_own_file_without_secrets_and_the_last_five_are_kept()
    {
        var folder = Directory.CreateTempSubdirectory();
        for (var day = 1; day <= 7; day++) File.WriteAllText(Path.Combine(folder.FullName, $"2024-01-0{day} 12-00-00.log"), "");
        // The counter is shared by the whole process, so only the difference counts: Write adds
        // one, Note adds nothing.
        var count = ErrorLog.Count;
        ErrorLog.Open(folder.FullName);
        ErrorLog.Hide("swordfish");
        ErrorLog.Write("The server refuses swordfish");
        ErrorLog.Note("A microphone was pulled out");
        Assert.Equal(count + 1, ErrorLog.Count);

        var files = folder.GetFiles();
        Assert.Equal(5, files.Length);
        // The log is still open for writing, so the reader has to share write access or it
        // couldn't open the file.
        using var reader = new StreamReader(new FileStream(ErrorLog.Path!, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        var text = reader.ReadToEnd();
        Assert.Contains(".NET", text.Split('\n')[0]);
        Assert.Contains("The server refuses ***", text);
        Assert.Contains("A microphone was pulled out", text);
        // The log stays open, and Windows deletes no open files.
        if (!OperatingSystem.IsWindows()) folder.Delete(recursive: true);
    }
}
