namespace Gloamhold.Tests;

/// <summary>Logs each call that it gets, and can react to it.</summary>
sealed class Recorder(List<string> calls, string name = "") : Component
{
    public Action<string>? Does { get; set; }

    protected internal override void OnCreated() => Tell("created");
    protected internal override void OnShown() => Tell("shown");
    protected internal override void OnStarted() => Tell("started");
    protected internal override void OnFixedStep() => Tell("fixed");
    protected internal override void OnFrame() => Tell("frame");
    protected internal override void OnLateFrame() => Tell("late");
    protected internal override void OnHidden() => Tell("hidden");
    protected internal override void OnDestroyed() => Tell("destroyed");
    protected internal override void OnQuit() => Tell("quit");

    void Tell(string call)
    {
        calls.Add(name + call);
        Does?.Invoke(call);
    }
}
