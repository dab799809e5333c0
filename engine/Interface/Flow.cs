namespace Gloamhold.Engine;

/// <summary>How a group places its children.</summary>
public enum Flow
{
    Row,
    Column,
    Grid,
}
