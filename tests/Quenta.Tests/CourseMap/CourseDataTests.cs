/*
 * Pins the course rows and trainer tables to SHA-256 sums, so that a changed id or a changed order
 * makes a test fail. The tests flatten their data to lines of text and hand them to Sum, which
 * hashes them as one string. The guitar course is hashed by ids alone, the other courses with
 * level, category, place, type and songs as well.
 */
using System.Security.Cryptography;
using System.Text;
using Quenta.Content;
using Quenta.CourseMap;

namespace Quenta.Tests.CourseMap;

/// <summary>Progress is stored under the ids of the courses, so neither the ids nor their order may change by accident.</summary>
public class CourseDataTests
{
    /// <summary>
    /// The index in this array goes into the hashed lines, so reordering the names changes the sums
    /// of Other_courses.
    /// </summary>
    private static readonly string[] Categories = ["tutorial", "melody", "rhythm", "theory", "plus"];

    [Fact]
    public void Real_guitar_course() =>
        Assert.Equal("df4253c7c875aef76e51d8549a2f7be6bca30432965147e85c18653f908a21ca", Sum(CourseData.Course("real-guitar").Select(row => row.Id)));

    [Theory]
    [InlineData("virtual-guitar", "fb7f747e4c443c62b43b718b3411b87887aa4f80ea879436ccdd8472690cae1a")]
    [InlineData("piano", "0650efcc757ab737ae949ec99b7119696ba4b3abb27398304559e2b02ec0abc6")]
    [InlineData("virtual-piano", "b6e13c15643fb1019e4a68d7869aa467a04c115c695e10ae2974647fe9b5c4cc")]
    public void Other_courses(string course, string sum)
    {
        var places = new Dictionary<(int, string), int>();
        Assert.Equal(sum, Sum(CourseData.Course(course).Select(row =>
        {
            // Numbers the rows within their level and category from 0: the missing key yields -1,
            // and -1 + 1 = 0. Rows of other categories in between don't advance the count.
            var place = places[(row.Level, row.Category)] = places.GetValueOrDefault((row.Level, row.Category), -1) + 1;
            var songs = row.Table != null ? "" : string.Join(',', row.Kind == "trainer" ? row.Songs : [row.Song]);
            return $"{row.Level}|{Array.IndexOf(Categories, row.Category)}|{place}|{row.Id}|{row.Type}|{songs}";
        })));
    }

    [Fact]
    public void Trainers()
    {
        var ids = TrainerTables.All.Values.SelectMany(levels => levels).SelectMany(level => level).ToList();
        Assert.Equal(4020, ids.Count);
        Assert.Equal("61b3e6988cc484fec7fd9ee6be9a75e94f4bd3d50bf71e9912cd605cdcc314ce", Sum(ids));
    }

    private static string Sum(IEnumerable<string> lines) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', lines))));
}
