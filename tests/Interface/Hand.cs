/*
 * Plays the part of a person at the canvas, for tests that need no game. A test opens a layout,
 * sets the pointer or keys on Input and calls Wait, which runs the frames in which the input takes
 * effect. The pointer methods wait by themselves.
 */
using System.Numerics;

namespace Gloamhold.Tests;

/// <summary>A canvas without a window, with simulated input from a player.</summary>
sealed class Hand
{
    const float Frame = 1 / 60f;

    public Hand(Assets? assets = null, Texts? texts = null)
    {
        Assets = assets ?? new();
        Canvas = new(new Scene(), Assets, texts ?? new(""));
    }

    public Assets Assets { get; }
    public Canvas Canvas { get; }
    public Input Input { get; } = new();

    /// <summary>Opens a window. The layout is only its content, without the outer tag. It fills the fields of <paramref name="code"/>.</summary>
    public Widget Open(string layout, object? code = null, string templates = "")
    {
        Assets.Put("interface/common.xml", System.Text.Encoding.UTF8.GetBytes($"<templates>{templates}</templates>"));
        Assets.Put("interface/test.xml", System.Text.Encoding.UTF8.GetBytes($"<window>{layout}</window>"));
        return Canvas.Layouts.Open("test", code);
    }

    public void Wait(float seconds = Frame)
    {
        // A remainder counts as a whole frame, so .02 seconds run two frames, and 0 runs none.
        for (float left = seconds; left > 0; left -= Frame)
        {
            // The canvas handles the input before the scene moves, and EndFrame comes last, so
            // that a key pressed before the call is still there to be handled.
            Canvas.Handle(Input);
            Canvas.Scene.Step(Frame);
            Input.EndFrame();
        }
    }

    public void Press(Vector2 at)
    {
        (Input.Pointer, Input.Down) = (at, true);
        Wait();
    }

    public void MoveTo(Vector2 to, int frames = 4)
    {
        var from = Input.Pointer;
        for (int i = 1; i <= frames; i++)
        {
            // Starts one step along and ends exactly on the target, in quarters of the way with
            // four frames.
            Input.Pointer = Vector2.Lerp(from, to, (float)i / frames);
            Wait();
        }
    }

    public void Release()
    {
        Input.Down = false;
        Wait();
    }

    public void Tap(Widget widget)
    {
        Press(widget.Box.Centre);
        Release();
    }

    public void Drag(Vector2 from, Vector2 to, int frames = 4)
    {
        Press(from);
        MoveTo(to, frames);
        Release();
    }
}
