namespace Gloamhold;

/// <summary>Reads a table when the game starts: in which step, and what the log says if it can't. Within a step they go by the names of their tables.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class LoadsAttribute(int step, string table, string failure) : Attribute
{
    public int Step => step;

    public string Table => table;

    public string Failure => failure;
}
