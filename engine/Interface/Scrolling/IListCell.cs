namespace Gloamhold.Engine;

/// <summary>A component on the cells of a <see cref="ListView"/>. It is called with the index of the entry that its cell shows from now on.</summary>
public interface IListCell
{
    void ScrollCellIndex(int index);
}
