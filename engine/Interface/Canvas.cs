using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The root of all widgets: 720 x 1280 units, origin at the lower left, y up. Once a frame it hears the player's hands, and then it draws.</summary>
public sealed class Canvas : Widget
{
    public static readonly Box Whole = new(0, 0, GameWindow.CanvasWidth, GameWindow.CanvasHeight);

    readonly List<Widget> _moving = [];
    readonly List<ListView> _waiting = [], _hidden = [];
    readonly Finger _finger;
    readonly KeyFocus _keys;
    Box _screen = Whole;
    bool _settling;

    public Canvas(Scene scene, Assets assets, Texts texts) : base("Canvas", scene.Root)
    {
        Texts = texts;
        Setter = new(Fonts.Load(assets.Bytes));
        Styles = TextStyles.Read(assets.Text("interface/styles.txt") ?? "body text 20 #E4E8FF #E4E8FF 0 #000000 0");
        Layouts = new(this, assets);
        _finger = new(this);
        _keys = new(this);
        Size = new(Whole.Width, Whole.Height);
        Stand(Whole.Centre);
        texts.Changed += Reread;
    }

    public Texts Texts { get; }

    public TextStyles Styles { get; }

    public TextSetter Setter { get; }

    /// <summary>The windows' layout files.</summary>
    public Layouts Layouts { get; }

    /// <summary>Draws what a camera sees into a box of the screen, in pixels from the upper left. The host sets it.</summary>
    public Action<Camera, Box>? DrawCamera { get; set; }

    /// <summary>A button was clicked. One that is held tells it again and again.</summary>
    public Action<Button>? ButtonClicked { get; set; }

    /// <summary>The player pressed Enter in a field.</summary>
    public Action? FieldFinished { get; set; }

    /// <summary>Follows the links in texts.</summary>
    public Action<string>? FollowLink { get; set; }

    /// <summary>The player's clipboard. The host sets both.</summary>
    public Func<string>? Paste { get; set; }

    /// <summary>False if another program doesn't let go of it.</summary>
    public Func<string, bool>? Copy { get; set; }

    /// <summary>Whether the arrow keys and the pad are the windows' now. The game says so; otherwise they are its own.</summary>
    public Func<bool> TakesKeys { get; set; } = static () => true;

    /// <summary>Where the pointer was last.</summary>
    public Vector2 Pointer { get; private set; }

    /// <summary>The field that is being written in.</summary>
    public TextField? Focus
    {
        get;
        set
        {
            if (field == value)
                return;
            var before = field;
            field = value;
            before?.OnFocusLost();
            value?.OnFocused();
        }
    }

    /// <summary>What the keys and the pad have chosen, and Enter clicks.</summary>
    public Widget? Chosen => _keys.At;

    /// <summary>The keys and the pad choose nothing any more.</summary>
    public void Unchoose() => _keys.Forget();

    /// <summary>How many pictures have shown a model.</summary>
    internal int Previews { get; set; }

    /// <summary>A window, or the scene's root, that is drawn in the next frame although something hides it: the first picture of anything takes longest.</summary>
    public Node? Peek { get; set; }

    /// <summary>A window hides the whole scene, so it need not be drawn.</summary>
    public bool HidesScene => Peek != Scene.Root && Children.Count > 0 && Children[FirstSeen()] is Widget widget && widget.HidesAll();

    /// <summary>Moves whatever moves, and brings the pointer and the keys to their widgets. Answers whether the pointer is the interface's; otherwise it is the scene's.</summary>
    public bool Handle(Input input)
    {
        Pointer = input.Pointer;
        Settle();
        for (int i = _moving.Count - 1; i >= 0; i--)
            if (!GoesOn(_moving[i]))
                _moving.RemoveAt(i);
        try
        {
            bool taken = _finger.Follow(input);
            if (Focus is not null && Under(Focus.Box.Centre) != Focus)
                Focus = null; // hidden, or a dialog covers it
            bool ours = Focus is not null || TakesKeys();
            if (Focus is { } field && (field.KeepsKeys || !(input.Pressed(Key.Tab) || input.Pressed(Key.Up) || input.Pressed(Key.Down)))) // they lead out of it
                field.OnKeys(input);
            else if (ours)
                _keys.Follow(input);
            if (ours)
                input.Stick = default; // nobody walks meanwhile
            return taken;
        }
        catch (Exception error) when (Scene.Forgives)
        {
            Scene.Report(error, this);
            return true;
        }
    }

    /// <summary>Draws everything into a box of the screen, in pixels from the upper left.</summary>
    public void Draw(Pen pen, Box screen)
    {
        float scale = screen.Height / Whole.Height;
        pen.Begin(scale);
        pen.Clip = _screen = screen;
        if (Setter.Scale != scale)
        {
            Setter.Scale = scale;
            Reread();
        }
        Settle();
        int first = FirstSeen();
        for (int i = 0; i < Children.Count; i++)
            if (i >= first || Children[i] == Peek)
                (Children[i] as Widget)?.Draw(pen, Alpha, Look.Plain);
        Peek = null;
        _keys.Draw(pen);
        pen.Flush();
    }

    /// <summary>From the canvas to the screen.</summary>
    public Box ToScreen(Box box)
    {
        float scale = _screen.Height / Whole.Height;
        return new(_screen.X + box.X * scale, _screen.Y + (Whole.Height - box.Top) * scale, box.Width * scale, box.Height * scale);
    }

    /// <summary>Lets something hang on the finger, shown by an icon, until it is let go over a widget that takes it. Call it when a drag begins, or from a list, which has to scroll, at a long press.</summary>
    public Carried Carry(object thing, string icon)
    {
        const float Side = 90;
        var picture = new Widget("Carried", this) { Icon = icon, Size = new(Side, Side) };
        return _finger.Carry(new(thing, picture));
    }

    /// <summary>A dialog comes up, maybe by itself: nobody clicks in it before he can have seen it.</summary>
    public void Surprise() => _finger.Surprise();

    /// <summary>A button that is held clicks no more until it is pressed again.</summary>
    public void EndHold()
    {
        foreach (var widget in _moving)
            (widget as Button)?.Rest();
    }

    /// <summary>Calls the widget's <see cref="Widget.OnMotion"/> in every frame until it answers false.</summary>
    internal void Move(Widget widget)
    {
        if (!_moving.Contains(widget))
            _moving.Add(widget);
    }

    /// <summary>Lets a list fill its cells as soon as its size is known and it can be seen: what a hidden one shows may be gone by now.</summary>
    internal void Await(ListView list)
    {
        if (!_waiting.Contains(list))
            _waiting.Add(list);
    }

    /// <summary>The topmost solid widget under a point, after all that has just been changed.</summary>
    internal Widget? Under(Vector2 point)
    {
        Settle();
        return At(point);
    }

    /// <summary>Computes sizes and places where something changed.</summary>
    internal void Settle()
    {
        const int Rounds = 4; // a list that gets its size makes cells, which want theirs
        if (_settling)
            return;
        for (int round = 0; round < Rounds && !(Settled && _waiting.Count == 0); round++)
        {
            _settling = true;
            Settle(new Vector2(Whole.Width, Whole.Height));
            _settling = false;
            for (int i = _hidden.Count - 1; i >= 0; i--)
                if (_hidden[i] is var list && (list.Shown || list.Gone))
                {
                    _hidden.RemoveAt(i);
                    Await(list);
                }
            for (int lists = _waiting.Count; lists > 0 && _waiting.Count > 0; lists--)
            {
                var list = _waiting[0];
                _waiting.RemoveAt(0);
                if (list.Shown)
                    list.ShowCells();
                else if (!list.Gone && !_hidden.Contains(list))
                    _hidden.Add(list);
            }
        }
    }

    bool GoesOn(Widget widget)
    {
        try
        {
            return !widget.Gone && widget.OnMotion(Scene.Clock.RealDelta);
        }
        catch (Exception error) when (Scene.Forgives)
        {
            Scene.Report(error, widget);
            return false;
        }
    }

    /// <summary>The child from which on everything can be seen.</summary>
    int FirstSeen()
    {
        for (int i = Children.Count - 1; i > 0; i--)
            if (Children[i] is Widget widget && widget.HidesAll())
                return i;
        return 0;
    }
}
