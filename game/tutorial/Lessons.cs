/*
 * Decides which advice is due at a given moment. Each entry of the table ties a window to an
 * optional condition and mostly to a target for the pointer. The conditions are built from the
 * small helpers below it, which read the current run, the map and the hero afresh at each call, so
 * the class holds no changing state. Whether a lesson was read is kept in Player._uLearnFlag under
 * the lesson's number, and some lessons also hand the hero a gift.
 */
using static Gloamhold.eBlockFuncType;
using static Gloamhold.eItemEffectType;

namespace Gloamhold;

/// <summary>All lessons. If several are due, the first one is shown.</summary>
public static class Lessons
{
    /// <summary>
    /// Icons of the speakers that occur in several lessons. A lesson that sets no Face is spoken by
    /// "wick", the default in Lesson.
    /// </summary>
    const string Berta = "berta", Dob = "dob", Nana = "nanaburr", Fanfare = "fanfare";
    const uint LastBeginnerLayer = 10; // the last layer on which the player may still lack the basics
    const long FirstPetFood = 300; // pet food for the first training
    const float LowHealthShare = .2f;

    /// <summary>
    /// The order is the priority, so a narrow or urgent condition has to stand before a broad one.
    /// A new hero who is weak in a fight and carries a healing potion matches both 5 and 4; if 4
    /// stood first, the advice to drink would come too late. Some lessons form a chain: 32 leads
    /// from the town to the pets, where 33 goes on, and 34 leads to the mine, where 35 does. A new
    /// entry needs a number that is still free, because two lessons with one number would share
    /// their text and their bit in the save.
    /// </summary>
    public static readonly Lesson[] All =
    [
        // On the first layers
        new(5, typeof(uiGame), static hero => IsFighting && IsWeak(hero) && HasInQuickBar(hero, 0, eItemEffectTypeAddHP, eItemEffectTypeAddHPPercent)) { TargetPath = "uiGame/quick0", HoldsFight = true, GamepadText = "@padPotion" },
        new(3, typeof(uiGame), static hero => IsFighting && IsNew(hero) && hero.LacksMana && HasInQuickBar(hero, 1, eItemEffectTypeAddMP, eItemEffectTypeAddMPPercent)) { TargetPath = "uiGame/quick1", HoldsFight = true, GamepadText = "@padMana" },
        new(14, typeof(uiGame), static hero => IsFighting && hero.GetPlayerSkill().GetActiveSkillByIdx(0)?.CanCast() == true) { TargetPath = "uiGame/Skills/icon", HoldsFight = true, GamepadText = "@padSkill" },
        new(4, typeof(uiGame), static hero => IsFighting && IsNew(hero)) { TargetPath = "uiGame/Health" },
        new(27, typeof(uiGame), static hero => IsExploring && IsWeak(hero) && HasInQuickBar(hero, 0, eItemEffectTypeAddHP, eItemEffectTypeAddHPPercent)) { TargetPath = "uiGame/quick0", GamepadText = "@padDrinkFirst" },
        new(15, typeof(uiGame)) { TargetPath = "uiNotify/NewGear" },
        new(9, typeof(uiGame), static hero => IsExploring && hero._uLeaveAttrPoints.data > 0 && !hero.CanLearnSkill) { TargetWindow = typeof(uiPlayerInfo) },
        new(11, typeof(uiGame), static hero => IsExploring && hero.CanLearnSkill) { TargetWindow = typeof(uiSkill) },
        new(31, typeof(uiGame), static hero => IsExploring && hero.GetTask().GetCanFinishTaskAmount() > 0 && !HasOpened<uiMission>(hero)) { TargetWindow = typeof(uiMission) },
        new(7, typeof(uiGame), static _ => IsExploring) { TargetPath = "uiGame/Key" },
        new(8, typeof(uiGame), static hero => IsExploring && Enumerable.Range(0, MapLevelConfig.RuneKinds).Any(rune => hero.GetRoleStatus().HasStatus(MapLevelConfig.FirstRune + (uint)rune))),
        new(6, typeof(uiGame), IsNew) { TargetBlock = eBFTypeChest },
        new(17, typeof(uiGame)) { TargetBlock = eBFTypeMonsterRare },
        new(18, typeof(uiGame)) { TargetBlock = eBFTypeMonsterKey },
        new(16, typeof(uiGame)) { TargetBlock = eBFTypeMonsterElite },
        new(25, typeof(uiGame)) { TargetBlock = eBFTypeMonsterDoor },
        new(26, typeof(uiGame), static hero => IsNew(hero) && CanGoDown) { TargetBlock = eBFTypeTransformPort },
        new(29, typeof(uiGame), static hero => IsExploring && hero.GetItemPackage().GetEmptySlotAmount() == 0) { TargetWindow = typeof(uiBackPackage) },
        new(30, typeof(uiGame), static hero => hero.GetMaxMapLev() > SmithLayer && !hero.IsLearn(20) && CanGoDown) { TargetPath = "uiGame/Home" }, // 20 leads to the smithy in the town
        new(53, typeof(uiGame), static hero => IsExploring && GameApplication.Instance.GetGameMap() is { } map && hero.HasMineLevel(map.Layer)) { Face = Dob },
        new(51, typeof(uiGame), static hero => IsExploring && GameApplication.Instance.GetGameMap() is { IsDark: true }),
        new(28, typeof(uiTip), static hero => hero.GetHp() == 0),

        // In the hero's windows
        new(10, typeof(uiPlayerInfo), static hero => hero._uLeaveAttrPoints.data > 0) { TargetPath = "uiPlayerInfo/Point0/add" },
        new(47, typeof(uiPlayerInfo)) { TargetWindow = typeof(uiSnapshot) },

        // In the town
        new(2, typeof(uiHome), static hero => hero is { HasName: true, _uExploreTimes.data: 0 }) { TargetPath = "uiHome/Down" },
        new(20, typeof(uiHome), static hero => hero.GetMaxMapLev() >= SmithLayer) { TargetWindow = typeof(uiBlacksmith), Face = Berta },
        new(32, typeof(uiHome), static hero => GetUntrainedPet(hero) is not null) { TargetWindow = typeof(uiPet), Face = Nana },
        new(34, typeof(uiHome), static hero => hero.Mines[0]._uMineFieldAmount > 0 && hero.GetEmpolyWorkerTotal() == 0 && hero.GetMoney() > hero.GetWorkerPrice()) { TargetWindow = typeof(uiMine), Face = Dob },
        new(43, typeof(uiWhereTo), static hero => hero.HaveMonsterCardToGet()) { TargetWindow = typeof(uiMonsterCard) },
        new(52, typeof(uiWhereTo), static hero => hero._uExploreTimes.data > 0 && DataManager.Instance().GetCurEvents().Any(static dungeonEvent => dungeonEvent._eEventType == eEventType.eEventDropItem)) { TargetWindow = typeof(uiEvent) },
        new(12, typeof(uiHome), static hero => hero._uExploreTimes.data > 0 && !HasOpened<uiStorePackage>(hero)) { TargetWindow = typeof(uiStorePackage), Face = "snapchest" },
        new(45, typeof(uiWhereTo), static hero => hero.GetMaxMapLev() >= DataManager.Instance().GetGameConfig()._UnLockArtifact.data) { TargetWindow = typeof(uiSlot), Face = "wheel", Gift = static hero => hero._lastArtifactFreeTime.data = 0 }, // makes a draw free
        new(58, typeof(uiWhereTo)) { TargetWindow = typeof(uiWorldMineWar), Face = Dob },
        new(13, typeof(uiHome), static hero => hero.IsArenaOpen && !HasOpened<uiArena>(hero)) { TargetPath = "uiHome/Arena", Face = Fanfare },
        new(55, typeof(uiHome), static hero => !HasOpened<uiTowerPve>(hero) && hero.GetItemPackage().GetEmptySlotAmount() > 0) { TargetWindow = typeof(uiPveCenter) },
        new(54, typeof(uiHome)) { TargetPath = "uiHome/Games" },
        new(46, typeof(uiSelectArena)) { TargetPath = "uiSelectArena/Summit", Face = Fanfare },
        new(48, typeof(uiSelectLevel), static hero => DataManager.Instance()._dicSpecialLevelData.Values.Any(hero.CanEnterRace)) { TargetWindow = typeof(uiRaces) },
        new(44, typeof(uiMission), static hero => !HasOpened<uiExplore>(hero)) { TargetWindow = typeof(uiExplore) },

        // At the smith's; each of these lessons also opens its bench for the hero
        new(22, typeof(uiBlacksmith)) { TargetWindow = typeof(uiEquipmentEmbed), Face = Berta },
        new(23, typeof(uiBlacksmith)) { TargetWindow = typeof(uiEquipmentRecast), Face = Berta },
        new(21, typeof(uiBlacksmith)) { TargetWindow = typeof(uiEquipmentDemon), Face = Berta },
        new(36, typeof(uiBlacksmith)) { TargetWindow = typeof(uiEquipmentAlchemy), Face = Berta },
        new(24, typeof(uiEquipmentAddon), static _ => uiManager.Instance.Of<uiEquipmentAddon>().CanImproveChosen) { TargetPath = "uiEquipmentAddon/Make", Face = Berta, KeepsTextAway = true },

        // In other windows
        new(33, typeof(uiPet), static hero => GetUntrainedPet(hero) is not null) { TargetPath = "uiPet/Train", Face = Nana, Gift = GiveFirstPetFood },
        new(49, typeof(uiPet), static hero => hero._dicRide.Count > 0) { TargetPath = "uiPet/Rides", Face = Nana },
        new(50, typeof(uiPet), static hero => hero._dicRide.Values.Any(static ride => ride.CanStepUp())) { TargetPath = "uiPet/Rides", Face = Nana },
        new(56, typeof(uiTrainPve)) { Face = "ladder" },
        new(57, typeof(uiArtifact), static hero => hero._Artifact is null) { TargetPath = "uiArtifact/Carry", Face = "artifacts" },
        new(38, typeof(uiStorePackage), static hero => hero.GetMaxMapLev() >= Openings.LayerOf(eUIGameWndType.eDialogEquipmentAlchemyType)) { Face = "snapchest" },
        new(35, typeof(uiMine), static hero => hero.Mines[0]._uMineFieldAmount > 0 && hero.GetEmpolyWorkerTotal() == 0) { TargetPath = "uiMine/Hire", Face = Dob },
    ];

    /// <summary>True during a fight. After its last blow, advice is useless.</summary>
    static bool IsFighting => GameApplication.Instance.Run?.Fight is { Enabled: true };

    /// <summary>
    /// Without a run, as with a run that has a fight, this is false. It is not the opposite of
    /// IsFighting: while a fight is still set but no longer enabled, both are false, and lessons
    /// that need either one have to wait.
    /// </summary>
    static bool IsExploring => GameApplication.Instance.Run is { Fight: null };

    /// <summary>True if the hero can reach the way down without a key and without a fight. Then he can also go home without a loss.</summary>
    static bool CanGoDown => GameApplication.Instance.Run is { Map: { IsWayOpen: true } map, At: var at }
        && map.Blocks.FirstOrDefault(static block => block.Kind == eBFTypeTransformPort) is { } portal && map.IsReachableWithoutFight(at, (portal.X, portal.Y));

    /// <summary>
    /// Lesson 20 is due as soon as the hero has reached this layer, lesson 30 only beyond it. If
    /// the smithy opened at layer 5, a deepest layer of 5 would be enough for 20, while 30 would
    /// need 6 and an unread 20.
    /// </summary>
    static uint SmithLayer => Openings.LayerOf(eUIGameWndType.eDialogBlacksmithType);

    /// <summary>
    /// Goes by the deepest layer ever reached, not by the present one: a hero with 10 is still new,
    /// one with 11 is not, even if he walks on layer 1 again.
    /// </summary>
    static bool IsNew(Player hero) => hero.GetMaxMapLev() <= LastBeginnerLayer;

    /// <summary>
    /// A dead hero does not count as weak, since a potion is no longer the right advice; lesson 28
    /// covers 0 health. The limit itself is included: a rate of 0.2 is weak, 0.21 is not.
    /// </summary>
    static bool IsWeak(Player hero) => hero.GetHp() > 0 && hero.GetHpRate() <= LowHealthShare;

    /// <summary>True if the slot of the quick bar to which the lesson points has one of these potions.</summary>
    static bool HasInQuickBar(Player hero, int place, params ReadOnlySpan<eItemEffectType> potions)
    {
        // The buffer has room for the whole bar, because FillQuickBar fills all places at once.
        // The place asked for must be below QuickSlots; the lessons use 0 and 1, matching quick0
        // and quick1 in their target paths.
        Span<uint> places = stackalloc uint[Player.QuickSlots];
        hero.FillQuickBar(places);
        // A place whose id has no item data gives false, and so does an item with another effect.
        // A mana potion in place 0 therefore does not set off lesson 5, whose pointer would lead
        // to the wrong thing.
        return DataManager.Instance().GetItemData(places[place]) is { } thing && potions.Contains(thing._effectType);
    }

    /// <summary>
    /// The hero remembers windows by the type in their Window attribute, so T is translated into
    /// that first. A window class without the attribute counts as not opened, and a lesson that
    /// asks for !HasOpened would then stay due until it is read.
    /// </summary>
    static bool HasOpened<T>(Player hero) where T : uiGameWnd => uiManager.AttributeOf(typeof(T)) is { } place && hero.HasSeen(place.Type);

    /// <summary>Returns the hero's first pet if it has moved in and has never been trained; null if not.</summary>
    static Pet? GetUntrainedPet(Player hero) => hero is { Newcomers.Count: 0, _listPet: [{ } first, ..] } && first._arrTrainTimes[0] == 0 ? first : null;

    /// <summary>
    /// Comes with lesson 33, which points at the button for training, so that the hero has the food
    /// to follow the advice.
    /// </summary>
    static void GiveFirstPetFood(Player hero)
    {
        // The food is a full portion and not a top-up: a hero with 299 ends up with 599, while one
        // with 300 gets nothing.
        if (hero.GetPetFood() < FirstPetFood)
            hero.GetReward(Resource.PetFood, FirstPetFood, "Help_ShowWnd.Show");
    }
}
