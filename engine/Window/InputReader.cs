/*
 * Turns the state of mouse, keyboard and gamepads into one Input per frame. Read runs its steps in
 * a fixed order: pointer, directions with gamepads, keys, then typed text. They share the Input's
 * IsFromGamepad flag, which lasts from frame to frame: mouse and keyboard clear it, a gamepad sets
 * it, and the step that runs last wins. Main button events come through a queue that MainButton
 * fills between frames, while the rest is asked from Raylib directly.
 */
using System.Numerics;
using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>Reads the player's input from mouse, keyboard and gamepads, once the window is open.</summary>
sealed class InputReader
{
    const int GamepadSlots = 4; // the slots to check for gamepads, because other devices can take the first ones

    /// <summary>
    /// ReadKeys looks up each pressed key here, so a key that isn't listed presses nothing. Several
    /// keys may lead to the same one of ours, as both Enter keys do.
    /// </summary>
    static readonly (KeyboardKey Raylib, Key Ours)[] _keys =
    [
        (KeyboardKey.Escape, Key.Back), (KeyboardKey.Enter, Key.Enter), (KeyboardKey.KpEnter, Key.Enter), (KeyboardKey.Backspace, Key.Erase),
        (KeyboardKey.Delete, Key.Delete), (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right), (KeyboardKey.Up, Key.Up),
        (KeyboardKey.Down, Key.Down), (KeyboardKey.Home, Key.Home), (KeyboardKey.End, Key.End), (KeyboardKey.Tab, Key.Tab), (KeyboardKey.Space, Key.Space), (KeyboardKey.Grave, Key.Console),
        (KeyboardKey.One, Key.Digit1), (KeyboardKey.Two, Key.Digit2), (KeyboardKey.Three, Key.Digit3), (KeyboardKey.Four, Key.Digit4), (KeyboardKey.Five, Key.Digit5),
        (KeyboardKey.Six, Key.Digit6), (KeyboardKey.Seven, Key.Digit7), (KeyboardKey.Eight, Key.Digit8), (KeyboardKey.Nine, Key.Digit9), (KeyboardKey.Zero, Key.Digit0),
    ];

    /// <summary>
    /// Only presses go through this table. ReadGamepad also asks for RightFaceDown by name to tell
    /// whether Enter is held, so another button for Enter must be changed in both places.
    /// </summary>
    static readonly (GamepadButton Raylib, Key Ours)[] _buttons =
    [
        (GamepadButton.RightFaceDown, Key.Enter), (GamepadButton.RightFaceRight, Key.Back), (GamepadButton.RightTrigger1, Key.Tab),
        (GamepadButton.RightFaceLeft, Key.Digit1), (GamepadButton.RightFaceUp, Key.Digit2), (GamepadButton.LeftTrigger1, Key.Digit3),
        (GamepadButton.LeftTrigger2, Key.Digit4), (GamepadButton.RightTrigger2, Key.Digit5), (GamepadButton.MiddleLeft, Key.Digit6),
        (GamepadButton.MiddleRight, Key.Digit7), (GamepadButton.RightThumb, Key.Space),
    ];

    readonly GameWindow _window;
    readonly char[] _typed = new char[64];
    readonly PadArrows _arrows = new();
    readonly ButtonQueue _presses = new();
    /// <summary>
    /// Null until the first Read, so that the first frame sets the input method whatever isTyping
    /// is. Later frames call it only on a change.
    /// </summary>
    bool? _wasTyping;

    /// <summary>
    /// Needs an open window, because MainButton hooks into it. MainButton keeps the same queue that
    /// ReadPointer empties.
    /// </summary>
    public InputReader(GameWindow window)
    {
        _window = window;
        MainButton.Watch(_presses);
    }

    /// <inheritdoc cref="GameWindow.Read"/>
    public void Read(Input input, bool isTyping)
    {
        if (_wasTyping != isTyping)
            InputMethod.SetEnabled(isTyping);
        _wasTyping = isTyping;
        ReadPointer(input);
        ReadDirection(input, isTyping);
        ReadKeys(input);
        input.Typed = ReadTypedText();
    }

    void ReadPointer(Input input)
    {
        var canvas = _window.Canvas;
        // The current state is reported before the queue is asked, so that it counts in this frame
        // even where the system hook isn't available.
        MainButton.ReportState();
        (input.Down, var mouse) = _presses.Next(Raylib.GetMousePosition());
        // Scales from points in the window to canvas units and turns the y axis round, as the
        // mouse counts down from the top. In a window of 1000 x 640, the canvas is 360 wide and
        // starts at x 320, so a mouse at x 410 gives 90 / 360 * 720 = 180.
        input.Pointer = new Vector2((mouse.X - canvas.X) / canvas.Width * GameWindow.CanvasWidth, (canvas.Top - mouse.Y) / canvas.Height * GameWindow.CanvasHeight);
        input.Wheel = Raylib.GetMouseWheelMove();
        (input.IsMiddleDown, input.IsRightDown) = (Raylib.IsMouseButtonDown(MouseButton.Middle), Raylib.IsMouseButtonDown(MouseButton.Right));
        if (input.Down || Raylib.GetMouseDelta() != default)
            input.IsFromGamepad = false;
        // Gamepads are read after this, so a press on one hides the pointer a frame later. The
        // cursor's state is compared first, so Raylib is called only on a change.
        bool hidesPointer = input.IsFromGamepad || input.MovesView && (input.IsMiddleDown || input.IsRightDown);
        if (hidesPointer && !Raylib.IsCursorHidden())
            Raylib.HideCursor();
        else if (!hidesPointer && Raylib.IsCursorHidden())
            Raylib.ShowCursor();
    }

    /// <summary>Reads the letter and arrow keys that work like a stick, and the gamepads.</summary>
    void ReadDirection(Input input, bool isTyping)
    {
        // Assigned afresh here, before the gamepads add their own button to it with "or".
        input.IsEnterDown = Raylib.IsKeyDown(KeyboardKey.Enter) || Raylib.IsKeyDown(KeyboardKey.KpEnter);
        // While the player types, the letters belong to the text and must not steer.
        var stick = isTyping ? default : GetDirection(KeyboardKey.A, KeyboardKey.D, KeyboardKey.S, KeyboardKey.W);
        input.SteersByLetter = stick != default;
        for (int pad = 0; pad < GamepadSlots; pad++)
            if (Raylib.IsGamepadAvailable(pad) && !GameWindow.IsInactive) // the system reports gamepads to windows without focus as well
                stick += ReadGamepad(input, pad);
        // Comes before the arrow keys are added, because ReadKeys presses those itself. Here only
        // WASD and the gamepads are turned into arrows.
        _arrows.Press(input, stick, Raylib.GetTime());
        stick += GetDirection(KeyboardKey.Left, KeyboardKey.Right, KeyboardKey.Down, KeyboardKey.Up);
        // Shortens only what is too long: W and D together give (1, 1), which becomes about (0.71,
        // 0.71), while a stick tilted by half keeps its 0.5.
        input.Stick = stick.LengthSquared() > 1 ? Vector2.Normalize(stick) : stick;
    }

    void ReadKeys(Input input)
    {
        bool isAltDown = WasDown(KeyboardKey.LeftAlt) || WasDown(KeyboardKey.RightAlt);
        bool isCommandDown = WasDown(KeyboardKey.LeftControl) || WasDown(KeyboardKey.RightControl) || WasDown(KeyboardKey.LeftSuper) || WasDown(KeyboardKey.RightSuper);
        // Empties Raylib's queue in the order of the presses. A modifier that went down and up
        // within this frame appears only here, so it is noted as it passes and affects the keys
        // after it. Alt+Enter switches full screen without pressing Enter.
        for (int key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed()) // includes keys that have been released again
        {
            input.IsFromGamepad = false;
            if (key is (int)KeyboardKey.LeftAlt or (int)KeyboardKey.RightAlt)
                isAltDown = true;
            else if (key is (int)KeyboardKey.LeftControl or (int)KeyboardKey.RightControl or (int)KeyboardKey.LeftSuper or (int)KeyboardKey.RightSuper)
                isCommandDown = true;
            else if (isCommandDown && key is (int)KeyboardKey.V or (int)KeyboardKey.C)
                input.Press(key == (int)KeyboardKey.V ? Key.Paste : Key.Copy);
            else if (key == (int)KeyboardKey.F11 || isAltDown && key == (int)KeyboardKey.Enter)
                _window.FillsScreen = !_window.FillsScreen;
            else
                foreach (var (raylib, ours) in _keys)
                    if ((int)raylib == key)
                        input.Press(ours);
        }
        // The queue above holds only first presses, so held keys are asked for separately. Only
        // keys that move or erase repeat; a held Enter must not confirm twice.
        foreach (var (raylib, ours) in _keys)
            if (ours is Key.Left or Key.Right or Key.Up or Key.Down or Key.Tab or Key.Erase or Key.Delete && Raylib.IsKeyPressedRepeat(raylib))
                input.Press(ours, isRepeat: true);
    }

    /// <summary>Reads the buttons of a gamepad, and returns the direction of its stick or cross.</summary>
    static Vector2 ReadGamepad(Input input, int pad)
    {
        foreach (var (raylib, ours) in _buttons)
            if (Raylib.IsGamepadButtonPressed(pad, raylib))
            {
                input.Press(ours);
                input.IsFromGamepad = true;
            }
        input.IsEnterDown |= Raylib.IsGamepadButtonDown(pad, GamepadButton.RightFaceDown);
        // Stick and cross add up, so an axis can reach 2 until ReadDirection shortens the sum.
        // Raylib counts the stick's y axis downwards, hence the minus.
        var direction = new Vector2(Raylib.GetGamepadAxisMovement(pad, GamepadAxis.LeftX) + Down(GamepadButton.LeftFaceRight) - Down(GamepadButton.LeftFaceLeft),
            Down(GamepadButton.LeftFaceUp) - Down(GamepadButton.LeftFaceDown) - Raylib.GetGamepadAxisMovement(pad, GamepadAxis.LeftY));
        // A stick at rest rarely reports exactly 0, so only a clear tilt makes the gamepad the
        // last device used.
        input.IsFromGamepad |= direction.Length() >= PadArrows.MinTilt;
        return direction;

        int Down(GamepadButton button) => Raylib.IsGamepadButtonDown(pad, button) ? 1 : 0;
    }

    /// <summary>Returns the direction of four keys, from −1 to 1 on each axis.</summary>
    static Vector2 GetDirection(KeyboardKey left, KeyboardKey right, KeyboardKey down, KeyboardKey up)
    {
        // Opposite keys held together cancel out: A and D give 0.
        return new(Down(right) - Down(left), Down(up) - Down(down));

        static int Down(KeyboardKey key) => Raylib.IsKeyDown(key) ? 1 : 0;
    }

    /// <summary>True if a key is down, or was until this frame: in a slow frame, the player presses Enter and lets go of Alt.</summary>
    static bool WasDown(KeyboardKey key) => Raylib.IsKeyDown(key) || Raylib.IsKeyReleased(key);

    string ReadTypedText()
    {
        int length = 0;
        // One letter can take two chars, so it is stored only while two are free. When the buffer
        // is full, the loop still empties the queue, or the rest would turn up in the next frame.
        for (int letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
            if (length + 2 <= _typed.Length)
                length += new System.Text.Rune(letter).EncodeToUtf16(_typed.AsSpan(length));
        return length == 0 ? "" : new string(_typed, 0, length);
    }
}
