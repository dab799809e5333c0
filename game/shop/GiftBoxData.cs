namespace Gloamhold;

/// <summary>A store product: gems, a box of items, a service such as VIP, or an offer for a limited time.</summary>
public sealed class GiftBoxData(CsvRow row)
{
    public const int GIFTBOXITEM_MAX = 4;

    public readonly uint _id = row.Uint(0);
    public readonly eGiftBoxType _type = (eGiftBoxType)row.Uint(1);
    public readonly uint _uSubType = row.Uint(2); // for VIP: 0, or 1 for Super VIP; else the id of a related box
    public readonly eStoreType _uGiftType = (eStoreType)row.Uint(3); // the page of the store
    public readonly eGiftPackeType _uSubGiftType = (eGiftPackeType)row.Uint(4); // the shelf on the page, which says how often the product comes back
    public readonly uint _uShowRule = row.Uint(5); // 3 if the game offers the product by itself at a certain depth
    public readonly uint _uBuyCycle = row.PairOr0(6).First; // how many past days, weeks or months decide about the next size of the offer; 0 if they don't matter
    public readonly uint _uUpLevel = row.PairOr0(6).Second; // by how many sizes the offer grows
    public readonly uint _uDownLevel = row.PairOr0(7).Second; // by how many sizes it shrinks
    public readonly uint _uGiftGroup = row.Uint(8);
    public readonly uint _uGiftLevel = row.Uint(9); // the size of the product within its group; only one size is offered at a time
    public readonly uint _uStartTime = row.Uint(10);
    public readonly uint _uEndTime = row.Uint(11);
    public readonly uint _uExistTime = row.Uint(12); // the seconds that an offer without fixed times lasts
    public readonly RandomData._UINT _uCostTotal = row.Uint(13).Guarded(); // what the hero must have taken from the store before, in dollars
    public readonly List<CCustomeBox> _listCustomGift = ReadChoices(row.Text(14));
    public readonly uint _uOrder = row.Uint(15);
    public readonly uint _uSuperCost = row.Uint(16); // price tier
    public readonly uint _idTitleTxt = row.Uint(18);
    public readonly uint[] _idDescTxt = row.Uints(19);
    public readonly uint _uDollarCost = row.Uint(20);
    public readonly string _sProductId = row.Text(21);
    public readonly string _iconMain = row.Text(22);
    public readonly string _model = row.Text(24);
    public readonly uint _uLimitLevLow = row.Uint(25); // the hero's deepest layer must lie in this range
    public readonly uint _uLimitLevHigh = row.Uint(26);
    public readonly uint _uLimitWeekday = row.Uint(27); // from 1 for Monday to 7 for Sunday; 0 for every day
    public readonly uint _uYeardayStart = row.Uint(28); // the first day of the year on which the product is sold; 0 for all year
    public readonly uint _uYeardayKeepDays = row.Uint(29);
    public readonly uint _uPriority = row.Uint(30); // of several possible offers, the one with the highest priority is made
    public readonly uint _uLimitBuyTimes = row.Uint(31); // 0 for no limit
    public readonly RandomData._UINT _uVIPGEM = row.Uint(32).Guarded(); // gems that the hero gets at once
    public readonly RandomData._UINT _uVIPDays = row.Uint(33).Guarded();
    public readonly RandomData._UINT _uVIPDayGEM = row.Uint(34).Guarded();
    public readonly RandomData._UINT _uVIPDayFREESlotTime = row.Uint(35).Guarded();
    public readonly RandomData._UINT _uGiftBoxGem = row.Uint(36).Guarded();
    public readonly ArrayTemplate_UINT _arrItemID = row.GuardedColumns(37, GIFTBOXITEM_MAX, step: 2);
    public readonly ArrayTemplate_UINT _arrItemAmount = row.GuardedColumns(38, GIFTBOXITEM_MAX, step: 2);
    public readonly uint _uResetDay = row.Uint(45); // days until the purchase limit is reset; 0 for never
    public readonly uint[] _arrRights = row.Uints(49);
    public readonly RandomData._UINT _firstGem = row.UintOr0(50).Guarded(); // extra gems for the first purchase
    public readonly bool _isEnable = row.Flag(51);

    readonly Item?[] _arrItem = new Item?[GIFTBOXITEM_MAX];

    public static bool Load(List<GiftBoxData> list) => Records.Load("@giftbox", list, row => new(row));

    public string GetName() => Records.Text(_idTitleTxt);

    public string Description => string.Join('\n', _idDescTxt.Select(Records.Text));

    public string GetDesc(int index) => index < _idDescTxt.Length ? Records.Text(_idDescTxt[index]) : "";

    /// <summary>Returns an item of the box as the buyer will get it: gear keeps the random properties with which it was first shown. Null after the last one.</summary>
    public Item? GetItem(uint idx) => idx >= GIFTBOXITEM_MAX ? null : _arrItem[idx] ??= Item.CreateForSale(_arrItemID[idx], _arrItemAmount[idx]);

    /// <summary>Returns the gear with this item id, as <see cref="GetItem"/> does; null if the box has none.</summary>
    public Item? GetGear(uint id)
    {
        for (uint i = 0; i < GIFTBOXITEM_MAX; i++)
            if (_arrItemID[(int)i] == id && GetItem(i) is { _itemData: { } thing } item && thing.isEquipment())
                return item;
        return null;
    }

    /// <summary>The product id that stands for the service. Longer versions of a service have the id of the short one.</summary>
    public string ServiceProductId => _uVIPDays.data > 0 && _type != eGiftBoxType.eGiftBoxVIP && Data.GetGiftBox(_uSubType) is { } shorter ? shorter._sProductId : _sProductId;

    /// <summary>Returns the gifts of a service for a number of days.</summary>
    public IEnumerable<CItemInfo> DailyGifts(int days) =>
        ContentItems.Prepend(new(Resource.Gems, (int)_uVIPDayGEM.data)).Where(static gift => gift._nItemNum > 0).Select(gift => new CItemInfo(gift._uItemID, gift._nItemNum * days));

    /// <summary>The period that resets the purchase limit: "day", "week" or "month"; null if <see cref="_uResetDay"/> alone counts.</summary>
    public string? LimitPeriod => _uGiftType != eStoreType.eStoreNormal ? null : _uSubGiftType switch
    {
        eGiftPackeType.eGiftDay => "day",
        eGiftPackeType.eGiftWeek => "week",
        eGiftPackeType.eGiftMonth => "month",
        _ => null,
    };

    /// <summary>The contents of the box, without its gems.</summary>
    public IEnumerable<CItemInfo> ContentItems =>
        Enumerable.Range(0, GIFTBOXITEM_MAX).Where(i => _arrItemID[i] != 0 && _arrItemAmount[i] != 0).Select(i => new CItemInfo(_arrItemID[i], (int)_arrItemAmount[i]));

    public PetData? Pet => Data.GetItemData(_arrItemID[0]) is { } egg && egg.isPetEgg() ? Data.GetPetData(egg._effectData0) : null;

    /// <summary>The advantages of the pet or skin in the box; empty if it has neither.</summary>
    public uint[] Perks => Pet?._idRight
        ?? (Data.GetItemData(_arrItemID[0]) is { } clothes && clothes.isSkin() ? Data.GetSkinData(clothes._effectData0)?._right : null)
        ?? [];

    public bool IsCustomBox() => _listCustomGift.Count > 0;

    static DataManager Data => DataManager.Instance();

    // Reads groups of item ids with counts, such as "101_1;102_1|103_2;104_2". A single item is no choice.
    static List<CCustomeBox> ReadChoices(string cell) =>
        cell.Contains(';') ? [.. cell.Split('|').Select(group => new CCustomeBox { _listCustom = RecordCells.ItemsOrNone(group) })] : [];
}
