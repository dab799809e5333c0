namespace Gloamhold.Engine;

/// <summary>A component on the cells of a <see cref="ListView"/>, told which entry its cell shows from now on.</summary>
public interface IListCell
{
    void ScrollCellIndex(int index);
}
