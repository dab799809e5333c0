namespace Gloamhold;

/// <summary>Marks a method that reads a table when the game starts. Says in which step, and what to log if it fails. The methods of a step run in the order of their tables' names.</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class LoadsAttribute(int step, string table, string failure) : Attribute
{
    public int Step => step;

    public string Table => table;

    public string Failure => failure;
}
