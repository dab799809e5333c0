namespace Gloamhold;

// What the game knows. The loading fills it, and nobody changes it after that.
public sealed partial class DataManager
{
    const int MostLevels = 200;

    GameConfig? _gameconfig;

    public readonly KeyedList<uint, ItemData> _arrItemData = new(static item => item._id);
    public readonly KeyedList<uint, StatusData> _arrStatusData = new(static status => status._id);
    public readonly KeyedList<uint, SkillData> _arrSkillData = new(static skill => skill._id);
    public readonly KeyedList<uint, MonsterData> _arrMonsterData = new(static monster => monster._id);
    public readonly KeyedList<uint, DropTableData> _arrDropTableData = new(static drop => drop._id);
    public readonly KeyedList<uint, DropTableGroupData> _arrDropTableGroupData = new(static group => group._idGroup);
    public readonly KeyedList<uint, RandomAttrData> _arrRandomAttrData = new(static attr => attr._uLev);
    public readonly KeyedList<(uint Slot, uint Level), StrengthenData> _arrStrengthenData = new(static data => (data._idGroup, data._uLev));
    public readonly KeyedList<(uint Slot, uint Level), DemonData> _arrDemonData = new(static data => (data._idGroup, data._uLev));
    public readonly KeyedList<(uint Suit, uint Pieces), SuitData> _arrSuit = new(static suit => (suit._id, suit._count));
    public readonly KeyedList<uint, RebuildData> _arrRebuildData = new(static data => data._idOrder);
    public readonly KeyedList<(uint Recipe, uint Base), RecipeData> _arrRecipeData = new(static recipe => (recipe._idRecipe, recipe._idBaseItem));
    public readonly KeyedList<uint, PetData> _arrPetData = new(static pet => pet._id);
    public readonly KeyedList<(uint Step, uint Star, uint Corner), WingData> _arrWingData = new(static wing => (wing._idLevel, wing._uStarLevel, wing._uCornerLevel));
    public readonly KeyedList<uint, CHeaderBoard> _ListHeaderBoard = new(static board => board._uID);
    public readonly KeyedList<uint, CMonsterCardData> _ListMonsterCardData = new(static card => card._uMonstID);
    public readonly List<StrengthenAddonData> _arrStrengthenAddonData = [];
    public readonly List<GiftBoxData> _arrGiftBoxData = [];
    public readonly List<PVPRewardData> _arrPVPReward = [];
    public readonly List<TowerPveData> _arrTowerPveData = [];
    public readonly List<CTipsData> _ListTipsData = [];
    public readonly List<CReChangePacket> _ListReChangeData = [];
    public readonly List<PopularData> _arrPopularTasks = [];
    public readonly List<CallBoxData> _arrCallBoxData = [];
    public readonly List<CallData> _arrCallData = [];
    public readonly List<CallShopData> _arrCallShopData = [];
    public readonly List<TopBattleShopData> _arrTopBattleShopData = [];

    public readonly Dictionary<uint, RightData> _dicRightData = [];
    public readonly Dictionary<uint, SkillData> _dicSkillDataFix = [];
    public readonly Dictionary<uint, StatusData> _dicStatusDataFix = [];
    public readonly Dictionary<uint, CRightType> _dicRightType = [];
    public readonly Dictionary<uint, AICtrlData> _dicAICtrlData = [];
    public readonly Dictionary<uint, LayerRichData> _dicLayerRichData = [];
    public readonly Dictionary<uint, SpecialLevelData> _dicSpecialLevelData = [];
    public readonly Dictionary<uint, CVipLevelData> _dicVipLevelData = [];
    public readonly Dictionary<uint, DialyTaskData> _dicDialyTaskData = [];
    public readonly Dictionary<uint, SkinData> _dicSkinData = [];
    public readonly Dictionary<uint, TrainPveData> _dicTrainData = [];
    public readonly LayerEventDic _layerEventDic = new();
    public readonly GiftPointData _giftPointData = new();

    public readonly ArrayTemplate_UINT _arrExp = new(MostLevels); // from level 1 to 2, from 2 to 3 …
    public readonly ArrayTemplate_UINT _arrProduceExp = new(CommonDefine._maxProduceLevel);
    public readonly ArrayTemplate_UINT _arrProduceIronBlockMax = new(CommonDefine._maxProduceLevel);
    public readonly ArrayTemplate_UINT _arrProduceMaterialMax = new(CommonDefine._maxProduceLevel);
    public readonly List<string> _arrBadName = [], _listThanksList = [];
    public readonly List<string> _arrPlayerNameZhA = [], _arrPlayerNameZhB = [], _arrPlayerNameZhC = [];
    public readonly List<string> _arrPlayerNameEnA = [], _arrPlayerNameEnB = [], _arrPlayerNameEnC = [];

    /// <summary>The numbers that balance the game; the usual ones until their table is read.</summary>
    public GameConfig GetGameConfig() => _gameconfig ??= new(new(new("@config", null)));

    bool LoadGameConfigData()
    {
        var rows = new ConfigRows(GameApplication.Instance.LoadCsv("@config"));
        _gameconfig = new(rows);
        return rows.IsValid;
    }

    // One word a row. A blank keeps a row from being empty.
    static bool LoadWords(string table, List<string> words)
    {
        words.Clear();
        return GameApplication.Instance.LoadCsv(table).Read(row =>
        {
            if (row[0] is not " ")
                words.Add(row.Text(0));
        });
    }

    static bool LoadPlayerName(string file, List<string> arr) => Records.Load(file, arr, static row => row.Text(1));

    bool LoadExpData() => GameApplication.Instance.LoadCsv("@exp").Read(row =>
    {
        for (int level = 0; level < Math.Min(GetGameConfig()._maxPlayerLevel, MostLevels); level++)
            _arrExp[level] = row.Uint(level);
    });

    bool LoadProduceData() => GameApplication.Instance.LoadCsv("@produce").Read(row =>
    {
        int level = row.Index - 1;
        if (row.Uint(0) != 0 && level < CommonDefine._maxProduceLevel)
            (_arrProduceExp[level], _arrProduceIronBlockMax[level], _arrProduceMaterialMax[level]) = (row.Uint(1), row.Uint(2), row.Uint(3));
    });
}
