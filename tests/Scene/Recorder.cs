/*
 * Writes the calls that a component gets into a list owned by the test, so several recorders can
 * share one log that shows their common order.
 */
namespace Gloamhold.Tests;

/// <summary>Logs each call that it gets, and can react to it.</summary>
sealed class Recorder(List<string> calls, string name = "") : Component
{
    public Action<string>? OnCall { get; set; }

    protected internal override void OnCreated() => Record("created");
    protected internal override void OnShown() => Record("shown");
    protected internal override void OnStarted() => Record("started");
    protected internal override void OnFixedStep() => Record("fixed");
    protected internal override void OnFrame() => Record("frame");
    protected internal override void OnLateFrame() => Record("late");
    protected internal override void OnHidden() => Record("hidden");
    protected internal override void OnDestroyed() => Record("destroyed");
    protected internal override void OnQuit() => Record("quit");

    void Record(string call)
    {
        // The call is logged before the reaction, so it stays in the log even if OnCall throws.
        // OnCall gets the call without the prefix.
        calls.Add(name + call);
        OnCall?.Invoke(call);
    }
}
