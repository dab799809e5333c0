using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>A plain window with a few sentences, for when the game itself cannot show anything any more.</summary>
public static class Notice
{
    const int Width = 560, Margin = 28, LetterSize = 20, LineHeight = 28;

    /// <summary>Shows the sentences until the player closes the window or presses a key. Without a screen it does nothing.</summary>
    public static void Show(string text)
    {
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is null && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null)
            return;
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        if (Raylib.IsWindowReady())
            Raylib.CloseWindow(); // the game's own, if it failed while it opened
        Raylib.InitWindow(Width, Margin * 2 + LineHeight, GameWindow.Title);
        if (!Raylib.IsWindowReady())
            return;
        var lines = Wrap(text);
        Raylib.SetWindowSize(Width, Margin * 2 + LineHeight * lines.Count);
        Raylib.SetTargetFPS(30);
        while (!Raylib.WindowShouldClose() && Raylib.GetKeyPressed() == 0)
        {
            Raylib.BeginDrawing();
            Raylib.ClearBackground(new(30, 33, 70, 255));
            for (int i = 0; i < lines.Count; i++)
                Raylib.DrawText(lines[i], Margin, Margin + i * LineHeight, LetterSize, new(255, 246, 224, 255));
            Raylib.EndDrawing();
        }
        Raylib.CloseWindow();
    }

    static List<string> Wrap(string text)
    {
        var lines = new List<string> { "" };
        foreach (string word in text.Split(' '))
        {
            string longer = lines[^1].Length == 0 ? word : $"{lines[^1]} {word}";
            if (lines[^1].Length > 0 && Raylib.MeasureText(longer, LetterSize) > Width - 2 * Margin)
                lines.Add(word);
            else
                lines[^1] = longer;
        }
        return lines;
    }
}
