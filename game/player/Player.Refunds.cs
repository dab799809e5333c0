using System.Text.Json.Nodes;

namespace Gloamhold;

// One-time refunds for what the hero spent under older rules.
public sealed partial class Player
{
    const uint StrengthenTitle = 1412, StrengthenText = 1413, DemonTitle = 1654, DemonText = 1655;
    const uint LastAttribute = 28;
    const int ApologyGems = 1000;
    const uint SignsTitle = 1390, SignsText = 1391;
    const float FoodForSoul = .4f;

    /// <summary>The refund for one unit of an old enchantment.</summary>
    static readonly (uint Id, int Count)[] _enchantmentRefund = [(Resource.Gold, 1000), (Resource.Iron, 300), (Resource.Copper, 150), (Resource.Silver, 75)];

    /// <summary>1 once the refund was sent, or none was due.</summary>
    [Saved("strreturn")] RandomData._UINT _uStrengthenReturn;
    [Saved("demonreturn")] RandomData._UINT _bDemonReturn;

    [Saved("demonunits")] int _oldDemonUnits;

    /// <summary>The star signs from an old save, until they are refunded; null if there are none.</summary>
    JsonObject? _oldStarSigns;

    /// <summary>Adds an item's own enchantment, as old saves have it, to the refund.</summary>
    internal void OnOldDemonData(uint type, float val, float percent)
    {
        float worth = val > 0 ? val : percent;
        if (type <= LastAttribute && worth > 0 && ReadFirstRow("@demon_return", row => row.Uint(0) == type, static row => row.Float(1)) is > 0 and var valueOf50Units)
            _oldDemonUnits += (int)MathF.Ceiling(worth / valueOf50Units * 50);
    }

    /// <summary>Sends a hero from an older build all refunds that are due.</summary>
    internal void SendRefunds()
    {
        if (_uStrengthenReturn.data == 0)
        {
            _uStrengthenReturn.data = 1;
            uint deepest = GetMaxMapLev();
            if (ReadFirstRow("@strengthen_return", row => row.Uint(0) is not 0 and var from && from <= deepest && deepest <= row.Uint(1), static row => new CItemInfo[]
            {
                new(Resource.Gold, row.Int(2)), new(Resource.Iron, row.Int(3)), new(Resource.Copper, row.Int(4)), new(Resource.Silver, row.Int(5)),
            }) is { } back)
                SendMail(_eLocalMailID.StrengthenReturn, StrengthenTitle, StrengthenText, back);
        }
        if (_bDemonReturn.data == 0)
        {
            _bDemonReturn.data = 1;
            if (_oldDemonUnits > 0)
                SendMail(_eLocalMailID.DemonReturn, DemonTitle, DemonText, _enchantmentRefund.Select(one => new CItemInfo(one.Id, one.Count * _oldDemonUnits)).Prepend(new(Resource.Gems, ApologyGems)));
        }
        DataManager.Instance().GetWingRetrun();
        ExchangeSigns();
    }

    /// <summary>Refunds the star signs with pet food. The hero also gets some for his souls, which he keeps.</summary>
    void ExchangeSigns()
    {
        if (_oldStarSigns is not { } signs)
            return;
        _oldStarSigns = null;
        // Each star sign is saved as its level and its experience.
        long food = List(signs["lv"]).Chunk(2).Sum(static sign => (long)ReadFirstRow("@ruled_exchange", row => row.Uint(0) == sign[0].As(0u), static row => row.Int(1))) + (long)(GetSoul() * FoodForSoul);
        if (food > 0)
            SendMail(_eLocalMailID.RuledExchange, SignsTitle, SignsText, new CItemInfo(Resource.PetFood, (int)Math.Min(int.MaxValue, food)));
    }

    /// <summary>Returns a value from the first table row that fits. The table isn't cached, because this happens so rarely.</summary>
    static T? ReadFirstRow<T>(string table, Func<CsvRow, bool> fits, Func<CsvRow, T> read)
    {
        var found = new List<T>();
        GameApplication.Instance.LoadCsv(table).Read(row =>
        {
            if (found.Count == 0 && fits(row))
                found.Add(read(row));
        });
        return found.FirstOrDefault();
    }
}
