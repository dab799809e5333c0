using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>
/// Short texts that rise from a node and fade, such as damage or gains. Put the component on a widget of its own, whose <see cref="Node.Index"/>
/// decides whether the texts lie under or over the windows: <c>new Widget("numbers", canvas) { Index = 0 }.Add(new FloatingTexts())</c>.
/// </summary>
public sealed class FloatingTexts : Component
{
    const float LineHeight = 35;
    const float QueueInterval = .75f; // seconds between two queued texts over the same node

    /// <summary>True if the texts also move while the game is paused.</summary>
    public bool Real { get; set; }

    /// <summary>Shows a text, which can have the tags of <see cref="Markup"/>. Texts that appear at the same moment and place are stacked.</summary>
    /// <param name="over">The node from which the text rises: a widget, or a node of the world that a camera shows.</param>
    /// <param name="offset">The distance from the node, in canvas units for a widget, otherwise in units of the world.</param>
    /// <param name="queued">True to wait until the queued texts before it over the same node have risen.</param>
    public FloatingText Show(string text, string style, Node over, Vector3 offset = default, bool queued = false)
    {
        var shown = Idle() ?? new FloatingText(Node);
        float age = 0, stackOffset = 0;
        foreach (var child in Node.Children)
            if (child is FloatingText { Active: true } other && other != shown && other.Over == over && other.Queued == queued)
                if (queued)
                    age = MathF.Min(age, other.Age - QueueInterval);
                else if (other.Age == 0 && other.Offset == offset)
                    stackOffset += LineHeight;
        shown.Begin(text, style, over, offset, queued, age, stackOffset);
        shown.Active &= Shown; // while the component is hidden, texts are dropped, not shown later
        return shown;
    }

    /// <summary>Removes all texts, also those that still wait.</summary>
    public void Clear()
    {
        foreach (var child in Node.Children)
            if (child is FloatingText)
                child.Active = false;
    }

    protected internal override void OnLateFrame()
    {
        float seconds = Real ? Scene.Clock.RealDelta : Scene.Clock.Delta;
        for (int i = 0; i < Node.Children.Count; i++)
            if (Node.Children[i] is FloatingText { Active: true } text)
                text.Step(seconds);
    }

    protected internal override void OnHidden() => Clear();

    FloatingText? Idle()
    {
        foreach (var child in Node.Children)
            if (child is FloatingText { Active: false } idle)
                return idle;
        return null;
    }
}
