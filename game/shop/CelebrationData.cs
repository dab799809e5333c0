namespace Gloamhold;

/// <summary>A possible offer for a line of the celebration shop.</summary>
public sealed class CelebrationData(CsvRow row)
{
    const uint GoldCurrency = 2;

    readonly uint _line = row.Uint(1); // from 1
    readonly uint _item = row.Uint(2), _count = row.Uint(3), _times = row.Uint(4), _currency = row.Uint(5), _price = row.Uint(6);
    readonly uint _from = row.Uint(7); // the layer that the hero must have reached

    public static bool Load(List<CelebrationData> list) => Records.Load("@celebration", list, row => new(row));

    /// <summary>Returns all offers of a line in the format of the server's answer.</summary>
    /// <param name="layer">The deepest layer that the hero has reached.</param>
    /// <param name="goldFactor">The factor for prices in gold.</param>
    public static string FormatOffers(uint line, uint layer, uint goldFactor) =>
        string.Join(';', DataManager.Instance()._arrCelebration.Where(row => row._line == line && row._from <= layer).Select(row => row.FormatOffers(goldFactor)));

    string FormatOffers(uint goldFactor) => $"{_item}_{_count}_{_times}_{_currency}_{(long)_price * (_currency == GoldCurrency ? goldFactor : 1)}";
}
