namespace Gloamhold;

/// <summary>Knows in which windows something free waits for the hero. The buttons that lead there then show a dot. An offer or a price doesn't count.</summary>
static class News
{
    static readonly Dictionary<Type, Func<Player, bool>> _checks = new()
    {
        [typeof(uiArena)] = static hero => hero.HasArenaReward,
        [typeof(uiBlacksmith)] = static _ => HasReachableNews(typeof(uiEquipmentEmbed)),
        [typeof(uiMine)] = static hero => hero.GetMineTotalWorker() > 0 && hero.Mines.Any(static mine => mine.HasRoomForMiner) || HasReachableNews(typeof(uiMineWar)) || HasReachableNews(typeof(uiWorldMineWar)),
        [typeof(uiMineWar)] = static hero => hero._mineWar.HasNews,
        [typeof(uiWorldMineWar)] = static hero => hero._worldMineWar.HasNews,
        [typeof(uiPlayerInfo)] = static hero => hero._uLeaveAttrPoints.data > 0 || HasNews(typeof(uiPlayerSkin)),
        [typeof(uiPlayerSkin)] = static hero => hero.CanChangeSkin && DataManager.Instance()._dicSkinData.Values.Any(hero.CanTakeSkin),
        [typeof(uiWhereTo)] = static _ => uiWhereTo.LinkedWindows.Except(uiHome.AnnouncedWindows).Any(HasReachableNews),
        [typeof(uiSelectLevel)] = static hero => hero.IsLayerChestOpen || hero.HasRacePrize,
        [typeof(uiRaces)] = static hero => hero.HasRacePrize,
        [typeof(uiSkill)] = static hero => hero.CanLearnSkill || HasReachableNews(typeof(uiTalent)),
        [typeof(uiTalent)] = static hero => hero.CanLearnTalent,
        [typeof(uiPveCenter)] = static _ => HasReachableNews(typeof(uiTowerPve)),
        [typeof(uiTowerPve)] = static hero => hero.TowerChests is { OpenedCount: 0 },
        [typeof(uiPet)] = static hero => hero.HasDenGift,
        [typeof(uiBackPackage)] = static hero => hero.BetterGear.Any(),
        [typeof(uiMonsterCard)] = static hero => hero.HaveMonsterCardToGet(),
        [typeof(uiEvent)] = uiEvent.HasTip,
        [typeof(uiShop)] = static hero => hero.HasShopGift,
        [typeof(uiVipStore)] = static hero => hero.HasStoreGift(),
        [typeof(uiVipLevels)] = static hero => hero.NextVipLevel is not null,
        [typeof(uiRechangePacket)] = static hero => hero.HasVipGift,
        [typeof(uiLoginReward)] = static hero => hero.CanSignIn || hero.CanTakeSignInStep,
        [typeof(uiSlot)] = static hero => hero.HasFreeDraw,
        [typeof(uiMail)] = static hero => hero.WaitingMails.Any(),
        [typeof(uiBoard)] = static hero => hero.Notice is not null || hero.Meal.Count > 0 || DataManager.Instance().GetShowAnnounce() is not null,
        [typeof(uiPopular)] = static hero => hero.HasFriendPrize,
        [typeof(uiMonsterAttack)] = static _ => DataManager.Instance()._monsterAttack is { CurBossHp: > 0, FightsLeft: > 0 } boss && boss.IsHere(GameApplication.Instance.GetServerTime()),
        [typeof(uiSealedLand)] = static _ => DataManager.Instance()._sealedLand is { } land && land.IsOpen(GameApplication.Instance.GetServerTime()) && (land.HasChest || land.HasFight),
        [typeof(uiEquipmentEmbed)] = static hero => hero.HasJewelToSet,
        [typeof(uiRoadOfHero)] = static hero => hero.HasRoadReward,
        [typeof(uiMission)] = static hero => hero.GetTask().GetCanFinishTaskAmount() > 0 || !GameApplication.Instance.IsInGame && hero.GetDialyTask().HasTips,
        [typeof(uiExplore)] = static hero => hero.GetExploreTask().HaveReward(),
        [typeof(uiAchievement)] = static hero => hero.GetArchievement().GetCanFinishArchievementAmount() > 0,
    };

    /// <summary>Returns the windows behind the signpost or the smithy, which unlock at different depths; none for other windows.</summary>
    static IEnumerable<Type> LinkedWindowsOf(Type window) => window == typeof(uiWhereTo) ? uiWhereTo.LinkedWindows
        : window == typeof(uiBlacksmith) ? [typeof(uiEquipmentAddon), typeof(uiEquipmentEmbed), typeof(uiEquipmentRecast), typeof(uiEquipmentDemon), typeof(uiEquipmentAlchemy)] : [];

    /// <summary>True if the window, or one behind it, has opened and the hero hasn't been there since.</summary>
    public static bool IsNewlyOpened(Type window) => Door.LayerOf(window) > 1 && Door.IsOpenTo(window) && GameApplication.Instance.GetPlayer()?.HasSeen(uiManager.AttributeOf(window)!.Type) == false
        || LinkedWindowsOf(window).Any(IsNewlyOpened);

    public static bool HasNews(Type window) => GameApplication.Instance.GetPlayer() is { } hero && _checks.TryGetValue(window, out var check) && check(hero);

    /// <summary>True if something waits in the window or behind one of its tabs. A tab itself uses <see cref="HasNews"/>.</summary>
    public static bool HasNewsWithTabs(Type window) => HasNews(window) || TabRows.TabsBehind(window).Any(HasReachableNews);

    /// <summary>True if something waits in the window and the hero can enter it.</summary>
    public static bool HasReachableNews(Type window) => HasNews(window) && Door.IsOpenTo(window);
}
