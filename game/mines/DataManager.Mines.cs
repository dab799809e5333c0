namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly KeyedList<uint, MineData> _arrMineData = new(static data => data._id);

    /// <summary>
    /// The type's number serves as the row's id.
    /// </summary>
    public MineData? GetMineData(eMineType type) => _arrMineData.Of((uint)type);

    [Loads(13, "@mine", "LoadMineData failed!")]
    bool LoadMines() => Records.Load("@mine", _arrMineData, static row => new MineData(row), keepsIdZero: true);
}
