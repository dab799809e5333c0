using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The root of all widgets: 720 x 1280 units, origin at the lower left, y up. In each frame it handles the player's input and then draws.</summary>
public sealed class Canvas : Widget
{
    public static readonly Box Bounds = new(0, 0, GameWindow.CanvasWidth, GameWindow.CanvasHeight);

    readonly List<Widget> _movingWidgets = [];
    readonly List<ListView> _listsToFill = [], _hiddenLists = [];
    readonly PointerTracker _pointerTracker;
    readonly KeyNavigation _keys;
    Box _screen = Bounds;
    bool _isUpdating;
    bool _stillSteers; // true until the player lets go of the stick or arrow that has just steered the game

    public Canvas(Scene scene, Assets assets, Texts texts) : base("Canvas", scene.Root)
    {
        Texts = texts;
        TextLayouter = new(Fonts.Load(assets.Bytes));
        Styles = TextStyles.Read(assets.Text("interface/styles.txt") ?? "body text 20 #E4E8FF #E4E8FF 0 #000000 0");
        Layouts = new(this, assets);
        _pointerTracker = new(this);
        _keys = new(this);
        Size = new(Bounds.Width, Bounds.Height);
        PlaceAt(Bounds.Centre);
        texts.Changed += RefreshTexts;
    }

    public Texts Texts { get; }

    public TextStyles Styles { get; }

    public TextLayouter TextLayouter { get; }

    public Layouts Layouts { get; }

    /// <summary>Draws the view of a camera into a box of the screen, in pixels from the upper left corner. Set by <see cref="Stage"/>.</summary>
    public Action<Camera, Box>? DrawCamera { get; set; }

    /// <summary>Called for each click on a button, also for those that a held button repeats.</summary>
    public Action<Button>? ButtonClicked { get; set; }

    /// <summary>Called when the player presses Enter in a text field.</summary>
    public Action? FieldFinished { get; set; }

    /// <summary>Called with the target when the player clicks a link in a text.</summary>
    public Action<string>? LinkClicked { get; set; }

    /// <summary>Returns the text of the clipboard. Set by <see cref="Stage"/>.</summary>
    public Func<string>? Paste { get; set; }

    /// <summary>Puts a text on the clipboard. Returns false if another program blocks it.</summary>
    public Func<string, bool>? Copy { get; set; }

    /// <summary>True while the arrow keys and the pad select widgets; false while they steer the game.</summary>
    public Func<bool> TakesKeys { get; set; } = static () => true;

    /// <summary>The last position of the pointer in canvas units.</summary>
    public Vector2 Pointer { get; private set; }

    /// <summary>The text field that takes what the player types; null if none does.</summary>
    public TextField? Focus
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            value?.OnFocused();
        }
    }

    /// <summary>The widget that the player has selected with the keys or the pad; Enter clicks it.</summary>
    public Widget? Selected => _keys.Selected;

    public void ClearSelection() => _keys.ClearSelection();

    /// <summary>The number of camera pictures that have shown a model. Each puts its model in a place of its own.</summary>
    internal int PreviewCount { get; set; }

    /// <summary>A window, or the scene's root, to draw in the next frame even if another window hides it. The first drawing is slow, so it is done early.</summary>
    public Node? WarmUpNode { get; set; }

    /// <summary>True if a window hides the whole scene, which then need not be drawn.</summary>
    public bool HidesScene => WarmUpNode != Scene.Root && Children.Count > 0 && Children[FirstVisibleWindow()] is Widget widget && widget.HidesAll();

    /// <summary>Moves the animated widgets and passes the player's input to the widgets. Returns true if the pointer belongs to the interface, not to the scene.</summary>
    public bool Handle(Input input)
    {
        Pointer = input.Pointer;
        UpdateLayout();
        for (int i = _movingWidgets.Count - 1; i >= 0; i--)
            if (!ContinuesMotion(_movingWidgets[i]))
                _movingWidgets.RemoveAt(i);
        try
        {
            bool taken = _pointerTracker.HandlePointer(input);
            if (Focus is not null && WidgetAt(Focus.Box.Centre) != Focus)
                Focus = null; // the field is hidden, or a dialog covers it
            bool takesKeys = Focus is not null || TakesKeys();
            _stillSteers = input.Stick.Length() >= PadArrows.MinTilt && (_stillSteers || !takesKeys);
            if (_stillSteers && takesKeys)
                input.IgnoreArrows(); // otherwise a hero who walks into a dialog would also select something in it
            if (Focus is { } field && (field.KeepsKeys || !(input.Pressed(Key.Tab) || input.Pressed(Key.Up) || input.Pressed(Key.Down)))) // Tab, up and down leave the field
                field.OnKeys(input);
            else if (takesKeys)
                _keys.HandleKeys(input);
            if (takesKeys)
                input.Stick = default; // the hero must not walk at the same time
            return taken;
        }
        catch (Exception error) when (Scene.ReportsErrors)
        {
            Scene.Report(error, this);
            return true;
        }
    }

    /// <summary>Draws all widgets into a box of the screen, in pixels from the upper left corner.</summary>
    public void Draw(Pen pen, Box screen)
    {
        float scale = screen.Height / Bounds.Height;
        pen.Begin(scale);
        pen.Clip = _screen = screen;
        if (TextLayouter.Scale != scale)
        {
            TextLayouter.Scale = scale;
            RefreshTexts();
        }
        UpdateLayout();
        int first = FirstVisibleWindow();
        for (int i = 0; i < Children.Count; i++)
            if (i >= first || Children[i] == WarmUpNode)
                (Children[i] as Widget)?.Draw(pen, Alpha, Look.Plain);
        WarmUpNode = null;
        _keys.Draw(pen);
        pen.Flush();
    }

    /// <summary>Converts a box from canvas units to pixels of the screen.</summary>
    public Box ToScreen(Box box)
    {
        float scale = _screen.Height / Bounds.Height;
        return new(_screen.X + box.X * scale, _screen.Y + (Bounds.Height - box.Top) * scale, box.Width * scale, box.Height * scale);
    }

    /// <summary>Starts a drag and drop: an icon follows the pointer until the player drops it. Call it from <see cref="Widget.DragBegan"/>, in a scrolling list from <see cref="Widget.LongPressed"/>.</summary>
    public Carried Carry(object thing, string icon)
    {
        const float Side = 90;
        var picture = new Widget("Carried", this) { Icon = icon, Size = new(Side, Side) };
        return _pointerTracker.Carry(new(thing, picture));
    }

    /// <summary>Call it when a dialog opens. Unless a click has opened it, clicks are ignored for a moment, since the player can't have seen it yet.</summary>
    public void OnDialogOpened() => _pointerTracker.OnDialogOpened();

    /// <summary>Stops the repeated clicks of a held button until the player presses it again.</summary>
    public void StopRepeats()
    {
        foreach (var widget in _movingWidgets)
            (widget as Button)?.StopRepeats();
    }

    /// <summary>Calls the widget's <see cref="Widget.OnMotion"/> in each frame until it returns false.</summary>
    internal void StartMotion(Widget widget)
    {
        if (!_movingWidgets.Contains(widget))
            _movingWidgets.Add(widget);
    }

    /// <summary>Fills a list's cells once it is shown and its size is known. While it is hidden, its entries may no longer exist.</summary>
    internal void FillWhenShown(ListView list)
    {
        if (!_listsToFill.Contains(list))
            _listsToFill.Add(list);
    }

    /// <summary>Returns the topmost solid widget at a point, or null. Updates the layout first.</summary>
    internal Widget? WidgetAt(Vector2 point)
    {
        UpdateLayout();
        return TopmostAt(point);
    }

    /// <summary>Updates the sizes and places of all widgets that have changed.</summary>
    internal void UpdateLayout()
    {
        const int Rounds = 4; // at most; a list that gets its size creates cells, and these are laid out in the next round
        if (_isUpdating)
            return;
        for (int round = 0; round < Rounds && !(IsLayoutValid && _listsToFill.Count == 0); round++)
        {
            _isUpdating = true;
            UpdateLayout(new Vector2(Bounds.Width, Bounds.Height));
            _isUpdating = false;
            for (int i = _hiddenLists.Count - 1; i >= 0; i--)
                if (_hiddenLists[i] is var list && (list.Shown || list.Gone))
                {
                    _hiddenLists.RemoveAt(i);
                    FillWhenShown(list);
                }
            for (int lists = _listsToFill.Count; lists > 0 && _listsToFill.Count > 0; lists--)
            {
                var list = _listsToFill[0];
                _listsToFill.RemoveAt(0);
                if (list.Shown)
                    list.ShowCells();
                else if (!list.Gone && !_hiddenLists.Contains(list))
                    _hiddenLists.Add(list);
            }
        }
    }

    bool ContinuesMotion(Widget widget)
    {
        try
        {
            return !widget.Gone && widget.OnMotion(Scene.Clock.RealDelta);
        }
        catch (Exception error) when (Scene.ReportsErrors)
        {
            Scene.Report(error, widget);
            return false;
        }
    }

    /// <summary>Returns the index of the topmost window that hides all behind it, or 0.</summary>
    int FirstVisibleWindow()
    {
        for (int i = Children.Count - 1; i > 0; i--)
            if (Children[i] is Widget widget && widget.HidesAll())
                return i;
        return 0;
    }
}
