using System.Diagnostics.CodeAnalysis;

namespace Gloamhold.Engine;

/// <summary>What lives in a scene and may be gone tomorrow: a node or a component. <c>if (thing)</c> asks whether it is still there.</summary>
public abstract partial class Living
{
    /// <summary>True once it was destroyed. Whatever is asked of it then does nothing.</summary>
    public bool Gone { get; internal set; }

    public abstract Scene Scene { get; }

    /// <summary>True while the node and all above it are active.</summary>
    public abstract bool Shown { get; }

    internal bool HasRoutines { get; set; }

    /// <summary>The last failure that was reported; the same one is not reported in every frame.</summary>
    internal string? Trouble { get; set; }

    public static implicit operator bool([NotNullWhen(true)] Living? thing) => thing is { Gone: false };

    /// <summary>First round when a tree is shown: whatever is new comes to life.</summary>
    internal abstract void Create();

    /// <summary>Second round: tells it what changed since it was last told. Any number of calls is safe, also from within its own.</summary>
    internal abstract void Refresh();
}
