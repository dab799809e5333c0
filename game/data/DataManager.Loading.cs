using Gloamhold.Engine;

namespace Gloamhold;

// All tables are read when the game starts: one step a frame, so that the picture goes on.
public sealed partial class DataManager
{
    const int Steps = 57;

    /// <summary>Which step reads what, and what the log says if it can't. A table without a loader waits for the room that uses it.</summary>
    static readonly (int Step, string Table, Func<DataManager, bool>? Load, string Failure)[] _steps =
    [
        (1, "@config", static data => data.LoadGameConfigData(), "LoadGameConfigData failed!"),
        (1, "@badname", static data => LoadWords("@badname", data._arrBadName), "LoadBadNameData failed!"),
        (1, "@thankslist", static data => LoadWords("@thankslist", data._listThanksList), "LoadThanksListData failed!"),
        (2, "@gametext", static data => data.LoadGameText(), "LoadGameText failed!"),
        (3, "@exp", static data => data.LoadExpData(), "LoadExpData failed!"),
        (4, "@item", static data => ItemData.Load(data._arrItemData), "LoadItemData failed!"),
        (5, "@status", static data => StatusData.LoadStatusData(data._arrStatusData), "LoadStatusData failed!"),
        (6, "@skill", static data => SkillData.Load(data._arrSkillData), "LoadSkillData failed!"),
        (7, "@monster", static data => MonsterData.Load(data._arrMonsterData), "LoadMonsterData failed!"),
        (8, "@droptable", static data => DropTableData.Load(data._arrDropTableData), "LoadDropTableData failed!"),
        (8, "@droptablegroup", static data => DropTableGroupData.Load(data._arrDropTableGroupData), "LoadDropTableGroupData failed!"),
        (9, "@achievement", null, "LoadAchievementData failed!"),
        (10, "@task", null, "LoadTaskData failed!"),
        (11, "@randomattr", static data => RandomAttrData.Load(data._arrRandomAttrData), "LoadRandomAttrData failed!"),
        (12, "@strengthen", static data => StrengthenData.LoadStrengthenData(data._arrStrengthenData), "LoadStrengthenData failed!"),
        (13, "@mine", null, "LoadMineData failed!"),
        (14, "@recipe", static data => RecipeData.Load(data._arrRecipeData), "LoadRecipeData failed!"),
        (15, "@produce", static data => data.LoadProduceData(), "LoadProduceData failed!"),
        (16, "@shop", null, "shop.txt failed!"),
        (17, "@ruled", null, "LoadRuledData failed!"),
        (18, "@pvpreward", static data => PVPRewardData.Load(data._arrPVPReward), "LoadPvpRewardData failed!"),
        (19, "@giftbox", static data => GiftBoxData.Load(data._arrGiftBoxData), "LoadGiftBoxData failed!"),
        (20, "@towerpve", static data => TowerPveData.Load(data._arrTowerPveData), "LoadTowerPveData failed!"),
        (21, "@pet", static data => PetData.Load(data._arrPetData), "LoadPetData failed!"),
        (21, "@wing", static data => WingData.Load(data._arrWingData), "LoadWingata failed!"),
        (22, "@tips", static data => CTipsData.Load(data._ListTipsData), "LoadTipsData failed!"),
        (23, "@vipgift", static data => CReChangePacket.Load(data._ListReChangeData), "ReChangePacket failed!"),
        (24, "@layerevent", static data => data._layerEventDic.Load(), "Load layerevent.txt failed!"),
        (25, "@headerboard", static data => CHeaderBoard.Load(data._ListHeaderBoard), "LoadHeaderIconBoard failed!"),
        (26, "@exploretask", null, "Load explortask.txt failed!"),
        (27, "@explorelevel", null, "Load explorelevel.txt failed!"),
        (28, "@skill_point", static data => data._giftPointData.Load(), "Load skill_point.txt failed!"),
        (29, "@right", static data => RightData.Load(data._dicRightData), "Load right.txt failed!"),
        (30, "@right_skill", static data => SkillDataRight.LoadSkillDataFix(data._dicSkillDataFix), "Load right_skill.txt failed!"),
        (31, "@right_status", static data => StatusDataRight.LoadStatusDataFix(data._dicStatusDataFix), "Load right_status.txt failed!"),
        (32, "@strengthen_addon", static data => StrengthenAddonData.Load(data._arrStrengthenAddonData), "Load strengthen_addon.txt failed!"),
        (33, "@suit", static data => SuitData.Load(data._arrSuit), "Load suit.txt failed!"),
        (34, "@popular", static data => PopularData.Load(data._arrPopularTasks), "Load popular.txt failed!"),
        (35, "@demon", static data => DemonData.Load(data._arrDemonData), "Load demon.txt failed!"),
        (36, "@rebuild", static data => RebuildData.Load(data._arrRebuildData), "Load alchemy.txt failed!"),
        (38, "@monstercard", static data => CMonsterCardData.Load(data._ListMonsterCardData), "LoadMonsterCardData failed!"),
        (40, "@player_name_zh_a", static data => LoadPlayerName("@player_name_zh_a", data._arrPlayerNameZhA), "LoadPlayerName failed!"),
        (40, "@player_name_zh_b", static data => LoadPlayerName("@player_name_zh_b", data._arrPlayerNameZhB), "LoadPlayerName failed!"),
        (40, "@player_name_zh_c", static data => LoadPlayerName("@player_name_zh_c", data._arrPlayerNameZhC), "LoadPlayerName failed!"),
        (40, "@player_name_en_a", static data => LoadPlayerName("@player_name_en_a", data._arrPlayerNameEnA), "LoadPlayerName failed!"),
        (40, "@player_name_en_b", static data => LoadPlayerName("@player_name_en_b", data._arrPlayerNameEnB), "LoadPlayerName failed!"),
        (40, "@player_name_en_c", static data => LoadPlayerName("@player_name_en_c", data._arrPlayerNameEnC), "LoadPlayerName failed!"),
        (41, "@layerrich", static data => LayerRichData.Load(data._dicLayerRichData), "Load LayerRichData failed!"),
        (42, "@speciallevelsinfo", static data => SpecialLevelData.Load(data._dicSpecialLevelData), "load speciallevelinfo failed!"),
        (43, "@viplevel", static data => CVipLevelData.Load(data._dicVipLevelData), "load viplevel failed!"),
        (44, "@righttype", static data => CRightType.LoadRigthType(data._dicRightType), "Load righttype.txt failed!"),
        (45, "@call_box", static data => CallBoxData.Load(data._arrCallBoxData), "Load call_box.txt failed!"),
        (46, "@call", static data => CallData.Load(data._arrCallData), "Load call.txt failed!"),
        (47, "@call_shop", static data => CallShopData.Load(data._arrCallShopData), "Load call_shop.txt failed!"),
        (48, "@ride", static data => RideData.Load(data._dicRideData), "Load ride.txt failed!"),
        (49, "@ai_ctrl", static data => AICtrlData.Load(data._dicAICtrlData), "Load ai_ctrl.txt failed!"),
        (50, "@dialytask", static data => DialyTaskData.Load(data._dicDialyTaskData), "Load dialytask.txt failed!"),
        (51, "@skin", static data => SkinData.Load(data._dicSkinData), "Load skin.txt failed!"),
        (52, "@trainpve", static data => TrainPveData.Load(data._dicTrainData), "Load trainpve.txt failed!"),
        (53, "@artifact", static data => ArtifactData.Load(data._dicArtifactData), "Load artifact.txt failed!"),
        (54, "@artifactslot", null, "Load artifactslot.txt failed!"),
        (55, "@topbattleshop", static data => TopBattleShopData.Load(data._arrTopBattleShopData), "Load topbattleshop.txt failed!"),
        (56, "the save", static data => data.LoadUserData(), "LoadUserData failed!"),
    ];

    uint _uLoadStep;

    /// <summary>The server's configuration has come. If there is a server, the loading begins only then: it may bring other tables.</summary>
    public bool _bGetWorldCfg { get; set; }

    public bool IsLoadingFinish() => _uLoadStep == Steps;

    /// <summary>From 0 to 1.</summary>
    public float GetLoadingPercent() => (float)_uLoadStep / Steps;

    /// <summary>Does the next step. What can't be read is logged and stays empty; the others go on.</summary>
    public void UpdateLoading()
    {
        if (IsLoadingFinish() || _uLoadStep == 0 && GameApplication.Instance.HasServer && !_bGetWorldCfg)
            return;
        foreach (var (step, table, load, failure) in _steps)
            if (step == _uLoadStep && load is not null)
                Try(table, load, failure);
        if (!IsSaveHeld)
            _uLoadStep++;
    }

    void Try(string table, Func<DataManager, bool> load, string failure)
    {
        try
        {
            if (!load(this))
                Log.Error(failure);
        }
        catch (Exception fault) when (fault is not BundleDamaged)
        {
            Log.Error($"{failure} ({table})", fault);
        }
    }
}
