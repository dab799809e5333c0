using System.Numerics;
using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>The native window: its size, the upright canvas in its middle, the player's input, and screenshots.</summary>
public sealed class GameWindow : IDisposable
{
    public const string Title = "Gloamhold";
    public const float CanvasWidth = 720, CanvasHeight = 1280;
    const float ScreenShare = .9f; // a new window leaves room for its title bar
    const double ScreenCheckInterval = 1; // seconds
    const int GamepadSlots = 4; // the slots to check for gamepads, because other devices can take the first ones

    static readonly (KeyboardKey Raylib, Key Ours)[] _keys =
    [
        (KeyboardKey.Escape, Key.Back), (KeyboardKey.Enter, Key.Enter), (KeyboardKey.KpEnter, Key.Enter), (KeyboardKey.Backspace, Key.Erase),
        (KeyboardKey.Delete, Key.Delete), (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right), (KeyboardKey.Up, Key.Up),
        (KeyboardKey.Down, Key.Down), (KeyboardKey.Home, Key.Home), (KeyboardKey.End, Key.End), (KeyboardKey.Tab, Key.Tab), (KeyboardKey.Space, Key.Space), (KeyboardKey.Grave, Key.Console),
        (KeyboardKey.One, Key.Digit1), (KeyboardKey.Two, Key.Digit2), (KeyboardKey.Three, Key.Digit3), (KeyboardKey.Four, Key.Digit4), (KeyboardKey.Five, Key.Digit5),
        (KeyboardKey.Six, Key.Digit6), (KeyboardKey.Seven, Key.Digit7), (KeyboardKey.Eight, Key.Digit8), (KeyboardKey.Nine, Key.Digit9), (KeyboardKey.Zero, Key.Digit0),
    ];

    static readonly (GamepadButton Raylib, Key Ours)[] _buttons =
    [
        (GamepadButton.RightFaceDown, Key.Enter), (GamepadButton.RightFaceRight, Key.Back), (GamepadButton.RightTrigger1, Key.Tab),
        (GamepadButton.RightFaceLeft, Key.Digit1), (GamepadButton.RightFaceUp, Key.Digit2), (GamepadButton.LeftTrigger1, Key.Digit3),
        (GamepadButton.LeftTrigger2, Key.Digit4), (GamepadButton.RightTrigger2, Key.Digit5), (GamepadButton.MiddleLeft, Key.Digit6),
        (GamepadButton.MiddleRight, Key.Digit7), (GamepadButton.RightThumb, Key.Space),
    ];

    readonly char[] _typed = new char[64];
    readonly PadArrows _arrows = new();
    readonly ButtonQueue _presses = new();
    bool? _wasTyping;
    Vector2 _filledSize; // of the screen, when the window last filled it
    double _nextScreenCheck;

    /// <summary>Opens the window, hidden until <see cref="Show"/>. Without a size it is as tall as the screen allows.</summary>
    public GameWindow(int width = 0, int height = 0, bool smoothEdges = true)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.HiddenWindow | ConfigFlags.AlwaysRunWindow; // a minimized window must still react when the player closes it
        Raylib.SetConfigFlags(smoothEdges ? flags | ConfigFlags.Msaa4xHint : flags);
        Raylib.InitWindow(width > 0 ? width : 360, height > 0 ? height : 640, Title);
        if (!Raylib.IsWindowReady())
            throw new InvalidOperationException("No window could be opened. The game needs a screen and OpenGL 3.3.");
        SetIcon();
        MainButton.Watch(_presses);
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(270, 480);
        int screen = Raylib.GetCurrentMonitor();
        if (height <= 0)
            EnlargeToScreen(screen);
        Raylib.SetTargetFPS(Math.Max(60, Raylib.GetMonitorRefreshRate(screen)));
    }

    /// <summary>The number of pixels for each point, the unit of window sizes and pointer positions: 2 on most Macs, otherwise 1.</summary>
    public static float PixelsPerPoint => Raylib.GetScreenHeight() is > 0 and var height ? Math.Max(1, Raylib.GetRenderHeight() / (float)height) : 1;

    public int Width => Raylib.GetScreenWidth();

    public int Height => Raylib.GetScreenHeight();

    /// <summary>True if the window fills the screen. The player can change that at any time.</summary>
    public bool FillsScreen
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value && OperatingSystem.IsLinux() && Raylib.IsWindowMaximized())
                Raylib.RestoreWindow(); // Linux desktops keep a maximized window off the task bar
            if (OperatingSystem.IsMacOS())
                FillMac();
            else
                Raylib.ToggleBorderlessWindowed();
            if (value)
                Raylib.ClearWindowState(ConfigFlags.TopmostWindow); // other windows must be able to come in front
            FillsScreenChanged?.Invoke(value);
        }
    }

    /// <summary>Called when full screen is turned on or off, so that the setting can be saved.</summary>
    public Action<bool>? FillsScreenChanged { get; set; }

    /// <summary>True if another window has the focus, or this one is minimized.</summary>
    public static bool IsInactive => !Raylib.IsWindowFocused() || Raylib.IsWindowMinimized();

    /// <summary>True once the player has closed the window.</summary>
    public bool Closing => Raylib.WindowShouldClose();

    /// <summary>The rectangle of the canvas, in points from the window's top left. It is always 9:16, and as large as fits.</summary>
    public Box Canvas
    {
        get
        {
            float scale = MathF.Min(Width / CanvasWidth, Height / CanvasHeight);
            float width = MathF.Max(1, MathF.Round(CanvasWidth * scale)), height = MathF.Max(1, MathF.Round(CanvasHeight * scale)); // a hidden window can have size 0
            return new(MathF.Floor((Width - width) / 2), MathF.Floor((Height - height) / 2), width, height);
        }
    }

    /// <summary>Writes the player's input since the last frame to <paramref name="input"/>.</summary>
    /// <param name="isTyping">True while the player types text. Otherwise W, A, S and D work like a stick.</param>
    public void Read(Input input, bool isTyping = false)
    {
        if (_wasTyping != isTyping)
            InputMethod.SetEnabled(isTyping);
        _wasTyping = isTyping;
        ScreenSaverBlocker.KeepScreenOn(!IsInactive);
        if (FillsScreen && OperatingSystem.IsLinux() && !IsInactive && Raylib.GetTime() > _nextScreenCheck)
            FollowScreen();
        var canvas = Canvas;
        MainButton.ReportState();
        (input.Down, var mouse) = _presses.Next(Raylib.GetMousePosition());
        input.Pointer = new Vector2((mouse.X - canvas.X) / canvas.Width * CanvasWidth, (canvas.Top - mouse.Y) / canvas.Height * CanvasHeight);
        input.Wheel = Raylib.GetMouseWheelMove();
        (input.IsMiddleDown, input.IsRightDown) = (Raylib.IsMouseButtonDown(MouseButton.Middle), Raylib.IsMouseButtonDown(MouseButton.Right));
        if (input.Down || Raylib.GetMouseDelta() != default)
            input.IsFromGamepad = false;
        bool hidesPointer = input.IsFromGamepad || input.MovesView && (input.IsMiddleDown || input.IsRightDown);
        if (hidesPointer && !Raylib.IsCursorHidden())
            Raylib.HideCursor();
        else if (!hidesPointer && Raylib.IsCursorHidden())
            Raylib.ShowCursor();
        input.IsEnterDown = Raylib.IsKeyDown(KeyboardKey.Enter) || Raylib.IsKeyDown(KeyboardKey.KpEnter);
        var stick = isTyping ? default : GetDirection(KeyboardKey.A, KeyboardKey.D, KeyboardKey.S, KeyboardKey.W);
        input.SteersByLetter = stick != default;
        for (int pad = 0; pad < GamepadSlots; pad++)
            if (Raylib.IsGamepadAvailable(pad) && !IsInactive) // the system reports gamepads to windows without focus as well
                stick += Read(input, pad);
        _arrows.Press(input, stick, Raylib.GetTime());
        stick += GetDirection(KeyboardKey.Left, KeyboardKey.Right, KeyboardKey.Down, KeyboardKey.Up);
        input.Stick = stick.LengthSquared() > 1 ? Vector2.Normalize(stick) : stick;
        bool isAltDown = WasDown(KeyboardKey.LeftAlt) || WasDown(KeyboardKey.RightAlt);
        bool isCommandDown = WasDown(KeyboardKey.LeftControl) || WasDown(KeyboardKey.RightControl) || WasDown(KeyboardKey.LeftSuper) || WasDown(KeyboardKey.RightSuper);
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
                FillsScreen = !FillsScreen;
            else
                foreach (var (raylib, ours) in _keys)
                    if ((int)raylib == key)
                        input.Press(ours);
        }
        foreach (var (raylib, ours) in _keys)
            if (ours is Key.Left or Key.Right or Key.Up or Key.Down or Key.Tab or Key.Erase or Key.Delete && Raylib.IsKeyPressedRepeat(raylib))
                input.Press(ours, isRepeat: true);
        input.Typed = ReadTypedText();
    }

    /// <summary>Gives the open window the game's icon. On a Mac, windows have none.</summary>
    internal static unsafe void SetIcon()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var file = typeof(GameWindow).Assembly.GetManifestResourceStream("gloamhold.ico")!;
        byte[] data = new byte[file.Length];
        file.ReadExactly(data);
        var sizes = new Image[BitConverter.ToInt16(data, 4)]; // the file contains a PNG picture for each size
        for (int i = 0; i < sizes.Length; i++)
        {
            int entry = 6 + 16 * i, length = BitConverter.ToInt32(data, entry + 8), start = BitConverter.ToInt32(data, entry + 12);
            sizes[i] = Raylib.LoadImageFromMemory(".png", data[start..(start + length)]);
        }
        fixed (Image* first = sizes)
            Raylib.SetWindowIcons(first, sizes.Length);
        foreach (var size in sizes)
            Raylib.UnloadImage(size);
    }

    /// <summary>Makes the window visible. Called when the first picture is ready.</summary>
    public void Show()
    {
        if (!Raylib.IsWindowHidden())
            return;
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        if (OperatingSystem.IsMacOS())
            FillMac();
    }

    /// <summary>Saves what has been drawn so far as a PNG file, with smooth edges.</summary>
    public static void Capture(string path)
    {
        Rlgl.DrawRenderBatchActive();
        using var copy = new OffscreenPicture();
        copy.Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        copy.CopyFromWindow(0, 0);
        var picture = copy.Download();
        Raylib.ImageFormat(ref picture, PixelFormat.UncompressedR8G8B8);
        Write(picture, path);
    }

    /// <summary>Saves a picture as a PNG file and unloads it. On Windows, Raylib itself can't write to a path with non-ASCII letters.</summary>
    public static unsafe void Write(Image picture, string path)
    {
        int size = 0;
        using var kind = new AnsiBuffer(".png");
        byte* file = (byte*)Raylib.ExportImageToMemory(picture, kind.AsPointer(), &size);
        Raylib.UnloadImage(picture);
        if (file is null)
            throw new IOException($"The picture for {path} could not be made.");
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            using var target = File.Create(path);
            target.Write(new ReadOnlySpan<byte>(file, size));
        }
        finally
        {
            Raylib.MemFree(file);
        }
    }

    public void Dispose() => Raylib.CloseWindow();

    /// <summary>Enlarges the new window. It stands in the middle of the area without task bar and Dock, so the nearer screen edge tells how large that area is.</summary>
    static void EnlargeToScreen(int screen)
    {
        var middle = Raylib.GetWindowPosition() + new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()) / 2;
        var fromTopLeft = middle - Raylib.GetMonitorPosition(screen);
        var freeSize = Vector2.Min(fromTopLeft, new Vector2(Raylib.GetMonitorWidth(screen), Raylib.GetMonitorHeight(screen)) - fromTopLeft) * 2;
        float scale = MathF.Min(freeSize.X / CanvasWidth, freeSize.Y / CanvasHeight) * ScreenShare;
        int width = (int)(CanvasWidth * scale), height = (int)(CanvasHeight * scale);
        Raylib.SetWindowSize(width, height);
        Raylib.SetWindowPosition((int)middle.X - width / 2, (int)middle.Y - height / 2);
    }

    /// <summary>Fits a window that fills the screen to it again if the size of the screen has changed, as when a laptop loses its monitor. On Linux, the window would keep its size.</summary>
    void FollowScreen()
    {
        _nextScreenCheck = Raylib.GetTime() + ScreenCheckInterval;
        int screen = Raylib.GetCurrentMonitor();
        var size = new Vector2(Raylib.GetMonitorWidth(screen), Raylib.GetMonitorHeight(screen));
        if (size == _filledSize)
            return;
        _filledSize = size;
        var corner = Raylib.GetMonitorPosition(screen);
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
    }

    unsafe void FillMac()
    {
        if (!Raylib.IsWindowHidden())
            Cocoa.FillScreen((nint)Raylib.GetWindowHandle(), FillsScreen);
    }

    /// <summary>Reads the buttons of a gamepad, and returns the direction of its stick or cross.</summary>
    static Vector2 Read(Input input, int pad)
    {
        foreach (var (raylib, ours) in _buttons)
            if (Raylib.IsGamepadButtonPressed(pad, raylib))
            {
                input.Press(ours);
                input.IsFromGamepad = true;
            }
        input.IsEnterDown |= Raylib.IsGamepadButtonDown(pad, GamepadButton.RightFaceDown);
        var direction = new Vector2(Raylib.GetGamepadAxisMovement(pad, GamepadAxis.LeftX) + Down(GamepadButton.LeftFaceRight) - Down(GamepadButton.LeftFaceLeft),
            Down(GamepadButton.LeftFaceUp) - Down(GamepadButton.LeftFaceDown) - Raylib.GetGamepadAxisMovement(pad, GamepadAxis.LeftY));
        input.IsFromGamepad |= direction.Length() >= PadArrows.MinTilt;
        return direction;

        int Down(GamepadButton button) => Raylib.IsGamepadButtonDown(pad, button) ? 1 : 0;
    }

    /// <summary>Returns the direction of four keys, from −1 to 1 on each axis.</summary>
    static Vector2 GetDirection(KeyboardKey left, KeyboardKey right, KeyboardKey down, KeyboardKey up)
    {
        return new(Down(right) - Down(left), Down(up) - Down(down));

        static int Down(KeyboardKey key) => Raylib.IsKeyDown(key) ? 1 : 0;
    }

    /// <summary>True if a key is down, or was until this frame: in a slow frame, the player presses Enter and lets go of Alt.</summary>
    static bool WasDown(KeyboardKey key) => Raylib.IsKeyDown(key) || Raylib.IsKeyReleased(key);

    string ReadTypedText()
    {
        int length = 0;
        for (int letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
            if (length + 2 <= _typed.Length)
                length += new System.Text.Rune(letter).EncodeToUtf16(_typed.AsSpan(length));
        return length == 0 ? "" : new string(_typed, 0, length);
    }
}
