using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Finds the widget that the keys select first, and the next one in a direction. Without a direction, that is the next one in reading order.</summary>
sealed class WidgetFinder(Canvas canvas)
{
    const float SidewaysFactor = 4; // a distance to the side counts this many times as much as one straight ahead
    const float OffCentreFactor = .1f; // of two equally distant buttons, the one in the straighter direction is nearer

    /// <summary>Returns the widget to select first: the green or golden main button, or else the first in reading order. The close button comes last.</summary>
    public Widget? First()
    {
        canvas.UpdateLayout();
        var top = EdgeBefore(default, default);
        var choices = SelectableWidgets(canvas).Where(CanClick).OrderBy(choice => DistanceInReadingOrder(top, VisibleBox(choice))).ToArray();
        return Array.Find(choices, static choice => choice.Skin is "green" or "gold") ?? Array.Find(choices, static choice => choice.Skin != "x") ?? choices.FirstOrDefault();
    }

    /// <summary>Returns the next widget, first in the lists around the given one, then anywhere.</summary>
    public Widget? Next(Widget widget, Vector2 way) => NextInLists(widget, way) ?? Next(VisibleBox(widget), way);

    /// <summary>Returns the next widget from a place on the canvas.</summary>
    public Widget? Next(Box from, Vector2 way) => Nearest(canvas, from, way, VisibleBox);

    /// <summary>Returns the widget that follows the last one in a direction: the first from the other end of the canvas, in the column of the given box.</summary>
    public Widget? NextFromOtherEnd(Box box, Vector2 way) => Next(EdgeBefore(box, way), way);

    /// <summary>True if the pointer could click the widget now.</summary>
    public bool CanClick(Widget? widget) => widget is not null && IsClickable(widget) && CanHit(widget);

    /// <summary>True if the pointer could hit the widget, in its middle or at one of four points around, in case something lies on it.</summary>
    public bool CanHit(Widget? widget)
    {
        if (widget is not { Shown: true })
            return false;
        var box = VisibleBox(widget);
        if (box.Width < 1 || box.Height < 1)
            return false;
        var quarter = new Vector2(box.Width, box.Height) / 4;
        return Hits(default) || Hits(new(-1, -1)) || Hits(new(1, -1)) || Hits(new(-1, 1)) || Hits(new(1, 1));

        bool Hits(Vector2 way) => canvas.WidgetAt(box.Centre + way * quarter) == widget;
    }

    public static bool IsClickable(Widget widget) => widget is Button button ? button.Enabled : widget is TextField || widget.Clicked is not null || widget.HasLink;

    /// <summary>True for the background of a window, which can be clicked, but not selected.</summary>
    public static bool FillsCanvas(Widget widget) => widget.Box.Intersect(Canvas.Bounds) == Canvas.Bounds;

    /// <summary>Returns the part of a widget's click box that neither its parents nor the canvas cut off.</summary>
    public static Box VisibleBox(Widget widget)
    {
        var box = widget.ClickBox.Intersect(Canvas.Bounds);
        for (var above = widget.ParentWidget; above is not null; above = above.ParentWidget)
            if (above.ClipsChildren)
                box = box.Intersect(above.Box);
        return box;
    }

    /// <summary>Returns the next widget in the lists around the given one. Scrolls them until there is one, or to their end.</summary>
    Widget? NextInLists(Widget widget, Vector2 way)
    {
        for (var above = widget.ParentWidget; above is not null; above = above.ParentWidget)
        {
            if (above is not ScrollView list || way != default && list.Sideways != (way.X != 0))
                continue;
            list.FinishGlide();
            var start = widget.Box;
            float moved;
            do
            {
                if (Nearest(list, start, way, static cell => cell.Box) is { } next) // the whole box, since a row that the list's edge cuts is still one row
                    return next;
                float before = list.ScrollPosition;
                list.ScrollPosition += list.HalfPage(way);
                moved = list.ScrollPosition - before;
                start = list.Sideways ? start with { X = start.X - moved } : start with { Y = start.Y + moved };
            }
            while (moved != 0);
        }
        return null;
    }

    Widget? Nearest(Widget within, Box from, Vector2 way, Func<Widget, Box> place)
    {
        canvas.UpdateLayout();
        return SelectableWidgets(within)
            .Where(widget => way != default || IsClickable(widget)) // Tab leaves out texts that can only be scrolled
            .Select(widget => (Widget: widget, Distance: way == default ? DistanceInReadingOrder(from, place(widget)) : Distance(from, place(widget), way)))
            .Where(static choice => choice.Distance > 0)
            .OrderBy(static choice => choice.Distance)
            .FirstOrDefault(choice => CanHit(choice.Widget)).Widget;
    }

    /// <summary>Returns all widgets that can be clicked, and the scroll views without any: the arrows scroll their text.</summary>
    static IEnumerable<Widget> SelectableWidgets(Widget widget)
    {
        if (!widget.Active)
            return [];
        var inside = widget.Children.OfType<Widget>().SelectMany(SelectableWidgets);
        if (IsClickable(widget) && !FillsCanvas(widget))
            return inside.Prepend(widget);
        return widget is ScrollView { Range: > 0 } ? inside.DefaultIfEmpty(widget) : inside;
    }

    /// <summary>Returns the edge of the canvas from which a way starts. Its middle is in the column of the given box, and it is so wide that no widget lies beside it.</summary>
    static Box EdgeBefore(Box box, Vector2 way) => new(box.Centre.X - Canvas.Bounds.Width, way.Y > 0 ? 0 : Canvas.Bounds.Height, 2 * Canvas.Bounds.Width, 0);

    /// <summary>Returns how far a box lies behind another one if they are read line by line, from the left; 0 if it comes before it.</summary>
    static float DistanceInReadingOrder(Box from, Box to)
    {
        var step = to.Centre - from.Centre;
        if (MathF.Abs(step.Y) < 1) // in the same line
            return MathF.Max(0, step.X);
        return step.Y < 0 ? Canvas.Bounds.Width * -step.Y + to.Centre.X : 0;
    }

    /// <summary>Returns how far a box lies in a direction, for comparison; 0 if it lies elsewhere.</summary>
    static float Distance(Box from, Box to, Vector2 way)
    {
        bool isVertical = way.X == 0;
        var step = to.Centre - from.Centre;
        float ahead = Vector2.Dot(step, way), across = MathF.Abs(isVertical ? step.X : step.Y); // from centre to centre
        float gap = ahead - (isVertical ? from.Height + to.Height : from.Width + to.Width) / 2; // from edge to edge; below 0 if the boxes overlap in this direction
        float aside = isVertical ? MathF.Max(from.X - to.Right, to.X - from.Right) : MathF.Max(from.Y - to.Top, to.Y - from.Top); // above 0 if the box lies outside the column or row
        bool isBeside = isVertical ? gap < 0 && (aside > 0 || ahead < across) : aside > 0 && gap < aside;
        if (ahead < 1 || isBeside)
            return 0;
        float otherRow = !isVertical && aside > 0 ? Canvas.Bounds.Width : 0; // left and right first go through the whole row
        return ahead + OffCentreFactor * across + SidewaysFactor * (MathF.Max(0, aside) + MathF.Max(0, -gap) / 2) + otherRow;
    }
}
