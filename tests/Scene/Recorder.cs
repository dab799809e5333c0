namespace Gloamhold.Tests;

/// <summary>Writes down each call that it gets, and can do something about it.</summary>
sealed class Recorder(List<string> calls, string name = "") : Component
{
    public Action<string>? Does { get; set; }

    protected override void OnCreated() => Tell("created");
    protected override void OnShown() => Tell("shown");
    protected override void OnStarted() => Tell("started");
    protected override void OnFixedStep() => Tell("fixed");
    protected override void OnFrame() => Tell("frame");
    protected override void OnLateFrame() => Tell("late");
    protected override void OnHidden() => Tell("hidden");
    protected override void OnDestroyed() => Tell("destroyed");
    protected override void OnPause(bool paused) => Tell(paused ? "pause" : "resume");
    protected override void OnQuit() => Tell("quit");

    void Tell(string call)
    {
        calls.Add(name + call);
        Does?.Invoke(call);
    }
}
