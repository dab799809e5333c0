using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The keys that the game uses, on any keyboard or gamepad.</summary>
public enum Key { Back, Enter, Erase, Delete, Left, Right, Up, Down, Home, End, Tab, Space, Paste, Copy, Console, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Digit0 }

/// <summary>The player's input in one frame, from mouse, finger, keyboard and gamepad. Tests set it themselves.</summary>
public sealed class Input
{
    readonly HashSet<Key> _pressed = [], _repeated = [];
    bool _wasHeld; // in the last frame

    /// <summary>The position of the finger or mouse on the canvas: 720 x 1280 units, origin bottom left.</summary>
    public Vector2 Pointer { get; set; }

    /// <summary>True while the finger touches the screen or the main mouse button is down.</summary>
    public bool Down { get; set; }

    /// <summary>The notches by which the wheel was turned; above 0 is away from the player.</summary>
    public float Wheel { get; set; }

    /// <summary>True while the middle mouse button is down, which moves the view.</summary>
    public bool IsMiddleDown { get; set; }

    /// <summary>True while the right mouse button is down, which turns the view.</summary>
    public bool IsRightDown { get; set; }

    /// <summary>True while the game moves or turns its view with the mouse buttons. The window then hides the pointer.</summary>
    public bool MovesView { get; set; }

    /// <summary>Text typed in this frame, composed characters included.</summary>
    public string Typed { get; set; } = "";

    /// <summary>The direction of the gamepad's stick, or of the arrow and WASD keys; its length is at most 1.</summary>
    public Vector2 Stick { get; set; }

    /// <summary>True while W, A, S or D is down and works as an arrow key.</summary>
    public bool SteersByLetter { get; set; }

    /// <summary>True while Enter, or the gamepad's button for it, is down.</summary>
    public bool IsEnterDown { get; set; }

    /// <summary>True if the player's last input came from a gamepad, so that texts can name its buttons.</summary>
    public bool IsFromGamepad { get; set; }

    /// <summary>True in a frame in which the player presses, holds or releases something. What happens then is probably the result of it.</summary>
    public bool IsInUse => IsHeld || _wasHeld || _pressed.Count > 0;

    bool IsHeld => Down || IsEnterDown || Stick.Length() >= PadArrows.MinTilt;

    /// <summary>Returns true in the frame in which a key goes down. Keys that move or erase repeat while they are held. Gamepad buttons and the stick count as keys.</summary>
    public bool Pressed(Key key) => _pressed.Contains(key);

    /// <summary>True if a key only counts as pressed because the player still holds it.</summary>
    public bool IsRepeat(Key key) => _repeated.Contains(key);

    /// <param name="key">The key or button.</param>
    /// <param name="isRepeat">True if the player has held it since an earlier press.</param>
    public void Press(Key key, bool isRepeat = false)
    {
        _pressed.Add(key);
        if (isRepeat)
            _repeated.Add(key);
    }

    /// <summary>Ignores keyboard, gamepad and wheel in this frame, including keys that are held.</summary>
    public void IgnoreKeys()
    {
        EndFrame();
        (Stick, IsEnterDown) = (default, false);
    }

    /// <summary>Ignores the arrow keys in this frame.</summary>
    public void IgnoreArrows() => _pressed.RemoveWhere(static key => key is Key.Left or Key.Right or Key.Up or Key.Down);

    /// <summary>Clears the input that counts only for one frame.</summary>
    public void EndFrame()
    {
        _wasHeld = IsHeld;
        _pressed.Clear();
        _repeated.Clear();
        (Wheel, Typed) = (0, "");
    }
}
