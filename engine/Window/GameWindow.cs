using System.Numerics;
using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>The native window: its size, the upright canvas in its middle, and screenshots.</summary>
public sealed class GameWindow : IDisposable
{
    public const string Title = "Gloamhold";
    public const float CanvasWidth = 720, CanvasHeight = 1280;
    const float ScreenShare = .9f; // a new window leaves room for its title bar
    const double ScreenCheckInterval = 1; // seconds

    readonly InputReader _inputReader;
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
        _inputReader = new(this);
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
        ScreenSaverBlocker.KeepScreenOn(!IsInactive);
        if (FillsScreen && OperatingSystem.IsLinux() && !IsInactive && Raylib.GetTime() > _nextScreenCheck)
            FollowScreen();
        _inputReader.Read(input, isTyping);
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
}
