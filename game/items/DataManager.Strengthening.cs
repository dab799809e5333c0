/*
 * Keeps the tables for strengthening, enchanting, random attributes and sets, and looks rows up in
 * them. Most lookups need the exact key and give null without it; the bonus for strengthening all
 * slots goes by thresholds instead. The Loads methods must have filled the tables before anything
 * is asked.
 */
namespace Gloamhold;

// What makes worn gear stronger, and sets of it.
public sealed partial class DataManager
{
    public readonly KeyedList<(uint Slot, uint Level), StrengthenData> _arrStrengthenData = new(static data => (data._idGroup, data._uLev));
    /// <summary>
    /// A plain list, as it is searched by range and not by key. With rows for 5 and 10, level 7 has
    /// the row for 5 now and the one for 10 next. Below 5 there is no current one, and from 10 on
    /// no next one.
    /// </summary>
    public readonly List<StrengthenAddonData> _arrStrengthenAddonData = [];
    public readonly KeyedList<(uint Slot, uint Level), DemonData> _arrDemonData = new(static data => (data._idGroup, data._uLev));
    public readonly KeyedList<uint, RandomAttrData> _arrRandomAttrData = new(static attr => attr._uLev);
    /// <summary>
    /// The number of pieces is part of the key, so a count without a row of its own finds nothing,
    /// even if a smaller one has a row.
    /// </summary>
    public readonly KeyedList<(uint Suit, uint Pieces), SuitData> _arrSuit = new(static suit => (suit._id, suit._count));

    public StrengthenData? GetStrengthenData(uint type, uint uLev) => _arrStrengthenData.Of((type, uLev));

    /// <summary>What such a strengthening of all slots brings.</summary>
    public StrengthenAddonData? GetStrengthenAddonData(uint lv) => _arrStrengthenAddonData.Where(data => data.lv <= lv).MaxBy(static data => data.lv);

    /// <summary>What the next one brings.</summary>
    public StrengthenAddonData? GetNextStrengthenAddonData(uint curLv) => _arrStrengthenAddonData.Where(data => data.lv > curLv).MinBy(static data => data.lv);

    public DemonData? GetDemonData(uint type, uint uLev) => _arrDemonData.Of((type, uLev));

    public RandomAttrData? GetRandomAttrData(uint uLev) => _arrRandomAttrData.Of(uLev);

    public SuitData? GetSuitData(uint id, uint count) => _arrSuit.Of((id, count));

    /// <summary>The items of a set.</summary>
    public List<uint> GetSuits(uint suitID) => [.. _arrItemData.Where(item => item._idSuit == suitID).Select(static item => item._id)];

    [Loads(11, "@randomattr", "LoadRandomAttrData failed!")]
    bool LoadRandomAttrs() => RandomAttrData.Load(_arrRandomAttrData);

    [Loads(12, "@strengthen", "LoadStrengthenData failed!")]
    bool LoadStrengthenings() => StrengthenData.LoadStrengthenData(_arrStrengthenData);

    [Loads(32, "@strengthen_addon", "Load strengthen_addon.txt failed!")]
    bool LoadStrengtheningAddons() => StrengthenAddonData.Load(_arrStrengthenAddonData);

    [Loads(33, "@suit", "Load suit.txt failed!")]
    bool LoadSuits() => SuitData.Load(_arrSuit);

    [Loads(35, "@demon", "Load demon.txt failed!")]
    bool LoadDemons() => DemonData.Load(_arrDemonData);
}
