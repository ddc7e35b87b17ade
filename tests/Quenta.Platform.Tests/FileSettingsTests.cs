/*
 * Checks that settings survive restarts, damage and failed saves. Most tests open FileSettings on
 * a temporary folder, change values, dispose it and open it again, since disposing writes what is
 * still unsaved. Between the two, some tests damage, delete or lock settings.json, to see what is
 * recovered from that file and what from the previously saved state. The folder belongs to one
 * test and is deleted after it, so settings must be disposed before the test ends.
 */
namespace Quenta.Platform.Tests;

public sealed class FileSettingsTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    private string Stored => Path.Combine(_folder, "settings.json");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Values_keep_their_types_and_reach_the_disk_soon()
    {
        using (var settings = FileSettings.Open(_folder)!)
        {
            settings.SetString("text", "\"Ünï\"\n");
            settings.SetInt("whole", -7);
            settings.SetInt("gone", 1);
            settings.Delete("gone");
            // No Save is called here: the file must appear by itself while the settings are still
            // open. The minute is only an upper limit for slow machines.
            Assert.True(SpinWait.SpinUntil(() => File.Exists(Stored), TimeSpan.FromMinutes(1)));
        }
        using var again = FileSettings.Open(_folder)!;
        Assert.Equal(("\"Ünï\"\n", -7), (again.GetString("text"), again.GetInt("whole")));
        Assert.False(again.Has("gone"));
    }

    [Fact]
    public void Values_can_be_sorted_while_others_are_added()
    {
        // An ordinary dictionary would throw when it is enumerated during an insertion, so this
        // sorts again and again until the other thread has finished.
        var settings = new MemorySettings();
        var adding = Task.Run(() =>
        {
            for (var i = 0; i < 100000; i++) settings.SetInt($"{i}", i);
        });
        while (!adding.IsCompleted) _ = settings.Values.OrderBy(entry => entry.Key, StringComparer.Ordinal).ToList();
        Assert.Equal(100000, settings.Values.Count());
    }

    /// <summary>
    /// The cases are an empty file, an object that breaks off and valid JSON that isn't an object.
    /// Each one reads as no settings, and its text must survive unchanged in a single .unreadable
    /// file, even after new settings are saved.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"level\": 3,")]
    [InlineData("[1]")]
    public void An_unreadable_file_is_set_aside(string text)
    {
        File.WriteAllText(Stored, text);
        using var settings = FileSettings.Open(_folder)!;
        Assert.Equal(0, settings.GetInt("level"));
        settings.SetInt("level", 1);
        settings.Save();
        Assert.Equal(text, File.ReadAllText(Directory.GetFiles(_folder, "*.unreadable").Single()));
    }

    /// <summary>
    /// Inside a JSON string, a quote ends it too early, a raw line break is forbidden, and 0xff
    /// occurs nowhere in UTF-8.
    /// </summary>
    [Theory]
    [InlineData((byte)'"')]
    [InlineData((byte)'\n')]
    [InlineData((byte)0xff)]
    public void A_damaged_byte_loses_only_one_setting(byte bad)
    {
        using (var settings = FileSettings.Open(_folder)!)
            foreach (var name in new[] { "one", "three", "two" }) settings.SetString(name, "value of " + name);
        var bytes = File.ReadAllBytes(Stored);
        // Replaces the "o" of "of three", in the middle of the second value, so "two" can only be
        // recovered by reading on behind the damage.
        bytes[bytes.AsSpan().IndexOf("of three"u8)] = bad;
        File.WriteAllBytes(Stored, bytes);

        // The first opening meets the damage; the second shows that what it left on disk can be
        // read as well.
        FileSettings.Open(_folder)!.Dispose();
        using var again = FileSettings.Open(_folder)!;
        Assert.Equal(("value of one", "value of two"), (again.GetString("one"), again.GetString("two")));
        Assert.NotEqual("value of three", again.GetString("three"));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("{\n  \"one\": 3,\n\0\0\0\0")]
    public void A_missing_file_loses_only_the_last_change(string? damaged)
    {
        using (var settings = FileSettings.Open(_folder)!)
        {
            settings.SetInt("one", 1);
            settings.SetInt("two", 2);
            settings.Save();
            // Makes the two saved states differ: the earlier one has one = 1, the last one,
            // written on disposal, has one = 3.
            settings.SetInt("one", 3);
        }
        if (damaged is null) File.Delete(Stored);
        else File.WriteAllText(Stored, damaged);

        FileSettings.Open(_folder)!.Dispose();
        using (var again = FileSettings.Open(_folder)!)
        {
            // Without a usable file both values come from the earlier state, 1 and 2. The broken
            // text still yields one = 3, and only "two", which is missing from it, comes from the
            // earlier state.
            Assert.Equal((string.IsNullOrEmpty(damaged) ? 1 : 3, 2), (again.GetInt("one"), again.GetInt("two")));
            again.DeleteAll();
        }
        // Deleting must also reach the copy of the earlier state, or old values would come back at
        // the next opening. Files set aside as unreadable are exempt.
        Assert.DoesNotContain(Directory.GetFiles(_folder), file => !file.EndsWith(".unreadable", StringComparison.Ordinal) && File.ReadAllText(file).Contains("two"));
    }

    [Fact]
    public void A_file_that_cannot_be_read_loses_only_the_last_change()
    {
        using (var settings = FileSettings.Open(_folder)!)
        {
            settings.SetInt("one", 1);
            settings.Save();
            settings.SetInt("one", 2);
        }
        // Holding the file without sharing makes reading it fail though its content is fine, so
        // the value comes from the earlier state.
        using var held = new FileStream(Stored, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        using var again = FileSettings.Open(_folder)!;
        Assert.Equal(1, again.GetInt("one"));
    }

    [Fact]
    public void The_previously_saved_value_can_still_be_read()
    {
        using (var settings = FileSettings.Open(_folder)!)
        {
            settings.SetString("progress", "whole");
            settings.Save();
            settings.SetString("progress", "damaged");
        }
        using var again = FileSettings.Open(_folder)!;
        // Saving a different setting must not push "whole" out of the older state; otherwise
        // "damaged" would be returned for both.
        again.SetInt("other", 1);
        again.Save();
        Assert.Equal(("damaged", "whole"), (again.GetString("progress"), again.GetOlderString("progress")));
        again.DeleteAll();
        Assert.Equal("", again.GetOlderString("progress"));
    }

    [Fact]
    public void A_linked_file_stays_a_link_and_others_cannot_read_it()
    {
        // File.GetUnixFileMode isn't supported on Windows.
        if (OperatingSystem.IsWindows()) return;
        var place = Path.Combine(_folder, "elsewhere.json");
        File.WriteAllText(place, "{}");
        File.CreateSymbolicLink(Stored, place);
        using (var settings = FileSettings.Open(_folder)!) settings.SetInt("one", 1);
        // Putting a new file in the link's place would turn the link into a plain file and leave
        // its target out of date.
        Assert.NotNull(new FileInfo(Stored).LinkTarget);
        Assert.Contains("one", File.ReadAllText(place));
        Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(place));
    }

    [Fact]
    public void Values_of_a_later_version_are_kept()
    {
        const string later = """{"big":12345678901,"flag":true,"list":[1,{"a":null}]}""";
        File.WriteAllText(Stored, later);
        using (var settings = FileSettings.Open(_folder)!)
        {
            // 12345678901 exceeds the int range and the list is no string, so both reads return
            // the given default, yet the entries themselves must stay.
            Assert.Equal((5, "none"), (settings.GetInt("big", 5), settings.GetString("list", "none")));
            settings.SetInt("new", 1);
        }
        // The closing brace is cut off because the new entry follows the old ones, and white space
        // is ignored because saving may format the text differently.
        Assert.StartsWith(later[..^1], string.Concat(File.ReadAllText(Stored).Where(letter => !char.IsWhiteSpace(letter))));
    }

    [Fact]
    public void A_failed_save_keeps_the_old_file_intact_and_is_repeated_later()
    {
        using var settings = FileSettings.Open(_folder)!;
        settings.SetInt("level", 1);
        settings.Save();
        var before = File.ReadAllText(Stored);
        // A folder with the name of the temporary file blocks the save before settings.json is
        // touched.
        var obstacle = Directory.CreateDirectory(Stored + ".new");
        settings.SetInt("level", 2);
        settings.Save();
        Assert.Equal(before, File.ReadAllText(Stored));
        Assert.False(settings.CanSave);
        obstacle.Delete();
        // Nothing was changed since the failure, so this save must still know that level = 2 is
        // unsaved.
        settings.Save();
        Assert.True(settings.CanSave);
        Assert.NotEqual(before, File.ReadAllText(Stored));
    }

    [Fact]
    public void Only_one_running_copy_can_open_the_settings()
    {
        // A second opening returns null while the first is in use, and disposing the first makes
        // the folder available again.
        using (FileSettings.Open(_folder)) Assert.Null(FileSettings.Open(_folder));
        using var later = FileSettings.Open(_folder);
        Assert.NotNull(later);
    }
}
