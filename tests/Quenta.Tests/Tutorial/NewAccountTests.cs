/*
 * Covers a server that is missing from the beginning and one that vanishes once the form is open.
 * Both must end in the offer to go on without an account, from where the choice of instrument
 * works as usual.
 */
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Tests.Backend;
using Quenta.Tutorial;

namespace Quenta.Tests.Tutorial;

/// <summary>A player who wants an account at the first start.</summary>
public sealed class NewAccountTests : OnlineProgram
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Without_a_server_the_player_starts_without_an_account(bool hadServer)
    {
        // Nothing normally listens on port 1, so a connection is refused quickly.
        const string nowhere = "http://localhost:1";
        if (!hadServer) BackendClient.API_URL = nowhere;
        Headless.Stage.Scenes.Add(new TutorialController());
        Headless.Run(1);
        Headless.Click("Login");
        Headless.Run(.5);
        Headless.Click("Create Account");
        Headless.Run(.5);
        if (hadServer)
        {
            // Only now, so that the form opens with a working server and the sending fails.
            BackendClient.API_URL = nowhere;
            Type("ann@example.org");
            Headless.Press(Key.Enter);
            Type("long enough");
            Headless.Press(Key.Enter);
        }
        // The network answers in its own time, so this waits for the words instead of a fixed
        // time.
        Assert.True(Headless.RunUntil(() => Says("Start without an account. You can create one later in the settings.")));
        Headless.Run(.5);
        Headless.Press(Key.Enter);
        Headless.Run(2);
        Headless.Click("Piano");
        Headless.Run(2);
        Assert.True(Says("Never played"));
        Assert.Equal(Instrument.Piano, VadPlayerPrefs.GetCurrentInstrument());
    }
}
