namespace Gloamhold;

// The tables for random properties and suits.
public sealed partial class DataManager
{
    public readonly KeyedList<uint, RandomAttrData> _arrRandomAttrData = new(static attr => attr._uLev);
    public readonly KeyedList<(uint Suit, uint Pieces), SuitData> _arrSuit = new(static suit => (suit._id, suit._count));

    public RandomAttrData? GetRandomAttrData(uint uLev) => _arrRandomAttrData.Of(uLev);

    public SuitData? GetSuitData(uint id, uint count) => _arrSuit.Of((id, count));

    /// <summary>Returns the ids of a suit's items; none for 0, which stands for no suit.</summary>
    public List<uint> GetSuits(uint suitID) => [.. _arrItemData.Where(item => item._idSuit == suitID && suitID != 0).Select(static item => item._id)];

    [Loads(11, "@randomattr", "LoadRandomAttrData failed!")]
    bool LoadRandomAttrs() => RandomAttrData.Load(_arrRandomAttrData);

    [Loads(33, "@suit", "Load suit.txt failed!")]
    bool LoadSuits() => SuitData.Load(_arrSuit);
}
