namespace Gloamhold.Engine;

/// <summary>What becomes of a routine when its owner is hidden. When the owner is destroyed, it always ends.</summary>
public enum Hiding
{
    /// <summary>It ends for good; its <c>finally</c> blocks run.</summary>
    Ends,

    /// <summary>It stands still and goes on when the owner is shown again.</summary>
    Pauses,
}
