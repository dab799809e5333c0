namespace Gloamhold.Engine;

/// <summary>Something that can be seen through: a node, or a component that draws one.</summary>
public interface IFades
{
    /// <summary>From 0, not seen, to 1.</summary>
    float Alpha { get; set; }
}
