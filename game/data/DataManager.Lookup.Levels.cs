using System.Globalization;

namespace Gloamhold;

// Records by a level, a rank or a sum, and what follows from them.
public sealed partial class DataManager
{
    const uint Endless = uint.MaxValue, ProducedEnough = 100000000;
    const float ShownPoint = .001f;

    public StrengthenData? GetStrengthenData(uint type, uint uLev) => _arrStrengthenData.Of((type, uLev));

    public DemonData? GetDemonData(uint type, uint uLev) => _arrDemonData.Of((type, uLev));

    public RebuildData? GetRebuildData(uint order) => _arrRebuildData.Of(order);

    public RandomAttrData? GetRandomAttrData(uint uLev) => _arrRandomAttrData.Of(uLev);

    public SuitData? GetSuitData(uint id, uint count) => _arrSuit.Of((id, count));

    /// <summary>What such a strengthening of all slots brings.</summary>
    public StrengthenAddonData? GetStrengthenAddonData(uint lv) => _arrStrengthenAddonData.Where(data => data.lv <= lv).MaxBy(static data => data.lv);

    /// <summary>What the next one brings.</summary>
    public StrengthenAddonData? GetNextStrengthenAddonData(uint curLv) => _arrStrengthenAddonData.Where(data => data.lv > curLv).MinBy(static data => data.lv);

    /// <summary>The wings at a point of their growth. Without a star they have the first one.</summary>
    public WingData? GetWingData(uint idWing, uint uStarLevel, uint uCornLevel) => _arrWingData.Of((idWing, Math.Max(uStarLevel, 1), uCornLevel));

    /// <summary>The wings after that: five corners make a star, and five stars a step.</summary>
    public WingData? GetNextStarData(uint idWing, uint uStarLevel, uint uCornLevel)
    {
        const uint Corners = 5;
        return uCornLevel < Corners ? GetWingData(idWing, uStarLevel, uCornLevel + 1)
            : uStarLevel < WingData._WING_STAR_MAX_LEVEL_ ? GetWingData(idWing, uStarLevel + 1, 0)
            : GetWingData(idWing + 1, 1, 0);
    }

    public SpecialLevelData? GetSpecialLevelDataByUnLockLevel(uint uLv) => _dicSpecialLevelData.Values.FirstOrDefault(level => level._uUnlockLevel == uLv);

    public TowerPveData? GetTowerPveData(uint lev) => _arrTowerPveData.Find(tower => tower._uLimitLevLow <= lev && lev <= tower._uLimitLevHigh);

    /// <summary>What the arena pays for a rank. Who is below all ranks gets what the last ones get.</summary>
    public PVPRewardData? GetPvpRewardDataByRank(uint uRank) =>
        _arrPVPReward.Find(reward => reward._uRankBegin <= uRank && uRank <= reward._uRankEnd) ?? _arrPVPReward.LastOrDefault();

    public RecipeData? GetRecipeData(uint idRecipe, uint idBaseItemID) => _arrRecipeData.Of((idRecipe, idBaseItemID));

    /// <summary>Recipes by type, each once; the type after the last one stands for all.</summary>
    public uint GetRecipeTypeAmount(eRecipeType type) => (uint)OfType(type).Count();

    public RecipeData? GetRecipeTypeByIdx(eRecipeType type, uint index) => OfType(type).ElementAtOrDefault((int)index);

    /// <summary>All levels of a recipe.</summary>
    public uint GetRecipeDataAmount(uint idRecipe) => (uint)_arrRecipeData.Count(recipe => recipe._idRecipe == idRecipe);

    public RecipeData? GetRecipeDataByIdx(uint idRecipe, uint index) => _arrRecipeData.Where(recipe => recipe._idRecipe == idRecipe).ElementAtOrDefault((int)index);

    /// <summary>The experience that leads from a level to the next one. It is out of reach where there is none.</summary>
    public uint GetUpgradeNeedExp(uint lev) =>
        lev >= 1 && lev < GetGameConfig()._maxPlayerLevel && lev <= _arrExp.Length && _arrExp[lev - 1] is not 0 and var need ? need : Endless;

    public uint GetProduceMaxIronBlock(uint level) => OfLevel(_arrProduceIronBlockMax, level);

    public uint GetProduceMaxMaterial(uint level) => OfLevel(_arrProduceMaterialMax, level);

    public uint GetProduceLevel(uint exp)
    {
        uint level = 1;
        for (int i = 0; i < _arrProduceExp.Length; i++)
            if (_arrProduceExp[i] <= exp)
                level = (uint)i + 1;
        return level;
    }

    /// <summary>What is missing to the next level, or all that lies between both.</summary>
    public uint GetProduceUpgradeNeedExp(uint exp, bool bNeedTotal)
    {
        for (int i = 0; i < _arrProduceExp.Length; i++)
            if (exp < _arrProduceExp[i])
                return _arrProduceExp[i] - (!bNeedTotal ? exp : i > 0 ? _arrProduceExp[i - 1] : 0);
        return ProducedEnough;
    }

    /// <summary>What an old constellation of that level is worth. It is asked for so rarely that the table isn't kept.</summary>
    public static uint GetRuledExchange(uint lv)
    {
        uint worth = 0;
        GameApplication.Instance.LoadCsv("ruled_exchange").Read(row =>
        {
            if (worth == 0 && row.Uint(0) == lv)
                worth = row.Uint(1);
        });
        return worth;
    }

    public int GetVipMaxLevel() => _dicVipLevelData.Count;

    public int GetVipLevelCount() => _dicVipLevelData.Count;

    /// <summary>The level that so many points reach.</summary>
    public uint GetVipLevel(uint uPoint) => _dicVipLevelData.Values.LastOrDefault(level => level._uNeedPoint <= uPoint)?._idLevel ?? 0;

    /// <summary>Adds up the rights of all levels to this one, by type.</summary>
    public void GetCurVipRightInfo(uint nLv, Dictionary<int, RightData> _dicRight)
    {
        for (uint level = nLv; level >= 1; level--)
            foreach (var (id, _) in GetVipLevelData(level)?._ListRight ?? [])
                if (GetRightData(id) is { } right)
                    Add(right);

        void Add(RightData right)
        {
            // Of these the player reads whole points, not the share that counts; a thousandth keeps sums apart from single ones.
            bool points = right._type is eAddonEffectType.eAETAddRoleAttrAttack or eAddonEffectType.eAETAddRoleAttrDefense or eAddonEffectType.eAETAddRoleAttrPenetrate;
            float value = !points ? right._value : float.TryParse(right.strshowvalue, CultureInfo.InvariantCulture, out float shown) ? shown : 0;
            if (_dicRight.TryGetValue((int)right._type, out var sum))
                sum._value += value + (points ? ShownPoint : 0);
            else
                _dicRight.Add((int)right._type, new() { _type = right._type, _value = value });
        }
    }

    IEnumerable<RecipeData> OfType(eRecipeType type) => _arrRecipeData.Where(recipe => recipe._uLevel == 1 && (type == eRecipeType.eRecipeTypeMax || recipe._uType == (uint)type));

    static uint OfLevel(ArrayTemplate_UINT values, uint level) => level >= 1 && level <= values.Length ? values[level - 1] : 0;
}
