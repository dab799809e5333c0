namespace Gloamhold;

/// <summary>A mission that is under way, and how far it has come.</summary>
public sealed class Mission(TaskData data)
{
    public TaskData Data => data;

    public uint Progress { get; internal set; }

    public uint Target => data._tagData.data;

    /// <summary>The same as people read it: nobody does more than was asked.</summary>
    public uint Shown => Math.Min(Progress, Target);
}
