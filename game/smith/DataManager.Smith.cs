namespace Gloamhold;

// The tables for strengthening and enchanting gear slots.
public sealed partial class DataManager
{
    public readonly KeyedList<(uint Slot, uint Level), StrengthenData> _arrStrengthenData = new(static data => (data._idGroup, data._uLev));
    public readonly List<StrengthenAddonData> _arrStrengthenAddonData = [];
    public readonly KeyedList<(uint Slot, uint Level), DemonData> _arrDemonData = new(static data => (data._idGroup, data._uLev));

    public StrengthenData? GetStrengthenData(uint slot, uint uLev) => _arrStrengthenData.Of((slot, uLev));

    /// <summary>Returns the bonus for having strengthened all slots this far; null if there is none yet.</summary>
    public StrengthenAddonData? GetStrengthenAddonData(uint lv) => _arrStrengthenAddonData.Where(data => data.lv <= lv).MaxBy(static data => data.lv);

    /// <summary>Returns the next bonus after a step; null if there is none.</summary>
    public StrengthenAddonData? GetNextStrengthenAddonData(uint curLv) => _arrStrengthenAddonData.Where(data => data.lv > curLv).MinBy(static data => data.lv);

    public DemonData? GetDemonData(uint slot, uint uLev) => _arrDemonData.Of((slot, uLev));

    [Loads(12, "@strengthen", "LoadStrengthenData failed!")]
    bool LoadStrengthenings() => StrengthenData.LoadStrengthenData(_arrStrengthenData);

    [Loads(32, "@strengthen_addon", "Load strengthen_addon.txt failed!")]
    bool LoadStrengtheningAddons() => StrengthenAddonData.Load(_arrStrengthenAddonData);

    [Loads(35, "@demon", "Load demon.txt failed!")]
    bool LoadDemons() => DemonData.Load(_arrDemonData);
}
