namespace Gloamhold;

/// <summary>The key under which the server sends a switch.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SwitchKeyAttribute(string key) : Attribute
{
    public string Key => key;
}
