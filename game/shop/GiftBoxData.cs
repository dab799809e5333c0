namespace Gloamhold;

/// <summary>A product of the stores: gems, boxes of things, VIP and cards, offers that come and go.</summary>
public sealed class GiftBoxData(CsvRow row)
{
    public const int GIFTBOXITEM_MAX = 4;

    public readonly uint _id = row.Uint(0);
    public readonly eGiftBoxType _type = (eGiftBoxType)row.Uint(1);
    public readonly uint _uSubType = row.Uint(2); // a related box
    public readonly eStoreType _uGiftType = (eStoreType)row.Uint(3); // the store's page …
    public readonly eGiftPackeType _uSubGiftType = (eGiftPackeType)row.Uint(4); // … and the rhythm in which it comes back
    public readonly uint _uShowRule = row.Uint(5); // 3: it comes by itself to who has been so deep
    public readonly uint _uBuyCycle = row.PairOr0(6).First;
    public readonly uint _uUpLevel = row.PairOr0(6).Second;
    public readonly uint _uDownLevel = row.PairOr0(7).Second;
    public readonly uint _uGiftGroup = row.Uint(8);
    public readonly uint _uGiftLevel = row.Uint(9); // its group's level at which it is offered
    public readonly uint _uStartTime = row.Uint(10);
    public readonly uint _uEndTime = row.Uint(11);
    public readonly uint _uExistTime = row.Uint(12); // seconds from the moment it is offered, if it has no fixed time
    public readonly RandomData._UINT _uCostTotal = row.Uint(13).Guarded();
    public readonly List<CCustomeBox> _listCustomGift = Choices(row.Text(14));
    public readonly uint _uOrder = row.Uint(15);
    public readonly uint _uSuperCost = row.Uint(16); // price tier
    public readonly uint _idTitleTxt = row.Uint(18);
    public readonly uint[] _idDescTxt = row.Uints(19);
    public readonly uint _uDollarCost = row.Uint(20);
    public readonly string _sProductId = row.Text(21);
    public readonly string _iconMain = row.Text(22);
    public readonly string _model = row.Text(24);
    public readonly uint _uLimitLevLow = row.Uint(25); // the hero's deepest layer lies between both
    public readonly uint _uLimitLevHigh = row.Uint(26);
    public readonly uint _uLimitWeekday = row.Uint(27);
    public readonly uint _uYeardayStart = row.Uint(28);
    public readonly uint _uYeardayKeepDays = row.Uint(29);
    public readonly uint _uPriority = row.Uint(30); // the highest is recommended
    public readonly uint _uLimitBuyTimes = row.Uint(31); // 0 for no limit
    public readonly RandomData._UINT _uVIPGEM = row.Uint(32).Guarded(); // at once
    public readonly RandomData._UINT _uVIPDays = row.Uint(33).Guarded();
    public readonly RandomData._UINT _uVIPDayGEM = row.Uint(34).Guarded();
    public readonly RandomData._UINT _uVIPDayFREESlotTime = row.Uint(35).Guarded();
    public readonly RandomData._UINT _uGiftBoxGem = row.Uint(36).Guarded();
    public readonly ArrayTemplate_UINT _arrItemID = row.GuardedBlock(37, GIFTBOXITEM_MAX, 2);
    public readonly ArrayTemplate_UINT _arrItemAmount = row.GuardedBlock(38, GIFTBOXITEM_MAX, 2);
    public readonly uint _uResetDay = row.Uint(45); // days until the limit starts anew
    public readonly uint[] _arrRights = row.Uints(49);
    public readonly RandomData._UINT _firstGem = row.UintOr0(50).Guarded(); // more gems for the first purchase
    public readonly bool _isEnable = row.Flag(51);

    readonly Item?[] _arrItem = new Item?[GIFTBOXITEM_MAX];

    public static bool Load(List<GiftBoxData> list) => Records.Load("@giftbox", list, row => new(row));

    public string GetName() => Records.Text(_idTitleTxt);

    /// <summary>All lines of its description.</summary>
    public string About => string.Join('\n', _idDescTxt.Select(Records.Text));

    /// <summary>A line of its description; nothing beyond the last one.</summary>
    public string GetDesc(int index) => index < _idDescTxt.Length ? Records.Text(_idDescTxt[index]) : "";

    /// <summary>One of its contents as the buyer will get it: gear keeps the properties that it was first seen with. Null beyond the last one.</summary>
    public Item? GetItem(uint idx) => idx >= GIFTBOXITEM_MAX ? null : _arrItem[idx] ??= Item.ForSale(_arrItemID[idx], _arrItemAmount[idx]);

    /// <summary>A piece of gear in it, as <see cref="GetItem"/> gives it; null for all else.</summary>
    public Item? GetGear(uint id)
    {
        for (uint i = 0; i < GIFTBOXITEM_MAX; i++)
            if (_arrItemID[(int)i] == id && GetItem(i) is { _itemData: { } thing } item && thing.isEquipment())
                return item;
        return null;
    }

    /// <summary>The product that names its service. A longer one brings the same as the short one.</summary>
    public string Service => _uVIPDays.data > 0 && _type != eGiftBoxType.eGiftBoxVIP && Data.GetGiftBox(_uSubType) is { } shorter ? shorter._sProductId : _sProductId;

    /// <summary>What a service brings on so many days.</summary>
    public IEnumerable<CItemInfo> DailyGifts(int days) =>
        Things.Prepend(new(Resource.Gems, (int)_uVIPDayGEM.data)).Where(static gift => gift._nItemNum > 0).Select(gift => new CItemInfo(gift._uItemID, gift._nItemNum * days));

    /// <summary>The "day", "week" or "month" with which its limit begins anew; null if that is some days after it was taken.</summary>
    public string? Period => _uGiftType != eStoreType.eStoreNormal ? null : _uSubGiftType switch
    {
        eGiftPackeType.eGiftDay => "day",
        eGiftPackeType.eGiftWeek => "week",
        eGiftPackeType.eGiftMonth => "month",
        _ => null,
    };

    /// <summary>The things in it, beside gems.</summary>
    public IEnumerable<CItemInfo> Things =>
        Enumerable.Range(0, GIFTBOXITEM_MAX).Where(i => _arrItemID[i] != 0 && _arrItemAmount[i] != 0).Select(i => new CItemInfo(_arrItemID[i], (int)_arrItemAmount[i]));

    /// <summary>The pet in it; null if there is none.</summary>
    public PetData? Pet => Data.GetItemData(_arrItemID[0]) is { } egg && egg.isPetEgg() ? Data.GetPetData(egg._effectData0) : null;

    /// <summary>What the pet or the skin in it is good for; nothing if it holds neither.</summary>
    public uint[] Perks => Pet?._idRight
        ?? (Data.GetItemData(_arrItemID[0]) is { } clothes && clothes.isSkin() ? Data.GetSkinData(clothes._effectData0)?._right : null)
        ?? [];

    /// <summary>The buyer picks things himself.</summary>
    public bool IsCustomBox() => _listCustomGift.Count > 0;

    static DataManager Data => DataManager.Instance();

    // Groups such as "101_1;102_1|103_2;104_2". One thing alone leaves no choice.
    static List<CCustomeBox> Choices(string cell) =>
        cell.Contains(';') ? [.. cell.Split('|').Select(group => new CCustomeBox { _listCustom = RecordCells.ItemsOrNone(group) })] : [];
}
