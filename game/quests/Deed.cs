namespace Gloamhold;

/// <summary>
/// What a hero does that missions, daily tasks, achievements and the explore pass count.
/// Whoever lets him do it says so with <see cref="Player.Did"/>, and knows nothing of who counts.
/// </summary>
public enum Deed
{
    // Days and depths
    CameToday, SetOut, ReachedLayer, ReachedLevel, ReachedPower, ReachedStrength, ReachedIntellect, ReachedAgility, ReachedVitality,

    // Among foes; of a kill, its view is told
    WonFight, WonBossFight, BeatHost, Killed, KilledCommon, KilledGilded, KilledElite, KilledBoss, Died, Rose,

    // On a layer
    FoundGold, OpenedPurse, BrokeThing, FoundRune, OpenedHiddenRoom, OpenedDoor,
    OpenedChest, OpenedPlainChest, OpenedSilverChest, OpenedGoldChest, OpenedJewelChest, OpenedFriendsChest, WonStar,

    // With his things; of what he got or wears, its id is told
    Got, WoreSuit, DrankHealth, DrankMana, SoldGear, ExtendedBag, ExtendedStorage,
    Strengthened, StrengthenedTo, StrengthenedToTop, Enchanted, OpenedSocket, SetJewel, Recast, MergedJewels,

    // Learning and growing
    GavePoints, LearnedSkill, FedPet, RaisedWings, SpentEnergy,

    // In the town
    RefreshedShop, Bought, BoughtInShop, TookPack, Summoned, SpunWheel,

    // Mines; of one that he won, its layer is told
    MinedIron, MinedCopper, MinedSilver, HiredMiner, UpgradedMine, WonGoldMine, WonIronMine, WonCopperMine, WonSilverMine, WonMineWarGold, FoughtWorldMineWar,

    // Against others
    StartedDuel, FinishedDuel, TookArenaReward, ReachedRank, StartedTowerFight, WonTowerFight,
}
