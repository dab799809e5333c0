using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A queue for presses and releases of the main button. Each frame gets one, so that a click within a single frame counts too.</summary>
sealed class ButtonQueue
{
    readonly Queue<(bool Down, Vector2 At)> _changes = [];
    bool _down;

    /// <summary>Reports the button's current state. Only changes are queued.</summary>
    public void Report(bool down, Vector2 at)
    {
        if (down == _down)
            return;
        _down = down;
        _changes.Enqueue((down, at));
    }

    /// <summary>Returns the button's state for the next frame, and the pointer's position: where the button changed, or else the current one.</summary>
    public (bool Down, Vector2 At) Next(Vector2 pointer) => _changes.TryDequeue(out var change) ? change : (_down, pointer);
}
