/*
 * Shows a message by the simplest means each system has: a dialog of Windows or macOS, or else a
 * small Raylib window. For that window, Open paints the whole text once into a texture, with the
 * game's fonts or with Raylib's built-in one, and then draws it each frame until a key is pressed
 * or the window is closed.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>A simple window with a message, for when the game itself can't show anything any more.</summary>
public static partial class MessageWindow
{
    const int Width = 560, Margin = 28, LetterSize = 20, LineHeight = 28;

    static readonly Color _background = new(30, 33, 70, 255);

    /// <summary>Shows a text until the player closes the window. Does nothing if no window can be opened.</summary>
    /// <param name="fonts">The game's fonts. Without them, Linux shows only Latin letters.</param>
    public static void Show(string text, Fonts? fonts = null)
    {
        // Each branch waits until the player is done. On macOS the text is passed as an argument,
        // not written into the script, so quotation marks in it can't break the script.
        if (OperatingSystem.IsWindows())
            _ = MessageBoxW(owner: 0, text, GameWindow.Title, kind: 0);
        else if (OperatingSystem.IsMacOS())
            Process.Start("osascript", ["-e", "on run argv", "-e", $"display alert \"{GameWindow.Title}\" message (item 1 of argv)", "-e", "end run", text])?.WaitForExit();
        else if (Environment.GetEnvironmentVariable("DISPLAY") is not null)
            Open(text, fonts);
    }

    static unsafe void Open(string text, Fonts? fonts)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        if (Raylib.IsWindowReady())
            Raylib.CloseWindow(); // the game's window, if the game failed while opening it
        // Opens one line high, 84 points, because textures and Raylib's font need an open window.
        // The real height is known only once the page is painted.
        Raylib.InitWindow(Width, Margin * 2 + LineHeight, GameWindow.Title);
        if (!Raylib.IsWindowReady())
            return;
        GameWindow.SetIcon();
        var page = fonts is null ? PaintWithoutFonts(text) : Paint(text, fonts);
        Raylib.SetWindowSize(page.Width, page.Height);
        Raylib.SetTargetFPS(30);
        while (!Raylib.WindowShouldClose() && Raylib.GetKeyPressed() == 0)
        {
            Raylib.BeginDrawing();
            Raylib.ClearBackground(_background);
            Raylib.DrawTexture(page, 0, 0, Color.White);
            Raylib.EndDrawing();
        }
        Raylib.CloseWindow();
    }

    static unsafe Texture2D Paint(string text, Fonts fonts)
    {
        var style = new TextStyle("notice", Title: false, LetterSize, Colour.White, Colour.White, Outline: 0, OutlineColour: default, Drop: 0);
        var run = new TextLayouter(fonts).LayOut(text, style, Width - 2 * Margin, align: Align.Left | Align.Top, wrap: true);
        var picture = Picture.Paint(Width, (int)run.Height + 2 * Margin, canvas =>
        {
            foreach (var character in run.Characters)
                if (character.Letter is { } letter)
                {
                    // Replaces the matrix instead of adding to it, so each letter is placed from
                    // the page's corner and not from the letter before.
                    canvas.SetMatrix(SKMatrix.CreateTranslation(Margin + character.X + letter.Left, Margin + character.Y + letter.Top));
                    letter.Picture.DrawOn(canvas);
                }
        });
        // The pixels must stay in place only during this call, which copies them to the graphics
        // card.
        fixed (uint* pixels = picture.Pixels)
            return Raylib.LoadTextureFromImage(new() { Data = pixels, Width = picture.Width, Height = picture.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
    }

    static Texture2D PaintWithoutFonts(string text)
    {
        // Starts with an empty line, so there is always a last one to extend.
        var lines = new List<string> { "" };
        foreach (string word in text.Split(' '))
        {
            string longer = lines[^1].Length == 0 ? word : $"{lines[^1]} {word}";
            // A word goes to a new line if the last one would become wider than 504. An empty line
            // takes any word, so a word that is too long stands alone, uncut.
            if (lines[^1].Length > 0 && Raylib.MeasureText(longer, LetterSize) > Width - 2 * Margin)
                lines.Add(word);
            else
                lines[^1] = longer;
        }
        // Three lines give a height of 56 + 84 = 140, and the third starts at 28 + 2 * 28 = 84.
        var page = Raylib.GenImageColor(Width, Margin * 2 + LineHeight * lines.Count, _background);
        foreach (var (i, line) in lines.Index())
            Raylib.ImageDrawText(ref page, line, Margin, Margin + i * LineHeight, LetterSize, Color.White);
        return Raylib.LoadTextureFromImage(page);
    }

    [LibraryImport("user32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint owner, string text, string title, uint kind);
}
