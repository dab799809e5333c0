namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly KeyedList<uint, ItemData> _arrItemData = new(static item => item._id);
    public readonly KeyedList<uint, DropTableData> _arrDropTableData = new(static drop => drop._id);
    public readonly KeyedList<uint, DropTableGroupData> _arrDropTableGroupData = new(static group => group._idGroup);

    public ItemData? GetItemData(uint idItem) => _arrItemData.Of(idItem);

    public DropTableData? GetDropTableData(uint id) => _arrDropTableData.Of(id);

    public DropTableGroupData? GetDropTableGroupData(uint id) => _arrDropTableGroupData.Of(id);

    /// <summary>Returns the item that stands for a drop in a preview: of a group, the first one.</summary>
    public uint FirstOfDrop(uint id) => GetDropTableGroupData(id)?._arrItemID[0] ?? id;

    /// <inheritdoc cref="ItemData.IsOwnedOnce"/>
    public bool IsReplaceItem(uint uItemID) => GetItemData(uItemID)?.IsOwnedOnce == true;

    /// <summary>True if the hero already has the pet, ride, skin or frame that an item gives, or the item itself.</summary>
    public bool HaveGetItem(uint uItemID) => GetItemData(uItemID) is { IsOwnedOnce: true } item && Hero is { } hero
        && (hero.GetItemPackage().GetItemOverlayAmount(uItemID, onlyOpen: false) != 0
            || (item.isPetEgg() ? hero.HasPetType(item._effectData0)
                : item.isRideEgg() ? hero._dicRide.ContainsKey(item._effectData0)
                : item.isSkin() ? hero.HaveGetSkin(item._effectData0)
                : hero.HaveGetHeaderFrame(item._effectData0)));

    [Loads(4, "@item", "LoadItemData failed!")]
    bool LoadItems() => ItemData.Load(_arrItemData);

    [Loads(8, "@droptable", "LoadDropTableData failed!")]
    bool LoadDropTables() => DropTableData.Load(_arrDropTableData);

    [Loads(8, "@droptablegroup", "LoadDropTableGroupData failed!")]
    bool LoadDropTableGroups() => DropTableGroupData.Load(_arrDropTableGroupData);
}
