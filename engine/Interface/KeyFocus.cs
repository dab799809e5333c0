using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Leads the keys and the pad to whatever a pointer could click now, and shows where they are.</summary>
sealed class KeyFocus(Canvas canvas)
{
    const float Aside = 4; // what doesn't lie straight ahead is so many times as far
    const float Margin = 6;
    const float Edge = 10; // so far from the canvas's edge the mark can be seen whole

    static readonly Box _top = new(0, Canvas.Whole.Height, Canvas.Whole.Width, 0);
    static readonly Colour _shade = Colour.Of(0x140A28);

    static readonly (Key Key, Vector2 Way)[] _ways = [(Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY), (Key.Tab, default)];

    readonly Stack<Widget> _beneath = []; // what was chosen before a dialog covered it

    Vector2 _pointer;
    Box _place; // of the choice, when it was last seen
    Button? _held; // as if by a finger

    /// <summary>What Enter would click. It stays while a dialog lies over it, and is there again afterwards.</summary>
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
        Mark(Margin + 4, _shade); // it stands out on bright ground too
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
            return; // it was clicked until it went grey: nothing else is meant
        else if (canvas.Under(Canvas.Whole.Centre) is { } any && IsChoice(any) && any.Box.And(Canvas.Whole) == Canvas.Whole)
            Press(any, holds); // "click to start" means anywhere
        else
            Choose(First()); // one has to see what it would click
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

    /// <summary>What is chosen when the choice has gone: what was chosen beneath it, or what has taken its place in a list or among tabs.</summary>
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

    /// <summary>Where one begins: at the green or golden button, for that is what a window is there for, else at what one reads first. Its way out comes last.</summary>
    Widget? First()
    {
        canvas.Settle();
        var choices = Choices(canvas).Where(Reaches).OrderBy(static choice => Distance(_top, Seen(choice), default)).ToArray();
        return Array.Find(choices, static choice => choice.Skin is "green" or "gold") ?? Array.Find(choices, static choice => choice.Skin != "x") ?? choices.FirstOrDefault();
    }

    /// <summary>Goes to what is next that way; without a way, to what one would read next.</summary>
    void Move(Vector2 way)
    {
        var next = Stands(At) ? InLists(At!, way) ?? Nearest(canvas, Seen(At!), way, Seen) : way == default ? null : First();
        if (next is null && way == default)
            next = Nearest(canvas, _top, way, Seen);
        if (next is null)
        {
            for (var widget = canvas.Under(Canvas.Whole.Centre); widget is not null && !widget.OnWheel(way.Y); widget = widget.Above)
                ; // a long text has no buttons, but wants to be read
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
                if (Nearest(list, start, way, static cell => cell.Box) is { } next) // whole: a line that the edge cuts is still the same line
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
        float ahead = Vector2.Dot(step, way), beside = (way.X == 0 ? from.Height + to.Height : from.Width + to.Width) / 2 - ahead;
        float aside = way.X == 0 ? MathF.Max(from.X - to.Right, to.X - from.Right) : MathF.Max(from.Y - to.Top, to.Y - from.Top);
        return ahead < 1 ? 0 : ahead + Aside * (MathF.Max(0, aside) + MathF.Max(0, beside)); // what is still beside it lies above or below rather than to the side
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

    /// <summary>Whether a pointer could click it now.</summary>
    bool Reaches(Widget? widget) => widget is not null && IsChoice(widget) && Stands(widget);

    /// <summary>Whether a pointer would find it: in its middle, or beside what lies there.</summary>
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
