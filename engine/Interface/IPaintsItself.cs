using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A component that draws its widget with shapes of its own, such as a map or a radar of attributes.</summary>
public interface IPaintsItself
{
    bool Shown { get; }

    /// <summary>Draws, between the widget's skin and its text.</summary>
    void Paint(Pen pen, in Brush brush);

    /// <summary>Whether a point is on the shape; it counts in canvas units from the widget's lower left corner.</summary>
    bool Touches(Vector2 point) => true;
}
