using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

// What he gets back, once, for what he spent under older rules.
public sealed partial class Player
{
    const uint StrengthenTitle = 1412, StrengthenText = 1413, DemonTitle = 1654, DemonText = 1655;
    const uint LastAttribute = 28;
    const int Trouble = 1000; // gems on top
    const uint SignsTitle = 1390, SignsText = 1391;
    const float FoodForSoul = .4f;

    /// <summary>What a unit of an old enchantment is worth.</summary>
    static readonly (uint Id, int Count)[] _unit = [(Resource.Gold, 1000), (Resource.Iron, 300), (Resource.Copper, 150), (Resource.Silver, 75)];

    /// <summary>1 once he has been paid back, or there was nothing to pay.</summary>
    [Saved("strreturn")] RandomData._UINT _uStrengthenReturn;
    [Saved("demonreturn")] RandomData._UINT _bDemonReturn;

    [Saved("demonunits")] int _oldDemonUnits;

    /// <summary>The star signs that heroes once raised, as his save tells them. Null if he never did, or has been paid for them.</summary>
    JsonObject? _ruled;

    /// <summary>A thing of an old save had an enchantment of its own.</summary>
    internal void OnOldDemonData(uint type, float val, float percent)
    {
        float worth = val > 0 ? val : percent;
        if (type <= LastAttribute && worth > 0 && DemonReturn.GetData(type) is > 0 and var divisor)
            _oldDemonUnits += (int)MathF.Ceiling(worth / divisor * 50);
    }

    /// <summary>Sends a hero of an older build all that he has a right to. Whoever has only known today's rules has none.</summary>
    internal void SendReturns()
    {
        if (_uStrengthenReturn.data == 0)
        {
            _uStrengthenReturn.data = 1;
            if (StrengthenReturn.GetData(GetMaxMapLev()) is { } back)
                SendMail(_eLocalMailID.StrengthenReturn, StrengthenTitle, StrengthenText,
                    new(Resource.Gold, back.gold), new(Resource.Iron, back.iron), new(Resource.Copper, back.copper), new(Resource.Silver, back.silver));
        }
        if (_bDemonReturn.data == 0)
        {
            _bDemonReturn.data = 1;
            if (_oldDemonUnits > 0)
                SendMail(_eLocalMailID.DemonReturn, DemonTitle, DemonText, _unit.Select(one => new CItemInfo(one.Id, one.Count * _oldDemonUnits)).Prepend(new(Resource.Gems, Trouble)));
        }
        DataManager.Instance().GetWingRetrun();
        ExchangeSigns();
    }

    /// <summary>His star signs go home as pet food. Some comes for his souls too, which stay his.</summary>
    void ExchangeSigns()
    {
        if (_ruled is not { } signs)
            return;
        _ruled = null;
        long food = List(signs["lv"]).Chunk(2).Sum(static sign => (long)DataManager.GetRuledExchange(sign[0].As(0u))) + (long)(GetSoul() * FoodForSoul);
        if (food > 0)
            SendMail(_eLocalMailID.RuledExchange, SignsTitle, SignsText, new CItemInfo(Resource.PetFood, (int)Math.Min(int.MaxValue, food)));
    }
}
