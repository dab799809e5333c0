namespace Gloamhold;

/// <summary>Things of which the buyer of a box picks one.</summary>
public sealed class CCustomeBox
{
    public List<CItemInfo> _listCustom { get; init; } = [];
}
