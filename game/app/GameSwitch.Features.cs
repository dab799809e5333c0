namespace Gloamhold;

public static partial class GameSwitch
{
    [SwitchKey("tower")] public static bool _bSwitchTower = true;
    [SwitchKey("train")] public static bool _bSwitchTrain = true;
    [SwitchKey("wooden")] public static bool _bSwitchWooden = true; // the training dummy in the town
    [SwitchKey("pay")] public static bool _bSwitchPay = true; // purchases
    [SwitchKey("pvp")] public static bool _bSwitchPvp = true;
    [SwitchKey("heroroad")] public static bool _bSwitchRoadOfHero; // a new hero's first days
    [SwitchKey("heroroadreward")] public static bool _bSwitchRoadOfHeroReward;
    [SwitchKey("petreward")] public static bool _bSwitchPetReward = true; // the offer of a pet
    [SwitchKey("winglevel")] public static bool _bSwitchWingLevel = true;
    [SwitchKey("gemcompound")] public static bool _bSwitchGemCompound = true;
    [SwitchKey("strengthen")] public static bool _bSwitchStrengThen = true;
    [SwitchKey("recast")] public static bool _bSwitchRecast = true; // rerolling random properties
    [SwitchKey("topbattle")] public static bool _bSwitchTopBattle = true;
    [SwitchKey("embed")] public static bool _bSwitchEmbed = true; // gems in sockets
    [SwitchKey("demon")] public static bool _bSwitchDemon = true; // enchanting
    [SwitchKey("alchemy")] public static bool _bSwitchAlchemy = true;
    [SwitchKey("soulofdust")] public static bool _bSwitchSoulOfDustGet = true; // soul dust for sold items
    [SwitchKey("randevent")] public static bool _bRandEvent = true; // random events on layers
    [SwitchKey("petchip")] public static bool _bSwitchPetChip = true;
    [SwitchKey("raid")] public static bool _bSwitchRaid = true; // sweeping layers offline
    [SwitchKey("card")] public static bool _bSwitchMonsterCard = true; // monster cards; without them no advantage works
    [SwitchKey("addstauts")] public static bool _bSwitchAddStauts = true; // the choice of an advantage on entering a layer
    [SwitchKey("callsolt")] public static bool _bSwitchCallSlot = true; // the summons
    [SwitchKey("artifact")] public static bool _bSwitchArtifact = true;
    [SwitchKey("artifactsolt")] public static bool _bSwitchArtifactSlot = true; // the artifact draw
    [SwitchKey("logres")] public static bool _logres = true; // the log of what the hero gets and pays
    [SwitchKey("skin")] public static bool _skin = true;
    [SwitchKey("snapshot")] public static bool _snapshotSwitch = true; // build presets
    [SwitchKey("ride")] public static bool _rideSwitch = true;
}
