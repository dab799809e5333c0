using System.Text.Json.Nodes;
using static Gloamhold.eShopType;

namespace Gloamhold;

/// <summary>A shelf of the merchant. Its goods change every two hours and depend on how deep the hero has been.</summary>
public sealed class Shop(eShopType type) : ISavedPart<JsonObject>
{
    const uint RefreshInterval = 2 * Calendar.Hour;
    const int MaxWares = CommonDefine._shop_items_max;

    readonly List<ShopWare> _wares = [];

    public IReadOnlyList<ShopWare> Wares => _wares;

    /// <summary>The server time at which new goods come.</summary>
    public uint _nextFlashTime { get; private set; }

    static uint NextRefresh => (GameApplication.Instance.GetServerTime() / RefreshInterval + 1) * RefreshInterval;

    /// <summary>Corrects the time for new goods if it was set while the clock was ahead.</summary>
    public void CorrectRefreshTime() => _nextFlashTime = Math.Min(_nextFlashTime, NextRefresh);

    public void RefreshShop(uint uExploreLev)
    {
        uint layer = Math.Max(1, uExploreLev);
        _nextFlashTime = NextRefresh;
        _wares.Clear();
        if (type == eShopTypeGemEquip)
            AddForObsidian(layer);
        var rows = Rows(type, layer).ToLookup(static row => row.uUncommonLevel.data);
        for (int place = _wares.Count; place < MaxWares; place++)
            if (rows[(uint)place].ToArray() is { Length: > 0 } choice)
                Add(choice[GameApplication.Instance.GetRandom().Whole(0, choice.Length)]);
    }

    public JsonObject PackJsonData() => new()
    {
        ["_nextFlashTime"] = _nextFlashTime,
        ["shop"] = new JsonArray([.. _wares.Select(static (ware, place) => ware.PackJsonData(place))]),
    };

    public void UnpackFromJsonData(JsonNode data)
    {
        _nextFlashTime = data["_nextFlashTime"].As(0u);
        _wares.Clear();
        _wares.AddRange((data["shop"] as JsonArray ?? []).Select(ShopWare.Unpack).OfType<ShopWare>().Take(MaxWares));
    }

    static IEnumerable<ShopData> Rows(eShopType type, uint layer) => DataManager.Instance()._arrShopData
        .Where(row => row.eType == type && row.uLevelMin.data <= layer && layer <= row.uLevelMax.data && row.uUncommonLevel.data < MaxWares
            && !DataManager.Instance().HaveGetItem(row.idItem.data));

    /// <summary>Fills all places but the last with goods for obsidian. A ware can be drawn twice, unless it is a pet, ride, skin or frame.</summary>
    void AddForObsidian(uint layer)
    {
        uint[] rates = DataManager.Instance().GetGameConfig()._arrObsidianShopRate;
        for (int place = 0; place < MaxWares - 1; place++)
        {
            var rows = Rows(eShopUseObsidain, layer).Where(row => !(DataManager.Instance().IsReplaceItem(row.idItem) && _wares.Exists(ware => ware.Row == row)));
            if (WeightedChoice.Draw([.. rows.GroupBy(static row => row.uUncommonLevel.data)], rarity => (int)rates[rarity.Key]) is { } drawn && WeightedChoice.Draw([.. drawn], static row => row.nGravity) is { } row)
                Add(row);
        }
    }

    void Add(ShopData row)
    {
        if (ShopWare.Create(row) is { } ware)
            _wares.Add(ware);
    }
}
