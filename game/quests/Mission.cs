namespace Gloamhold;

/// <summary>An active mission and its progress.</summary>
public sealed class Mission(TaskData data)
{
    public TaskData Data => data;

    public uint Progress { get; internal set; }

    public uint Target => data._tagData.data;

    public uint ShownProgress => Math.Min(Progress, Target);
}
