using System.Diagnostics.CodeAnalysis;

namespace Gloamhold.Engine;

/// <summary>A node or component of a scene. Either can be destroyed at any time: <c>if (thing)</c> checks that it still exists.</summary>
public abstract partial class SceneObject
{
    /// <summary>True once the object is destroyed. Calls to it then do nothing.</summary>
    public bool Gone { get; internal set; }

    public abstract Scene Scene { get; }

    /// <summary>True while the object and all nodes above it are active.</summary>
    public abstract bool Shown { get; }

    internal bool HasRoutines { get; set; }

    /// <summary>The last error that was reported for this object, so that the same one isn't reported again in every frame.</summary>
    internal string? LastError { get; set; }

    public static implicit operator bool([NotNullWhen(true)] SceneObject? thing) => thing is { Gone: false };

    /// <summary>Creates new components. This is the first step when a tree is shown.</summary>
    internal abstract void Create();

    /// <summary>Tells the object whether it is shown, if that has changed. This is the second step. It can be called at any time, even while it runs.</summary>
    internal abstract void Refresh();
}
