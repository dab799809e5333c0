namespace Gloamhold.Engine;

public static class Copying
{
    /// <summary>
    /// Copies a node with its components and everything below, as windows do with their hidden templates. References inside the copied tree point into the copy,
    /// those outside stay; arrays, lists and dictionaries are copied too; listeners are dropped. The copy begins its life anew.
    /// Without a parent it stands beside its original.
    /// </summary>
    public static T Copy<T>(this T original, Node? parent = null, string? name = null) where T : Node
    {
        parent ??= original.Parent ?? throw new InvalidOperationException("The root of a scene cannot be copied.");
        return original.Gone || parent.Gone ? original : (T)new Copier().Copy(original, parent, name ?? original.Name);
    }
}
