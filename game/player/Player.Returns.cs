namespace Gloamhold;

// What he gets back, once, for what he spent under older rules.
public sealed partial class Player
{
    const uint StrengthenTitle = 1412, StrengthenText = 1413, DemonTitle = 1654, DemonText = 1655;
    const uint LastAttribute = 28;
    const int Trouble = 1000; // gems on top

    /// <summary>What a unit of an old enchantment is worth.</summary>
    static readonly (uint Id, int Count)[] _unit = [(Resource.Gold, 1000), (Resource.Iron, 300), (Resource.Copper, 150), (Resource.Silver, 75)];

    /// <summary>1 once he has been paid back, or there was nothing to pay.</summary>
    [Saved("strreturn")] RandomData._UINT _uStrengthenReturn;
    [Saved("demonreturn")] RandomData._UINT _bDemonReturn;

    int _oldDemonUnits;

    /// <summary>A thing of an old save had an enchantment of its own.</summary>
    internal void OnOldDemonData(uint type, float val, float percent)
    {
        float worth = val > 0 ? val : percent;
        if (type <= LastAttribute && worth > 0 && DemonReturn.GetData(type) is > 0 and var divisor)
            _oldDemonUnits += (int)MathF.Ceiling(worth / divisor * 50);
    }

    void SendReturns()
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
    }
}
