namespace Gloamhold;

/// <summary>A group of items in a store box. The buyer chooses one of them.</summary>
public sealed class CCustomeBox
{
    public List<CItemInfo> _listCustom { get; init; } = [];
}
