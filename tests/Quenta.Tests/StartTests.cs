/*
 * Checks that a path climbing out with ".." counts as missing.
 */
namespace Quenta.Tests;

public class StartTests
{
    [Fact]
    public void Assets_stay_within_their_folder()
    {
        Assert.False(Quenta.Platform.Device.Assets.Exists("../Quenta.dll"));
    }
}
