namespace Gloamhold;

/// <summary>What counts of a friend whom one has invited: the layer he reached.</summary>
public enum _ePopularType
{
    Layer = 1,
}
