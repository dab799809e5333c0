namespace Gloamhold.Engine;

public interface IHasAlpha
{
    /// <summary>The opacity, from 0 (invisible) to 1.</summary>
    float Alpha { get; set; }
}
