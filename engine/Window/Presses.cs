using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>What happened to the main button, one change a frame and in its turn: a tap that began and ended within one frame counts too.</summary>
sealed class Presses
{
    readonly Queue<(bool Down, Vector2 At)> _due = [];
    bool _down;

    /// <summary>How the button is now. Only a change counts, however often it is told.</summary>
    public void Tell(bool down, Vector2 at)
    {
        if (down == _down)
            return;
        _down = down;
        _due.Enqueue((down, at));
    }

    /// <summary>The button in the next frame, and the pointer: where the change happened, otherwise where it is now.</summary>
    public (bool Down, Vector2 At) Next(Vector2 pointer) => _due.TryDequeue(out var change) ? change : (_down, pointer);
}
