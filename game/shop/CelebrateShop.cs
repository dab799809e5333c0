using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The celebration shop, which opens when Mount Hiccup has left. At noon and midnight each of its lines draws a new offer.</summary>
public sealed class CelebrateShop : ISavedPart<JsonObject>
{
    const uint HalfDay = Calendar.Day / 2;

    readonly List<CelebrateWare> _wares = [];

    public IReadOnlyList<CelebrateWare> Wares => _wares;

    /// <summary>The server time at which new goods come; 0 if there were none yet.</summary>
    public uint _uCelebrateShopRefresh { get; private set; }

    static uint Now => GameApplication.Instance.GetServerTime();

    /// <summary>The server time of the next noon or midnight.</summary>
    static uint NextDraw => Calendar.StartOf(Calendar.DayOf(Now)) is var midnight && Now < midnight + HalfDay ? midnight + HalfDay : midnight + Calendar.Day;

    /// <summary>Draws new goods if they are due. Returns false if nothing has changed.</summary>
    public bool Refresh(MonsterAttackInfo state)
    {
        if (Now < _uCelebrateShopRefresh && _uCelebrateShopRefresh <= NextDraw) // a time after the next draw was set by a clock that was ahead
            return false;
        _wares.Clear();
        _wares.AddRange(state.Offers.Where(static offers => offers.Length > 0).Select(CelebrateWare.Draw).OfType<CelebrateWare>());
        _uCelebrateShopRefresh = NextDraw;
        return true;
    }

    /// <summary>Returns an empty object if the goods have expired.</summary>
    public JsonObject PackJsonData()
    {
        if (_uCelebrateShopRefresh <= Now)
            return [];
        var data = new JsonObject { ["refresh"] = _uCelebrateShopRefresh };
        if (_wares.Count > 0)
        {
            data["items"] = new JsonArray([.. _wares.Select(static (ware, line) => ware.Item.PackJsonData(line))]);
            data["countAdd"] = Numbers(static ware => ware.ItemsPerPurchase);
            data["count"] = Numbers(static ware => ware.Left);
            data["prices"] = Numbers(static ware => ware.Price);
            data["pricesType"] = Numbers(static ware => ware.PriceType);
        }
        return data;

        JsonArray Numbers(Func<CelebrateWare, long> of) => [.. _wares.Select(ware => of(ware).ToJsonText())];
    }

    public void UnpackFromJsonData(JsonNode data)
    {
        _uCelebrateShopRefresh = data["refresh"].As(0u);
        _wares.Clear();
        if (data["items"] is not JsonArray items || data["count"] is not JsonArray counts || data["prices"] is not JsonArray prices || data["pricesType"] is not JsonArray types)
            return;
        var add = data["countAdd"] as JsonArray;
        for (int i = 0; i < Math.Min(items.Count, CommonDefine._shop_items_max) && i < Math.Min(counts.Count, Math.Min(prices.Count, types.Count)); i++)
        {
            var item = new Item();
            if (items[i] is { } saved)
                item.UnpackFromJsonData(saved, player: null);
            if (item._itemData is not null)
                _wares.Add(new(item, (add?.ElementAtOrDefault(i)).As(1u), counts[i].As(0u), types[i].As(0u), prices[i].As(0L)));
        }
    }
}
