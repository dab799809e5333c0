namespace Gloamhold.Engine;

/// <summary>A thing that the player is dragging and has not dropped yet.</summary>
/// <param name="thing">The dragged object of the game, such as an item.</param>
/// <param name="picture">The widget that follows the pointer.</param>
public sealed class Carried(object thing, Widget picture)
{
    public object Thing { get; } = thing;
    public Widget Picture { get; } = picture;

    /// <summary>Called when the player drops the thing where no widget takes it.</summary>
    public Action? Cancelled { get; set; }
}
