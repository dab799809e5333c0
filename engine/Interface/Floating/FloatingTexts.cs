using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>
/// Short texts that rise from a node and fade: damage, healing, gains. They live below its widget, which lies under the windows or over them
/// as its place among its siblings says: <c>new Widget("numbers", canvas) { Index = 0 }.Add(new FloatingTexts())</c>.
/// </summary>
public sealed class FloatingTexts : Component
{
    const float LineHeight = 35;
    const float Apart = .75f; // seconds between texts over the same node that come in turn

    /// <summary>A pause of the game does not stop them.</summary>
    public bool Real { get; set; }

    /// <summary>Shows a text, with the tags of <see cref="Markup"/>, such as an icon. Those that come at the same moment to the same spot stand above each other.</summary>
    /// <param name="over">A node of the world, as the topmost camera sees it, or a widget.</param>
    /// <param name="offset">From the middle of the node, in its own measure: units of the world or of the canvas.</param>
    /// <param name="inTurn">It waits until the one before has risen.</param>
    public FloatingText Show(string text, string style, Node over, Vector3 offset = default, bool inTurn = false)
    {
        var shown = Idle() ?? new FloatingText(Node);
        float age = 0, raised = 0;
        foreach (var child in Node.Children)
            if (child is FloatingText { Active: true } other && other != shown && other.Over == over && other.InTurn == inTurn)
                if (inTurn)
                    age = MathF.Min(age, other.Age - Apart);
                else if (other.Age == 0 && other.Offset == offset)
                    raised += LineHeight;
        shown.Begin(text, style, over, offset, inTurn, age, raised);
        shown.Active &= Shown; // nobody wants to see old ones later
        return shown;
    }

    /// <summary>Takes away all that still rise or wait.</summary>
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
