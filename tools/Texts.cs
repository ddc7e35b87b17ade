// dotnet run tools/Texts.cs
// dotnet run tools/Texts.cs de
// dotnet run tools/Texts.cs path/to/fr.json
//
// Without an argument, it compares the texts used by the code, the courses and the recordings with assets/Localizations/en.json.
// With a language code, or a file named after one, it lists the faults in that translation. The exit code is 1 if there are any.
// Lines that begin with "Hint" may be correct.
using System.Text.Json;
using System.Text.RegularExpressions;

// Translators may run this from any folder.
if (args.Length > 0 && File.Exists(args[0])) args[0] = Path.GetFullPath(args[0]);
Directory.SetCurrentDirectory(Path.Combine((string)AppContext.GetData("EntryPointFileDirectoryPath")!, ".."));

var texts = Read("assets/Localizations/en.json").ToDictionary(text => text.Name, text => text.Value.ToString());
return args.Length == 0 ? Compare() : Check(args[0].EndsWith(".json") ? args[0] : $"assets/Localizations/{args[0]}.json");

int Compare()
{
    var code = string.Concat(Files("src/Quenta", "*.cs").Select(File.ReadAllText));
    var courses = string.Concat(Files("assets/Courses", "*.json").Select(File.ReadAllText));

    // Keys that the code composes: the beginning, and all possible endings.
    var composed = new Dictionary<string, IEnumerable<string>>
    {
        ["LEARN_ALL_OPEN_INTERACTIVE_"] = Numbers("", 1, 6),
        ["LEVEL_CONTENTS_"] = [.. Numbers("MELODY_", 1, 10), .. Numbers("RHYTHM_", 1, 10), .. Numbers("MUSICALITY_", 2, 10), .. Numbers("PIANO_", 2, 11)],
        ["MOTIVATIONAL_QUOTE_"] = Numbers("", 1, 9),
        ["PIANO_SKILLDESCRIPTION_"] = Numbers("", 0, 11),
        ["SCALE_"] = Regex.Matches(File.ReadAllText("content/pieces.tsv"), @", scale [A-G][#b]? ([a-z ]+)").Select(scale => scale.Groups[1].Value.ToUpperInvariant().Replace(' ', '_')),
        // If the page already shows the spoken words, they need no separate text.
        ["VOICE_"] = File.ReadLines("tools/Voices/voices.tsv").Skip(1).Select(line => line.Split('\t')).Where(voice => !voice[2].Contains('"') || texts.ContainsKey(VoiceKey(voice[0])))
            .Select(voice => VoiceKey(voice[0])["VOICE_".Length..]),
    };
    // Environment variables look like keys, too.
    var written = Regex.Matches(code, "\"([A-Z0-9]+(?:_[A-Z0-9]+)*_?)\"").Select(key => key.Groups[1].Value).Where(key => texts.ContainsKey(key) || (key.Contains('_') && !key.StartsWith("QUENTA_"))).ToHashSet();
    var called = Regex.Matches(code, """Localized\.(?:String|StringForCount|Format)\(\s*"([^"]+)""").Concat(Regex.Matches(courses, @"""key"": ""([^""]+)")).Select(key => key.Groups[1].Value);
    var asked = written.Concat(called).Where(key => !key.EndsWith('_')).Concat(composed.SelectMany(key => key.Value.Select(ending => key.Key + ending))).ToHashSet();

    var faults = written.Where(key => key.EndsWith('_') && !composed.ContainsKey(key)).Select(key => $"{key} begins keys that tools/Texts.cs doesn't know")
        .Concat(asked.Except(texts.Keys).Select(key => $"{key} is missing"))
        .Concat(texts.Keys.Except(asked).Select(key => $"{key} is not asked for"))
        .Concat(Regex.Matches(code, @"""([A-Z0-9_]+)"",\s*""((?:[^""\\]|\\.)*)").Select(text => (Key: text.Groups[1].Value, Words: Regex.Unescape(text.Groups[2].Value)))
            .Where(text => texts.TryGetValue(text.Key, out var words) && words != text.Words && text.Words != "" && !texts.ContainsKey(text.Words))
            .Select(text => $"{text.Key} is \"{texts[text.Key]}\", but in code \"{text.Words}\""))
        .Order(StringComparer.Ordinal).ToArray();
    foreach (var fault in faults) Console.WriteLine(fault);
    Console.WriteLine($"{asked.Count} texts, {faults.Length} faults");
    return faults.Length > 0 ? 1 : 0;

    static IEnumerable<string> Numbers(string before, int first, int last) => Enumerable.Range(first, last - first + 1).Select(number => $"{before}{number}");

    static string VoiceKey(string path) => "VOICE_" + Path.GetFileName(path).ToUpperInvariant();
}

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
    // Texts with a number that need no second form in English.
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
        // {1} is the lowercase letter, which some languages use for minor keys.
        if (Marks(key.StartsWith("SCALE_") ? text.Replace("{1}", "{0}") : text) != Marks(english)) faults.Add($"{key} has the marks {Marks(text)}, but in English {Marks(english)}: \"{text}\"");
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

// Placeholders, tags, line breaks and spaces at the end.
static string Marks(string text) =>
    string.Join(' ', Regex.Matches(text, @"<[^>]+>|\{\d\}|\n| +$").Select(mark => mark.Value.Replace("\n", "\\n").Replace(" ", "_")).Order(StringComparer.Ordinal)) is { Length: > 0 } marks ? marks : "none";

// The visible length: one form of each word, and no tags.
static int Shown(string text) => Math.Max(1, Regex.Replace(Regex.Replace(text, "<[^>]+>", ""), @"\[([^,\]]*)[^\]]*\]", "$1").Length);

static JsonElement.ObjectEnumerator Read(string file) => JsonDocument.Parse(File.ReadAllText(file)).RootElement.EnumerateObject();

static IEnumerable<string> Files(string folder, string pattern) =>
    Directory.EnumerateFiles(folder, pattern, SearchOption.AllDirectories).Where(file => !file.Contains("/obj/"));
