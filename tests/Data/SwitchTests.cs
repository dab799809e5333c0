/*
 * Checks how GameSwitch reads a JSON list of settings into its static fields. The calls of Apply
 * build on each other: a key that is missing leaves its field as it was. Init puts the defaults
 * back, and Dispose calls it so that other tests don't see the values set here.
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
        Apply("""{"version":"7","mail":"False","heroroad":true,"mine":1,"raidTime":"0","callmustget":15,"wingSUTmin":"15","wingSUTmax":9}""");
        // Two parts are too few for fulladtime, so 5 stays, while the four parts of "3;9;60;1"
        // below give 9 and 60. Of "5;x;6" only the middle part is dropped.
        Apply("""{"fulladtime":"3;9","randeventid":"5;x;6","storeTips":"none","hideSkipADUI":true}""");
        Assert.Equal(("7", false, true, false), (GameSwitch._strSwitchVersion, GameSwitch._bSwitchMail, GameSwitch._bSwitchRoadOfHero, GameSwitch._bSwitchMine));
        Assert.Equal((600u, 15, 15, 16), (GameSwitch._raidTime, GameSwitch._nCallSlotMustGet, GameSwitch._wingStarUploadTimeMin, GameSwitch._wingStarUploadTimeMax));
        Assert.Equal((5u, 40100000u, 20u), (GameSwitch._uFullAdPlayerMap, GameSwitch._storeTipsID, GameSwitch._hideSkipADUI));
        Assert.Equal([5, 6], GameSwitch._ListRandEventID);
        Assert.True(GameSwitch._bSwitchPet);

        Apply("""{"petchipnum":"3;0;6","fulladtime":"3;9;60;1","hideSkipADUI":false}""");
        Apply("""{"petchipnum":"4;8"}""");
        Assert.Equal([4, 8], GameSwitch._ListPetNumVideo);
        // The 20 is the day passed as today, stored when hideSkipADUI was true. A later false
        // doesn't take it back.
        Assert.Equal((9u, 60u, 20u), (GameSwitch._uFullAdPlayerMap, GameSwitch._uFullAdInterval, GameSwitch._hideSkipADUI));

        GameSwitch.Init();
        Assert.Equal((true, "", 9, 5u), (GameSwitch._bSwitchMail, GameSwitch._strSwitchVersion, GameSwitch._wingStarUploadTimeMin, GameSwitch._uFullAdPlayerMap));
    }

    static void Apply(string list) => GameSwitch.Apply((JsonObject)JsonNode.Parse(list)!, today: 20);
}
