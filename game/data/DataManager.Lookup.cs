/*
 * Finds records of the loaded tables for the rest of the game. Tables kept as lists are asked by
 * id through Of, dictionaries through GetValueOrDefault; a search by another property goes through
 * the records and takes the first match or collects them all. The loaders fill the tables step by
 * step, so a lookup made too early finds nothing, and callers have to handle null. Methods that
 * put records into a caller's list add to it; GetSpecialLevelInfo alone empties it first.
 */
using Gloamhold.Engine;

namespace Gloamhold;

// Records by what they are called. What there isn't gives null.
public sealed partial class DataManager
{
    public ItemData? GetItemData(uint idItem) => _arrItemData.Of(idItem);

    public StatusData? GetStatusData(uint idStatus) => _arrStatusData.Of(idStatus);

    public SkillData? GetSkillData(uint idSkill) => _arrSkillData.Of(idSkill);

    /// <summary>
    /// Unlike the other lookups here, this one logs an error for an unknown id before it returns
    /// null, so it is no quiet test of whether a monster exists.
    /// </summary>
    public MonsterData? GetMonsterData(uint idMonster)
    {
        var monster = _arrMonsterData.Of(idMonster);
        if (monster is null)
            Log.Error($"data is null monster id{idMonster}");
        return monster;
    }

    public DropTableData? GetDropTableData(uint id) => _arrDropTableData.Of(id);

    public DropTableGroupData? GetDropTableGroupData(uint id) => _arrDropTableGroupData.Of(id);

    public PetData? GetPetData(uint id) => _arrPetData.Of(id);

    /// <summary>A pet at its first grade.</summary>
    public PetData? GetPetBaseData(uint upetid) => GetPetData(upetid) is { _uStarLev: 0 } pet ? pet : null;

    public CMonsterCardData? GetMonsterCardDataByMonstID(uint uID) => _ListMonsterCardData.Of(uID);

    /// <summary>
    /// Here uID is the id of the chip, not of the monster. The list is searched for it, and the
    /// first card that names the chip wins.
    /// </summary>
    public CMonsterCardData? GetMonsterCardDataByChipID(uint uID) => _ListMonsterCardData.Find(card => card._uMonstChipID == uID);

    public bool IsMonsterChip(uint uID) => GetMonsterCardDataByChipID(uID) is not null;

    /// <summary>A portrait or a frame. 0 is the one that everybody begins with.</summary>
    public CHeaderBoard? GetHeaderBoard(uint id, bool isFace)
    {
        // Used only for id 0: GetHeaderBoard(0, true) looks up board 1 and GetHeaderBoard(0,
        // false) board 22. With another id isFace has no effect, so (22, true) also looks up 22.
        const uint FirstFace = 1, FirstFrame = 22;
        return _ListHeaderBoard.Of(id != 0 ? id : isFace ? FirstFace : FirstFrame);
    }

    public CHeaderBoard? GetHeaderFrameByIndex(eHeaderType etype, int nIndex) => _ListHeaderBoard.Find(board => board._eType == etype && board._uOrder == nIndex);

    public SkinData? GetSkinData(uint id) => _dicSkinData.GetValueOrDefault(id);

    public RightData? GetRightData(uint id) => _dicRightData.GetValueOrDefault(id);

    public CRightType? GetRightType(int id) => _dicRightType.GetValueOrDefault((uint)id);

    public SkillData? GetSkillDataFix(uint id) => _dicSkillDataFix.GetValueOrDefault(id);

    public StatusData? GetStatusDataFix(uint id) => _dicStatusDataFix.GetValueOrDefault(id);

    public AICtrlData? GetAICtrlData(uint id) => _dicAICtrlData.GetValueOrDefault(id);

    public LayerRichData? GetLayerRichData(uint layer) => _dicLayerRichData.GetValueOrDefault(layer);

    public SpecialLevelData? GetSpecialLevelData(uint id) => _dicSpecialLevelData.GetValueOrDefault(id);

    public CVipLevelData? GetVipLevelData(uint nID) => _dicVipLevelData.GetValueOrDefault(nID);

    public GiftPointData GetGiftPointData() => _giftPointData;

    // By their place in the table.
    public MonsterData? GetMonsterDataByIdx(uint idx) => _arrMonsterData.ElementAtOrDefault((int)idx);

    /// <summary>
    /// Places for GetMonsterDataByIdx run from 0 to one less than this; beyond them it gives null
    /// and logs nothing.
    /// </summary>
    public uint GetMonsterDataAmount() => (uint)_arrMonsterData.Count;

    public SkillData? GetSkilDataByIdx(int idx) => _arrSkillData.ElementAtOrDefault(idx);

    public int GetSkillDataAmount() => _arrSkillData.Count;

    /// <summary>
    /// Goes by place, from 0, and gives null past the end, whereas GetPvpRewardDataByRank searches
    /// by rank and falls back on the last reward.
    /// </summary>
    public PVPRewardData? GetPVPRewardDataByIdx(int idx) => _arrPVPReward.ElementAtOrDefault(idx);

    public CallBoxData? GetCallBoxData(int index) => _arrCallBoxData.ElementAtOrDefault(index);

    // All that have something in common.
    public List<uint> GetSuits(uint suitID) => [.. _arrItemData.Where(item => item._idSuit == suitID).Select(static item => item._id)];

    public void GetPetLevel0Data(List<PetData> _ListPetData) => _ListPetData.AddRange(_arrPetData.Where(static pet => pet._uStarLev == 0));

    /// <summary>
    /// Counts just the records that GetPetLevel0Data adds, so a pet's higher grades don't raise the
    /// number.
    /// </summary>
    public int GetPetNum() => _arrPetData.Count(static pet => pet._uStarLev == 0);

    public void GetHeaderBoardByType(eHeaderType etype, List<CHeaderBoard> _List) => _List.AddRange(_ListHeaderBoard.Where(board => board._eType == etype));

    /// <summary>The special levels that open from one layer to another, both included. The list is emptied first.</summary>
    public void GetSpecialLevelInfo(uint uStartLevel, uint uEndLevel, List<SpecialLevelData> _ListSpecialLevelData)
    {
        _ListSpecialLevelData.Clear();
        _ListSpecialLevelData.AddRange(_dicSpecialLevelData.Values.Where(level => uStartLevel <= level._uUnlockLevel && level._uUnlockLevel <= uEndLevel));
    }

    /// <summary>An item that gives a pet, a portrait or a frame: a second one is of no use.</summary>
    public bool IsReplaceItem(uint uItemID) =>
        GetItemData(uItemID) is { } item && (item._effectType == eItemEffectType.eItemEffectPetItem || item._type == eItemType.eItemTypeHeaderFrame);

    /// <summary>The room in the bag that such rewards take.</summary>
    public static int NeedEmptySlotAmount(ArrayTemplate_UINT arritem)
    {
        // Counts entries, not pieces: an id above _CalcuteMaxItemID takes one slot, and an id
        // equal to the limit or below takes none. Three entries with two above the limit give 2.
        int slots = 0;
        for (int i = 0; i < arritem.Length; i++)
            if (arritem[i] > CommonDefine._CalcuteMaxItemID)
                slots++;
        return slots;
    }

    /// <summary>The floor plan of a layer, or null.</summary>
    public static CsvReader? LoadMapSceneCfg(int idScene, bool special) =>
        GameApplication.Instance.LoadCsv($"{(special ? "@special_scene" : "@scene")} ({idScene})") is var plan && plan.isValid() ? plan : null;
}
