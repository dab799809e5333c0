namespace Gloamhold;

/// <summary>What waits behind the doors to other windows: a dot on the door tells of it.</summary>
static class News
{
    static readonly Dictionary<Type, Func<Player, bool>> _all = new()
    {
        [typeof(uiArena)] = static hero => hero.HasArenaReward,
        [typeof(uiBlacksmith)] = static hero => Behind(typeof(uiEquipmentAddon)) || Behind(typeof(uiEquipmentEmbed)) || Behind(typeof(uiEquipmentDemon)),
        [typeof(uiEquipmentAddon)] = static hero => AnyPlace(hero.CanStrengthen),
        [typeof(uiEquipmentDemon)] = static hero => AnyPlace(hero.CanEnchant),
        [typeof(uiMine)] = static hero => hero.Mines.Any(mine => mine.IsFull || hero.GetMineTotalWorker() > 0 && mine.HasPlace) || Behind(typeof(uiMineWar)) || Behind(typeof(uiWorldMineWar)),
        [typeof(uiMineWar)] = static hero => hero._mineWar.HasNews,
        [typeof(uiWorldMineWar)] = static hero => hero._worldMineWar.HasNews,
        [typeof(uiPlayerInfo)] = static hero => hero._uLeaveAttrPoints.data > 0 || Behind(typeof(uiPlayerSkin)),
        [typeof(uiPlayerSkin)] = static hero => hero.CanChangeSkin && DataManager.Instance()._dicSkinData.Values.Any(hero.CanTakeSkin),
        [typeof(uiSelectLevel)] = static hero => hero.IsLayerChestOpen || uiRaces.HasPrize(hero),
        [typeof(uiRaces)] = uiRaces.HasPrize,
        [typeof(uiSkill)] = static hero => uiSkill.CanLearn(hero),
        [typeof(uiTalent)] = static hero => uiTalent.CanLearn(hero),
        [typeof(uiPet)] = static hero => hero.HasPetToGet || hero._listPet.Exists(pet => pet.CanClimb && hero.GetItemAmount(Resource.PetBalls) >= pet.GetUpgradeColorConsume()),
        [typeof(uiBackPackage)] = static hero => uiBackPackage.Reach(hero).Any(item => item._itemData!._uUseLimitLevel <= hero.GetLevel() && ItemSlots.IsBetter(item)),
        [typeof(uiArtifact)] = static hero => hero._Artifact?._data is { } kind && (hero.GetArtifactStarPrice(kind) <= hero.GetItemAmount(kind._chipID) || hero.GetArtifactLevelPrice(kind) <= hero.GetItemAmount(Resource.ArtifactLvGems)),
        [typeof(uiMonsterCard)] = static hero => hero.HaveMonsterCardToGet(),
        [typeof(uiEvent)] = uiEvent.HasTip,
        [typeof(uiVipStore)] = static hero => hero.HasStoreGift(),
        [typeof(uiVipLevels)] = static hero => hero.NextVipLevel is not null,
        [typeof(uiRechangePacket)] = static hero => hero.GetVipGiftWay().Left == 0,
        [typeof(uiLoginReward)] = uiLoginReward.IsNew,
        [typeof(uiSlot)] = uiSlot.HasGift,
        [typeof(uiMail)] = static hero => hero.HasNeverGetItemMail(),
        [typeof(uiEquipmentEmbed)] = static hero => hero.HasJewelToSet,
        [typeof(uiRoadOfHero)] = static hero => hero.HasRoadReward,
        [typeof(uiMission)] = static hero => hero.GetTask().GetCanFinishTaskAmount() > 0 || !GameApplication.Instance.IsInGame && hero.GetDialyTask().HasTips,
        [typeof(uiExplore)] = static hero => hero.GetExploreTask().HaveReward(),
        [typeof(uiAchievement)] = static hero => hero.GetArchievement().GetCanFinishArchievementAmount() > 0,
    };

    public static bool Behind(Type window) => GameApplication.Instance.GetPlayer() is { } hero && _all.TryGetValue(window, out var waits) && waits(hero);

    static bool AnyPlace(Func<uint, bool> can)
    {
        for (uint place = 0; place < (uint)UIEquipmentType.eEquipMax; place++)
            if (can(place))
                return true;
        return false;
    }
}
