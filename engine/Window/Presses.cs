using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A queue for presses and releases of the main button. Each frame gets one, so that a click within a single frame counts too.</summary>
sealed class Presses
{
    readonly Queue<(bool Down, Vector2 At)> _due = [];
    bool _down;

    /// <summary>Reports the button's current state. Only changes are queued.</summary>
    public void Tell(bool down, Vector2 at)
    {
        if (down == _down)
            return;
        _down = down;
        _due.Enqueue((down, at));
    }

    /// <summary>Returns the button's state for the next frame, and the pointer's position: where the button changed, or else the current one.</summary>
    public (bool Down, Vector2 At) Next(Vector2 pointer) => _due.TryDequeue(out var change) ? change : (_down, pointer);
}
