namespace Gloamhold.Engine;

/// <summary>Something that the player picked up with the finger and has not let go yet.</summary>
/// <param name="thing">What it stands for, as the game knows it.</param>
/// <param name="picture">What hangs on the finger.</param>
public sealed class Carried(object thing, Widget picture)
{
    public object Thing { get; } = thing;
    public Widget Picture { get; } = picture;

    /// <summary>It was let go where nobody takes it.</summary>
    public Action? Cancelled { get; set; }
}
