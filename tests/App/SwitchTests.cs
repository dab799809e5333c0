/*
 * Tests how switches sent by the server as JSON change the static fields of GameSwitch. Apply
 * parses a list and passes a fixed day, and Dispose calls Init so that no later test sees the
 * changed values.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class SwitchTests : IDisposable
{
    public void Dispose() => GameSwitch.Init();

    [Fact]
    public void The_server_changes_only_what_it_names()
    {
        // The text "False" and a plain true both count, while a raidTime of "0" ends up as 600.
        Apply("""{"version":"7","pay":"False","heroroad":true,"raid":1,"raidTime":"0","callmustget":15}""");
        // The unreadable "x" is skipped and leaves 5 and 6. A true for hideSkipADUI stores the
        // day, 20, and a later false does not clear it.
        Apply("""{"randeventid":"5;x;6","storeTips":"none","hideSkipADUI":true}""");
        Assert.Equal(("7", false, true, false), (GameSwitch._strSwitchVersion, GameSwitch._bSwitchPay, GameSwitch._bSwitchRoadOfHero, GameSwitch._bSwitchRaid));
        Assert.Equal((600u, 15), (GameSwitch._raidTime, GameSwitch._nCallSlotMustGet));
        Assert.Equal((40100000u, 20u), (GameSwitch._storeTipsID, GameSwitch._hideSkipADUI));
        Assert.Equal([5, 6], GameSwitch._ListRandEventID);
        Assert.True(GameSwitch._bSwitchPetChip);

        Apply("""{"hideSkipADUI":false}""");
        Assert.Equal(20u, GameSwitch._hideSkipADUI);

        GameSwitch.Init();
        Assert.Equal((true, "", 20), (GameSwitch._bSwitchPay, GameSwitch._strSwitchVersion, GameSwitch._nCallSlotMustGet));
    }

    static void Apply(string list) => GameSwitch.Apply((JsonObject)JsonNode.Parse(list)!, today: 20);
}
