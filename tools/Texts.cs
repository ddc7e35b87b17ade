// dotnet run tools/Texts.cs
// dotnet run tools/Texts.cs de
// dotnet run tools/Texts.cs path/to/fr.json
//
// Alone it compares the texts that the code and the courses ask for with those of assets/Localizations/en.json. With a language
// or its file, named by the language's code, it says what is wrong in that translation, and ends with 1 if anything is. What
// begins with "Hint" may well be right.
using System.Text.Json;
using System.Text.RegularExpressions;

// Translators call it from anywhere.
if (args.Length > 0 && File.Exists(args[0])) args[0] = Path.GetFullPath(args[0]);
Directory.SetCurrentDirectory(Path.Combine((string)AppContext.GetData("EntryPointFileDirectoryPath")!, ".."));

var texts = Read("assets/Localizations/en.json").ToDictionary(text => text.Name, text => text.Value.ToString());
if (args.Length > 0) return Check(args[0].EndsWith(".json") ? args[0] : $"assets/Localizations/{args[0]}.json");

var sources = string.Concat(Files("src", "*.cs").Concat(Files("assets/Courses", "*.json")).Select(File.ReadAllText));

var asked = Regex.Matches(sources, """Localized\.String(?:ForCount)?\(\s*"([^"]+)"(?:,\s*("(?:[^"\\]|\\.)*"))?""");
foreach (var call in asked.DistinctBy(call => call.Value).OrderBy(call => call.Groups[1].Value))
{
    var (key, fallback) = (call.Groups[1].Value, call.Groups[2].Value);
    if (key.EndsWith('_')) continue;
    if (!texts.TryGetValue(key, out var text)) Console.WriteLine($"{key} is missing. In code it is {fallback}");
    else if (fallback.Length > 2 && Regex.Unescape(fallback[1..^1]) != text) Console.WriteLine($"{key} is \"{text}\", but in code {fallback}");
}

// Some keys are put together from a beginning and a number, or from the name of a recording.
var voices = Files("assets", "*_en.ogg").Select(file => "VOICE_" + Path.GetFileName(file)[..^7].ToUpperInvariant()).ToHashSet();
foreach (var key in texts.Keys.Except(voices).Where(key => !sources.Contains($"\"{key}\"") && !sources.Contains($"\"{key.TrimEnd('0', '1', '2', '3', '4', '5', '6', '7', '8', '9')}")))
    Console.WriteLine($"{key} is not asked for");

return 0;

int Check(string file)
{
    if (!File.Exists(file))
    {
        Console.WriteLine($"There is no file {file}");
        return 1;
    }
    var wordForms = Path.GetFileNameWithoutExtension(file) switch
    {
        "ja" or "ko" or "zs" or "zt" or "id" or "tr" or "hu" => 1,
        "ru" or "uk" or "hbs" or "pl" or "cs" or "ro" => 3,
        _ => 2,
    };
    // Counted texts whose English needs no second form.
    string[] counted = ["DAILY_GOAL_COMPLETE_STREAK", "WEEKLY_GOAL_COMPLETE_STREAK", "NOTIFICATION_DAILY_GOAL_1", "DAY_STREAK_DESCRIPTION", "DAY_STREAK_SHARE"];
    string[] lists = ["MONTHS", "MONTH_DAYS", "WEEKDAYS", "TIMESIGNS"];

    var faults = new List<string>();
    var hints = new List<string>();
    var translated = new Dictionary<string, string>();
    try
    {
        foreach (var text in Read(file))
            if (!translated.TryAdd(text.Name, text.Value.ToString())) faults.Add($"{text.Name} is there twice");
    }
    catch (JsonException error)
    {
        Console.WriteLine($"{file} is no valid JSON: {error.Message}");
        return 1;
    }

    faults.AddRange(translated.Keys.Except(texts.Keys).Select(key => $"{key} is not in English"));
    foreach (var (key, english) in texts)
    {
        if (!translated.TryGetValue(key, out var text) || text.Length == 0)
        {
            faults.Add($"{key} is missing: \"{english}\"");
            continue;
        }
        if (Marks(text) != Marks(english)) faults.Add($"{key} has the marks {Marks(text)}, but in English {Marks(english)}: \"{text}\"");
        var forms = string.Join(" and ", Regex.Matches(text, @"\[[^\]]*\]?").Select(group => group.Value.Split(',').Length));
        var expected = wordForms > 1 && (english.Contains('[') || counted.Contains(key)) ? $"{wordForms}" : "";
        if (forms != expected) faults.Add($"{key} has {(forms == "" ? "no" : forms)} forms of a word in brackets, but needs {(expected == "" ? "none" : expected)}: \"{text}\"");
        if (lists.Contains(key) && text.Split(',').Length != english.Split(',').Length)
            faults.Add($"{key} has {text.Split(',').Length} entries, but needs {english.Split(',').Length}");

        if (text == english && text.Any(char.IsLetter)) hints.Add($"Hint: {key} is the same in English: \"{text}\"");
        var (length, englishLength) = (Shown(text), Shown(english));
        if (length > 1.6 * englishLength && length > englishLength + 3) hints.Add($"Hint: {key} is {(double)length / englishLength:0.0} times as long as \"{english}\": \"{text}\"");
    }

    foreach (var line in hints.Concat(faults)) Console.WriteLine(line);
    Console.WriteLine($"{faults.Count} faults, {hints.Count} hints");
    return faults.Count > 0 ? 1 : 0;
}

// Placeholders, tags, line breaks and a blank at the end.
static string Marks(string text) =>
    string.Join(' ', Regex.Matches(text, @"<[^>]+>|\{\d\}|\n| +$").Select(mark => mark.Value.Replace("\n", "\\n").Replace(" ", "_")).Order(StringComparer.Ordinal)) is { Length: > 0 } marks ? marks : "none";

// Only one of a word's forms is seen, and no tag.
static int Shown(string text) => Math.Max(1, Regex.Replace(Regex.Replace(text, "<[^>]+>", ""), @"\[([^,\]]*)[^\]]*\]", "$1").Length);

static JsonElement.ObjectEnumerator Read(string file) => JsonDocument.Parse(File.ReadAllText(file)).RootElement.EnumerateObject();

static IEnumerable<string> Files(string folder, string pattern) =>
    Directory.EnumerateFiles(folder, pattern, SearchOption.AllDirectories).Where(file => !file.Contains("/obj/"));
