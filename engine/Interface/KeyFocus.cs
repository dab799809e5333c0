using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Leads the keys and the pad to whatever a pointer could click now, and shows where they are.</summary>
sealed class KeyFocus(Canvas canvas)
{
    const float Aside = 3; // what doesn't lie straight ahead is so many times as far
    const float Margin = 6;

    static readonly (Key Key, Vector2 Way)[] _ways = [(Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY), (Key.Tab, default)];

    Vector2 _pointer;

    /// <summary>What Enter would click. It stays while a dialog lies over it, and is there again afterwards.</summary>
    public Widget? At { get; private set; }

    public void Forget() => At = null;

    public void Follow(Input input)
    {
        if (input.Pointer != _pointer || input.Down)
            (_pointer, At) = (input.Pointer, null);
        if (canvas.Focus is { } field)
            (At, canvas.Focus) = (field, null);
        if (input.Pressed(Key.Enter))
            if (Reaches(At))
                Click(At!);
            else if (canvas.Under(Canvas.Whole.Centre) is { } any && IsChoice(any) && any.Box.And(Canvas.Whole) == Canvas.Whole)
                Click(any); // "click to start" means anywhere
            else
                Move(default); // first one has to see what it would click
        else
            foreach (var (key, way) in _ways)
                if (input.Pressed(key))
                    Move(way);
    }

    public void Draw(Pen pen)
    {
        if (canvas.Focus is null && Reaches(At) && canvas.TakesKeys() && Seen(At!) is var box)
            pen.Skin("select", canvas.ToScreen(new(box.X - Margin, box.Y - Margin, box.Width + 2 * Margin, box.Height + 2 * Margin)), Colour.White);
    }

    static void Click(Widget widget)
    {
        var at = widget.ClickBox.Centre;
        widget.OnPressed(at);
        widget.OnReleased(at);
        if (widget.Shown)
            widget.OnClicked(at);
    }

    /// <summary>Goes to what is next that way; without a way, to what one would read next.</summary>
    void Move(Vector2 way)
    {
        var (width, height) = (Canvas.Whole.Width, Canvas.Whole.Height);
        var edge = way.X == 0 ? new Box(0, way.Y > 0 ? 0 : height, width, 0) : new Box(way.X > 0 ? 0 : width, 0, 0, height);
        var next = Reaches(At) ? InLists(At!, way) ?? Nearest(canvas, Seen(At!), way) : Nearest(canvas, edge, way);
        if (next is null && way == default)
            next = Nearest(canvas, edge, way);
        if (next is null)
        {
            for (var widget = canvas.Under(Canvas.Whole.Centre); widget is not null && !widget.OnWheel(way.Y); widget = widget.Above)
                ; // a long text has no buttons, but wants to be read
            return;
        }
        At = next;
        for (var above = next.Above; above is not null; above = above.Above)
            (above as ScrollView)?.Reveal(next);
    }

    /// <summary>What is next in the lists around a widget. They move on until there is something, or to their end.</summary>
    Widget? InLists(Widget widget, Vector2 way)
    {
        for (var above = widget.Above; above is not null; above = above.Above)
        {
            if (above is not ScrollView list || way != default && list.Sideways != (way.X != 0))
                continue;
            list.Arrive();
            var start = widget.Box;
            float step = (list.Sideways ? list.Size.X : list.Size.Y) / 2 * (way == default ? 1 : way.X - way.Y), moved;
            do
            {
                if (Nearest(list, start, way) is { } next)
                    return next;
                float before = list.Scrolled;
                list.Scrolled += step;
                moved = list.Scrolled - before;
                start = list.Sideways ? start with { X = start.X - moved } : start with { Y = start.Y + moved };
            }
            while (moved != 0);
        }
        return null;
    }

    Widget? Nearest(Widget within, Box from, Vector2 way)
    {
        canvas.Settle();
        return Choices(within).Select(widget => (Widget: widget, Far: Distance(from, Seen(widget), way))).Where(static choice => choice.Far > 0)
            .OrderBy(static choice => choice.Far).FirstOrDefault(choice => Reaches(choice.Widget)).Widget;
    }

    static IEnumerable<Widget> Choices(Widget widget)
    {
        if (!widget.Active)
            yield break;
        if (IsChoice(widget) && widget.Box.And(Canvas.Whole) != Canvas.Whole) // the ground behind a window can be tapped, but not chosen
            yield return widget;
        foreach (var child in widget.Children.OfType<Widget>())
            foreach (var choice in Choices(child))
                yield return choice;
    }

    static bool IsChoice(Widget widget) => widget is Button button ? button.Enabled : widget is TextField || widget.Clicked is not null || widget.HasLink;

    /// <summary>How far it is that way; 0 if it lies elsewhere.</summary>
    static float Distance(Box from, Box to, Vector2 way)
    {
        var step = to.Centre - from.Centre;
        if (way == default) // by lines, and in a line from the left
            return MathF.Abs(step.Y) < 1 ? MathF.Max(0, step.X) : step.Y < 0 ? Canvas.Whole.Width * -step.Y + to.Centre.X : 0;
        float ahead = Vector2.Dot(step, way), half = way.X == 0 ? to.Height / 2 : to.Width / 2;
        float aside = way.X == 0 ? MathF.Max(from.X - to.Right, to.X - from.Right) : MathF.Max(from.Y - to.Top, to.Y - from.Top);
        return ahead < 1 ? 0 : ahead + Aside * (MathF.Max(0, aside) + MathF.Max(0, half - ahead)); // what is wide lies above or below rather than to the side
    }

    /// <summary>The part of a widget that nothing cuts off.</summary>
    static Box Seen(Widget widget)
    {
        var box = widget.ClickBox.And(Canvas.Whole);
        for (var above = widget.Above; above is not null; above = above.Above)
            if (above.Clips)
                box = box.And(above.Box);
        return box;
    }

    /// <summary>Whether a pointer could click it now: in its middle, or beside what lies there.</summary>
    bool Reaches(Widget? widget)
    {
        if (widget is not { Shown: true } || !IsChoice(widget))
            return false;
        var box = Seen(widget);
        if (box.Width < 1 || box.Height < 1)
            return false;
        var quarter = new Vector2(box.Width, box.Height) / 4;
        return Hits(default) || Hits(new(-1, -1)) || Hits(new(1, -1)) || Hits(new(-1, 1)) || Hits(new(1, 1));

        bool Hits(Vector2 way) => canvas.Under(box.Centre + way * quarter) == widget;
    }
}
