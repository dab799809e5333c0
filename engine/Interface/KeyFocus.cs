using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Lets the player select and click widgets with the keys or the pad, and marks the selected one.</summary>
sealed class KeyFocus(Canvas canvas)
{
    const float Aside = 4; // a distance to the side counts this many times as much as one straight ahead
    const float Margin = 6;
    const float Edge = 10; // units that the mark keeps from the canvas's edge, so that all of it is visible

    static readonly Box _top = new(0, Canvas.Whole.Height, Canvas.Whole.Width, 0);
    static readonly Colour _shade = Colour.Of(0x140A28);

    static readonly (Key Key, Vector2 Way)[] _ways = [(Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY), (Key.Tab, default)];

    readonly Stack<Widget> _beneath = []; // selected widgets that a dialog covers now

    Vector2 _pointer;
    Box _place; // where the selected widget was last visible
    Button? _held; // the button that Enter holds down

    /// <summary>The selected widget, which Enter clicks; null if none. When a dialog closes, the one selected before is selected again.</summary>
    public Widget? At { get; private set; }

    public void Forget()
    {
        At = null;
        _beneath.Clear();
    }

    public void Follow(Input input)
    {
        if (input.Pointer != _pointer || input.Down)
        {
            _pointer = input.Pointer;
            Forget();
        }
        if (canvas.Focus is { } field)
            (At, canvas.Focus) = (field, null);
        if (_held is { } held && !(input.Holds && held == At && Stands(held)))
        {
            _held = null;
            Release(held);
        }
        if (At is { Shown: false })
            At = Successor();
        if (input.Pressed(Key.Enter))
            Enter(input.Holds);
        else
            foreach (var (key, way) in _ways)
                if (input.Pressed(key))
                    Move(way);
        if (At is { Shown: true })
            _place = At.Box;
    }

    public void Draw(Pen pen)
    {
        if (canvas.Focus is not null || !Reaches(At) || !canvas.TakesKeys())
            return;
        var box = Seen(At!);
        Mark(Margin + 4, _shade); // a dark edge, so that the mark is visible on bright ground too
        Mark(Margin, Colour.White);

        void Mark(float margin, Colour colour) =>
            pen.Skin("select", canvas.ToScreen(Grown(box, margin).And(Grown(Canvas.Whole, margin - Margin - Edge))), colour);

        static Box Grown(Box box, float by) => new(box.X - by, box.Y - by, box.Width + 2 * by, box.Height + 2 * by);
    }

    void Enter(bool holds)
    {
        if (Reaches(At))
            Press(At!, holds);
        else if (Stands(At))
            return; // the player has clicked a button until it went grey: Enter must not jump to another one
        else if (canvas.Under(Canvas.Whole.Centre) is { } any && IsChoice(any) && any.Box.And(Canvas.Whole) == Canvas.Whole)
            Press(any, holds); // such as "click to start", where the whole canvas is one button
        else
            Choose(First()); // the first Enter only selects, so that the player sees what the next one clicks
    }

    void Press(Widget widget, bool holds)
    {
        widget.OnPressed(widget.ClickBox.Centre);
        if (holds && widget is Button { Repeats: > 0 } button)
            _held = button;
        else
            Release(widget);
    }

    void Release(Widget widget)
    {
        if (!widget)
            return;
        var at = widget.ClickBox.Centre;
        widget.OnReleased(at);
        if (Stands(widget))
            widget.OnClicked(at);
    }

    /// <summary>Returns the next selection when the selected widget is hidden: the one that a dialog covered, or the list entry or tab that has taken its place.</summary>
    Widget? Successor()
    {
        while (_beneath.TryPeek(out var below) && !below.Shown)
            _beneath.Pop();
        if (_beneath.TryPeek(out var chosen) && Reaches(chosen))
            return _beneath.Pop();
        return canvas.Under(_place.Centre) is { } next && next.Box == _place && Reaches(next) && (next is Tab || IsInList(next)) ? next : null;

        static bool IsInList(Widget widget)
        {
            while (widget.Above is { } above and not ScrollView)
                widget = above;
            return widget.Above is not null;
        }
    }

    /// <summary>Returns the widget to select first: the green or golden main button, or else the first in reading order. The close button comes last.</summary>
    Widget? First()
    {
        canvas.Settle();
        var choices = Choices(canvas).Where(Reaches).OrderBy(static choice => Distance(_top, Seen(choice), default)).ToArray();
        return Array.Find(choices, static choice => choice.Skin is "green" or "gold") ?? Array.Find(choices, static choice => choice.Skin != "x") ?? choices.FirstOrDefault();
    }

    /// <summary>Selects the next widget in a direction; without a direction, the next in reading order.</summary>
    void Move(Vector2 way)
    {
        var next = Stands(At) ? InLists(At!, way) ?? Nearest(canvas, Seen(At!), way, Seen) : way == default ? null : First();
        if (next is null && way == default)
            next = Nearest(canvas, _top, way, Seen);
        if (next is null)
        {
            for (var widget = canvas.Under(Canvas.Whole.Centre); widget is not null && !widget.OnWheel(way.Y); widget = widget.Above)
                ; // nothing to select: scroll instead, as in a long text
            return;
        }
        Choose(next);
        for (var above = next.Above; above is not null; above = above.Above)
            (above as ScrollView)?.Reveal(next);
    }

    void Choose(Widget? next)
    {
        if (At is { Shown: true } covered && !Stands(covered))
            _beneath.Push(covered);
        At = next;
    }

    /// <summary>Returns the next widget in the lists around the given one. Scrolls them until there is one, or to their end.</summary>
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
                if (Nearest(list, start, way, static cell => cell.Box) is { } next) // the whole box, since a row that the list's edge cuts is still one row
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

    Widget? Nearest(Widget within, Box from, Vector2 way, Func<Widget, Box> place)
    {
        canvas.Settle();
        return Choices(within).Select(widget => (Widget: widget, Far: Distance(from, place(widget), way))).Where(static choice => choice.Far > 0)
            .OrderBy(static choice => choice.Far).FirstOrDefault(choice => Reaches(choice.Widget)).Widget;
    }

    static IEnumerable<Widget> Choices(Widget widget)
    {
        if (!widget.Active)
            yield break;
        if (IsChoice(widget) && widget.Box.And(Canvas.Whole) != Canvas.Whole) // the background of a window can be clicked, but not selected
            yield return widget;
        foreach (var child in widget.Children.OfType<Widget>())
            foreach (var choice in Choices(child))
                yield return choice;
    }

    static bool IsChoice(Widget widget) => widget is Button button ? button.Enabled : widget is TextField || widget.Clicked is not null || widget.HasLink;

    /// <summary>Returns how far a box lies in a direction, for comparison; 0 if it lies elsewhere.</summary>
    static float Distance(Box from, Box to, Vector2 way)
    {
        var step = to.Centre - from.Centre;
        if (way == default) // reading order: line by line, from the left
            return MathF.Abs(step.Y) < 1 ? MathF.Max(0, step.X) : step.Y < 0 ? Canvas.Whole.Width * -step.Y + to.Centre.X : 0;
        float ahead = Vector2.Dot(step, way), beside = (way.X == 0 ? from.Height + to.Height : from.Width + to.Width) / 2 - ahead;
        float aside = way.X == 0 ? MathF.Max(from.X - to.Right, to.X - from.Right) : MathF.Max(from.Y - to.Top, to.Y - from.Top);
        return ahead < 1 ? 0 : ahead + Aside * (MathF.Max(0, aside) + MathF.Max(0, beside)); // a box that overlaps in this direction lies beside the other, not ahead
    }

    /// <summary>Returns the part of a widget's click box that neither its parents nor the canvas cut off.</summary>
    static Box Seen(Widget widget)
    {
        var box = widget.ClickBox.And(Canvas.Whole);
        for (var above = widget.Above; above is not null; above = above.Above)
            if (above.Clips)
                box = box.And(above.Box);
        return box;
    }

    /// <summary>True if the pointer could click the widget now.</summary>
    bool Reaches(Widget? widget) => widget is not null && IsChoice(widget) && Stands(widget);

    /// <summary>True if the pointer could hit the widget, in its middle or at one of four points around, in case something lies on it.</summary>
    bool Stands(Widget? widget)
    {
        if (widget is not { Shown: true })
            return false;
        var box = Seen(widget);
        if (box.Width < 1 || box.Height < 1)
            return false;
        var quarter = new Vector2(box.Width, box.Height) / 4;
        return Hits(default) || Hits(new(-1, -1)) || Hits(new(1, -1)) || Hits(new(-1, 1)) || Hits(new(1, 1));

        bool Hits(Vector2 way) => canvas.Under(box.Centre + way * quarter) == widget;
    }
}
