using System.Diagnostics.CodeAnalysis;

namespace Gloamhold.Engine;

/// <summary>What lives in a scene and may be gone tomorrow: a node or a component. <c>if (thing)</c> asks whether it is still there.</summary>
public abstract class Living
{
    /// <summary>True once it was destroyed. Whatever is asked of it then does nothing.</summary>
    public bool Gone { get; internal set; }

    public abstract Scene Scene { get; }

    /// <summary>True while the node and all above it are active.</summary>
    public abstract bool Shown { get; }

    public static implicit operator bool([NotNullWhen(true)] Living? thing) => thing is { Gone: false };
}
