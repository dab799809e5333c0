namespace Gloamhold;

/// <summary>Something that a line of the celebration shop may offer.</summary>
public sealed class CelebrationData(CsvRow row)
{
    const uint ForGold = 2;

    readonly uint _line = row.Uint(1); // from 1
    readonly uint _item = row.Uint(2), _count = row.Uint(3), _times = row.Uint(4), _currency = row.Uint(5), _price = row.Uint(6);
    readonly uint _from = row.Uint(7); // the layer from which on one can use it

    public static bool Load(List<CelebrationData> list) => Records.Load("@celebration", list, row => new(row));

    /// <summary>All offers of a line as the world tells them.</summary>
    /// <param name="layer">How deep the hero has come.</param>
    /// <param name="coin">What a gold price counts there.</param>
    public static string Tell(uint line, uint layer, uint coin) =>
        string.Join(';', DataManager.Instance()._arrCelebration.Where(row => row._line == line && row._from <= layer).Select(row => row.Tell(coin)));

    string Tell(uint coin) => $"{_item}_{_count}_{_times}_{_currency}_{(long)_price * (_currency == ForGold ? coin : 1)}";
}
