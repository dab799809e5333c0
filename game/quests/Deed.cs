namespace Gloamhold;

/// <summary>
/// Something that a hero does and that missions, daily tasks, achievements or the explorer pass may count.
/// It is reported with <see cref="Player.Did"/>; <see cref="Tally"/> says what counts it.
/// </summary>
public enum Deed
{
    // Days and values reached
    CameToday, SetOut, ReachedLayer, ReachedLevel, ReachedPower, ReachedStrength, ReachedIntellect, ReachedAgility, ReachedVitality,

    // Fights; a kill comes with the monster's view id
    WonFight, WonBossFight, WonDailyBossFight, Killed, KilledCommon, KilledGilded, KilledElite, KilledBoss, Died, RoseAfterFall,

    // On a layer
    FoundGold, OpenedMoneyBag, BrokeThing, FoundRune, OpenedHiddenRoom, OpenedDoor,
    OpenedChest, OpenedPlainChest, OpenedSilverChest, OpenedGoldChest, OpenedJewelChest, OpenedFriendsChest, WonStar,

    // Items; a new item or a worn suit comes with its id
    GotItem, WoreSuit, DrankHealth, DrankMana, SoldGear, ExtendedBag, ExtendedStorage,
    Strengthened, StrengthenedTo, StrengthenedToTop, Enchanted, OpenedSocket, SetJewel, Recast, MergedJewels,

    // Learning and growing
    GavePoints, LearnedSkill, FedPet, RaisedWings, SpentEnergy,

    // In the town
    RefreshedShop, Bought, BoughtInShop, TookPack, Summoned, SpunWheel,

    // Mines; a mine that was won comes with its layer. The four kinds are in the order of eMineType.
    MinedIron, MinedCopper, MinedSilver, HiredMiner, UpgradedMine, WonGoldMine, WonIronMine, WonCopperMine, WonSilverMine, WonMineWarGold, FoughtWorldMineWar,

    // Against rivals
    StartedDuel, FinishedDuel, TookArenaReward, ReachedRank, StartedTowerFight, WonTowerFight,
}
