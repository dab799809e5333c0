using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Keys that the game knows, whatever the keyboard.</summary>
public enum Key { Back, Enter, Erase, Delete, Left, Right, Up, Down, Home, End, Tab, Space, Paste, Copy, Console, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Digit0 }

/// <summary>What the player's hands do in this frame. The window fills it from mouse, finger, keyboard and pad; a test fills it by hand.</summary>
public sealed class Input
{
    readonly HashSet<Key> _pressed = [];

    /// <summary>The finger or mouse on the canvas: 720 x 1280 units, origin bottom left.</summary>
    public Vector2 Pointer { get; set; }

    /// <summary>The finger touches, or the main button is down.</summary>
    public bool Down { get; set; }

    /// <summary>Notches of the wheel, away from the player.</summary>
    public float Wheel { get; set; }

    /// <summary>The mouse's middle button is down, which shoves the picture, or its right one, which turns it.</summary>
    public bool Shoves { get; set; }

    /// <inheritdoc cref="Shoves"/>
    public bool Turns { get; set; }

    /// <summary>The game looks round with these buttons: until they are up the window hides the pointer.</summary>
    public bool LooksRound { get; set; }

    /// <summary>Text typed in this frame, composed characters included.</summary>
    public string Typed { get; set; } = "";

    /// <summary>The pad's stick or the arrow and WASD keys, at most 1 long.</summary>
    public Vector2 Stick { get; set; }

    /// <summary>Enter is down, or the pad's button for it.</summary>
    public bool Holds { get; set; }

    /// <summary>True in the frame in which the key goes down. Held, the keys that move and erase come again and again. A pad's buttons and its stick come as keys too.</summary>
    public bool Pressed(Key key) => _pressed.Contains(key);

    public void Press(Key key) => _pressed.Add(key);

    /// <summary>The keys and the pad do nothing in this frame, not even those that are held.</summary>
    public void IgnoreKeys()
    {
        EndFrame();
        (Stick, Holds) = (default, false);
    }

    /// <summary>Forgets what happened only in this frame.</summary>
    public void EndFrame()
    {
        _pressed.Clear();
        (Wheel, Typed) = (0, "");
    }
}
