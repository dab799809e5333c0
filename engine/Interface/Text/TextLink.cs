using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A link in a laid-out text: its target, and a box for each line that it covers (canvas units from the text's lower left corner, y up).</summary>
public sealed class TextLink(string target)
{
    internal readonly List<Box> BoxList = [];

    public string Target { get; } = target;
    public IReadOnlyList<Box> Boxes => BoxList;

    public bool Has(Vector2 point)
    {
        foreach (var box in BoxList)
            if (box.Has(point))
                return true;
        return false;
    }
}
