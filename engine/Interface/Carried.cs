namespace Gloamhold.Engine;

/// <summary>The object that the player is dragging, until it is dropped.</summary>
/// <param name="thing">The object of the game, such as an item.</param>
/// <param name="picture">The widget that follows the pointer.</param>
public sealed class Carried(object thing, Widget picture)
{
    public object Thing { get; } = thing;
    public Widget Picture { get; } = picture;

    /// <summary>Called when the player drops the object where no widget takes it.</summary>
    public Action? Cancelled { get; set; }
}
