// dotnet run tools/Texts.cs
//
// Compares the texts that the code and the courses ask for with those of assets/Localizations/en.json. The tests see to it
// that the other languages have the same ones.
using System.Text.Json;
using System.Text.RegularExpressions;

var texts = JsonDocument.Parse(File.ReadAllText("assets/Localizations/en.json")).RootElement
    .EnumerateObject().ToDictionary(text => text.Name, text => text.Value.ToString());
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

static IEnumerable<string> Files(string folder, string pattern) =>
    Directory.EnumerateFiles(folder, pattern, SearchOption.AllDirectories).Where(file => !file.Contains("/obj/"));
