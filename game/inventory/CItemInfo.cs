namespace Gloamhold;

/// <summary>An amount of an item or a currency: a reward, a price or a find.</summary>
public sealed class CItemInfo(uint id = 0, int count = 0)
{
    RandomData._UINT _id = id.Guarded();
    RandomData._INT _count = count.Guarded();

    public uint _uItemID
    {
        get => _id;
        set => _id.data = value;
    }

    public int _nItemNum
    {
        get => _count;
        set => _count.data = value;
    }
}
