using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A component that draws its own shapes on its widget, such as a map or a radar chart.</summary>
public interface IWidgetPainter
{
    bool Shown { get; }

    /// <summary>Draws the shapes, above the widget's skin and below its text.</summary>
    void Paint(Pen pen, in Brush brush);

    /// <summary>True if a point is on the shapes. The point is in canvas units from the widget's lower left corner.</summary>
    bool Touches(Vector2 point) => true;
}
