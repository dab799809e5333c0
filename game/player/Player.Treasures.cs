namespace Gloamhold;

// The totals of rare items that the hero has found, and of the jewels that he owns.
public sealed partial class Player
{
    /// <summary>For each <see cref="Treasure"/>, the suffix of its keys in the save, and the ids of the items that count.</summary>
    static readonly (string Key, uint[] Things)[] _treasures =
    [
        ("GoldEye", [201034]),
        ("Artisan", [201035]),
        ("Tooth", [201069]),
        ("Tears", [201070]),
        ("Scale", [201071]),
        ("Noblegem", [301013, 301028, 301043, 301058]),
        ("Empiregem", [301014, 301029, 301044, 301059]),
        ("Royalgem1", [301015, 301030, 301045, 301060]),
        ("Royalgem2", [301061, 301064, 301067, 301070]),
        ("Royalgem3", [301062, 301065, 301068, 301071]),
        ("Royalgem4", [301063, 301066, 301069, 301072]),
        ("GoldEquit", []), // any gear can be gold, so its id doesn't matter
    ];

    readonly ArrayTemplate_UINT _treasuresFound = new(_treasures.Length), _treasuresBought = new(_treasures.Length);

    /// <summary>Returns how many items of a kind the hero has got in all.</summary>
    public uint GetTotal(Treasure treasure) => _treasuresFound[(int)treasure];

    public uint GetBoughtTotal(Treasure treasure) => _treasuresBought[(int)treasure];

    /// <summary>Counts new items if they belong to a <see cref="Treasure"/>.</summary>
    /// <param name="bIAP">True if they were bought.</param>
    public void AddGameItemRecord(uint uItemID, uint uItemNum, bool bIAP)
    {
        if (Array.FindIndex(_treasures, treasure => treasure.Things.Contains(uItemID)) is >= 0 and var treasure)
            Count((Treasure)treasure, uItemNum, bIAP);
    }

    /// <summary>Returns how many jewels of a kind the hero owns, loose or in gear.</summary>
    public uint GetGemByID(uint gemid) => _itemPackage.GetGemNumByID(gemid) + GetEquitGemNumByID(gemid);

    /// <summary>Fills in totals that older builds didn't count. The hero has got at least what he has now.</summary>
    void InitCountData()
    {
        foreach (var purse in _purses.Values)
            purse.FillMissingTotal();
        for (int i = 0; i < _treasures.Length; i++)
            if (_treasuresFound[i] == 0)
                _treasuresFound[i] = (Treasure)i == Treasure.GoldGear
                    ? (uint)_itemPackage.Items.Concat(_equipPackage.Items).Count(static item => item._itemData?.isEquipment() == true && item.GetItemColorLev() == Item.MaxProperties)
                    : CountOwned((Treasure)i);
    }

    uint CountOwned(Treasure jewels) => (uint)_treasures[(int)jewels].Things.Sum(id => GetGemByID(id));

    void Count(Treasure treasure, uint count, bool bought)
    {
        _treasuresFound[(int)treasure] = Sum(_treasuresFound[(int)treasure]);
        if (bought)
            _treasuresBought[(int)treasure] = Sum(_treasuresBought[(int)treasure]);

        uint Sum(uint total) => (uint)Math.Min(uint.MaxValue, (ulong)total + count);
    }
}
