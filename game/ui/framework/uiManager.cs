using System.Reflection;

namespace Gloamhold;

/// <summary>Manages all windows: creates each at its first use, opens and closes it, and keeps up to date what it shows.</summary>
public sealed partial class uiManager
{
    const float PopSize = .1f, PopTime = .1f;
    const float LeapSize = 1.1f, LeapTime = .2f, SettleTime = .05f;

    /// <summary>The classes of all windows that the game has.</summary>
    public static readonly Type[] Classes = [.. typeof(uiManager).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(uiGameWnd)) && !type.IsAbstract)];

    /// <summary>The attributes of the classes that have a window number.</summary>
    static readonly Dictionary<Type, WindowAttribute> _attributes =
        Classes.Where(static type => type.IsDefined(typeof(WindowAttribute))).ToDictionary(static type => type, static type => type.GetCustomAttribute<WindowAttribute>()!);

    static readonly Dictionary<eUIGameWndType, Type> _byNumber = _attributes.ToDictionary(static place => place.Value.Type, static place => place.Key);

    readonly GameApplication _game;
    readonly Dictionary<Type, uiGameWnd> _windows = [];
    readonly List<Door> _doors = [];

    /// <summary>The windows to create behind the title, one in each frame. Those that open in the middle of a run come first.</summary>
    readonly Queue<Type> _toCreate = new(
    [
        typeof(uiGame), typeof(uiTip), typeof(uiDoorman), typeof(uiLayerEvent), typeof(uiGetTips), typeof(uiLevelComplete), typeof(uiSelectLevel), typeof(uiBackPackage),
        .. Classes,
    ]);

    bool _changed;

    public uiManager(GameApplication game)
    {
        _game = game;
        game.Canvas.Layouts.Opens = AddDoor;
        game.Canvas.ButtonClicked += _ => Changed();
        game.Canvas.FieldFinished = Changed;
        game.Canvas.TakesKeys = TakesKeys;
        game.Canvas.LinkClicked = Follow;
        game.Texts.Changed += Changed;
        game.Settings.Changed += Changed; // a key can change a setting while its window is open
        ListenToRules();
    }

    public static uiManager Instance => GameApplication.Instance.Windows;

    /// <summary>All open windows, from the lowest to the topmost.</summary>
    public IEnumerable<uiGameWnd> Open => _game.Canvas.Children.Where(static node => node.Active).Select(static node => node.Get<uiGameWnd>()).OfType<uiGameWnd>();

    /// <summary>True if the game has a window of this number. Buttons that lead to others aren't drawn.</summary>
    public static bool Has(eUIGameWndType type) => _byNumber.ContainsKey(type);

    /// <summary>Returns a window's attribute with its number, layer and home; null if it has none.</summary>
    public static WindowAttribute? AttributeOf(Type window) => _attributes.GetValueOrDefault(window);

    /// <inheritdoc cref="AttributeOf(Type)"/>
    public static WindowAttribute? AttributeOf(eUIGameWndType type) => _byNumber.TryGetValue(type, out var window) ? AttributeOf(window) : null;

    /// <summary>Returns the window of a class, open or not, and creates it if necessary.</summary>
    public T Of<T>() where T : uiGameWnd => (T)Of(typeof(T));

    /// <inheritdoc cref="Of{T}"/>
    public uiGameWnd Of(Type type)
    {
        if (_windows.TryGetValue(type, out var window))
            return window;
        _windows[type] = window = (uiGameWnd)Activator.CreateInstance(type)!;
        _game.Canvas.Layouts.Open(type.Name, window, shown: false);
        return window;
    }

    /// <summary>Returns the window of a number, open or not; null if the game has none.</summary>
    public uiGameWnd? Of(eUIGameWndType type) => _byNumber.TryGetValue(type, out var window) ? Of(window) : null;

    /// <summary>Returns the button that leads from one window to another, if it is visible and open. The last one counts: it may be there for an occasion, such as a new skill.</summary>
    public Widget? ButtonTo(Type window, uiGameWnd from) =>
        _doors.FindLast(door => door.Window == window && door is { Shown: true, IsOpen: true } && door.ContainingWindow == from)?.Node as Widget;

    /// <summary>Returns the window of a class if it has been created; otherwise null.</summary>
    public T? Existing<T>() where T : uiGameWnd => _windows.GetValueOrDefault(typeof(T)) as T;

    /// <summary>True if a window is open. Doesn't create it.</summary>
    public bool IsOpen<T>() where T : uiGameWnd => Existing<T>() is { Node.Active: true };

    /// <param name="floor">The lowest floor that counts: 0 for all dialogs, 1 for those that lie above ordinary windows.</param>
    public bool HasDialog(int floor = 0) => CountDialogs(floor) > 0;

    /// <summary>Returns how many dialogs are open, one above the other.</summary>
    /// <inheritdoc cref="HasDialog"/>
    public int CountDialogs(int floor = 0)
    {
        int count = 0;
        foreach (var window in _windows.Values) // runs in every frame: a query would allocate memory
            if (window.IsDialog && window.Floor >= floor && window.Node.Active)
                count++;
        return count;
    }

    /// <summary>True while nobody can see the windows, so that they aren't refreshed. A dialog that opens meanwhile still is.</summary>
    public bool SkipsRefresh { get; set; }

    /// <summary>Asks for a refresh of all open windows at the end of the frame.</summary>
    public void Changed() => _changed = true;

    /// <summary>Opens a window above the others of its floor.</summary>
    public T Show<T>() where T : uiGameWnd
    {
        var window = Of<T>();
        Show(window);
        return window;
    }

    /// <inheritdoc cref="Show{T}"/>
    public void Show(Type window) => Show(Of(window));

    public void Show(uiGameWnd window)
    {
        if (HomeOf(window) is not eUIGameWndType.eUIHomeType and var home)
            CloseAll(other => other != window && HomeOf(other) == home);
        OpenOnTop(window, window.Pops);
        if (window.Node.Active) // it may have refused to open
            CloseAll(other => TabRows.AreInSameRow(other.GetType(), window.GetType()));
    }

    public void Hide(uiGameWnd window)
    {
        if (!window.Node.Active)
            return;
        window.Hide();
        if (HomeOf(window) is not eUIGameWndType.eUIHomeType and var home)
            ShowDialog(home);
    }

    /// <summary>Opens a dialog by its number. Returns null if the game has none.</summary>
    public uiGameWnd? ShowDialog(eUIGameWndType type)
    {
        if (!IsDialogNumber(type) || Of(type) is not { } window)
            return null;
        Show(window);
        return window;
    }

    /// <summary>Opens one of the full-screen windows, the town or the dungeon, and closes the other.</summary>
    public void ShowWnd(eUIGameWndType type)
    {
        foreach (var screen in (ReadOnlySpan<eUIGameWndType>)[eUIGameWndType.eUIHomeType, eUIGameWndType.eUIGameType])
            if (screen != type && IsShown(screen))
                Of(screen)!.Hide();
        if (!IsDialogNumber(type) && Of(type) is { } window)
            OpenOnTop(window, pops: false);
    }

    /// <summary>Removes the windows when another hero plays, because they remember things of the last one. The town and what is open over it stay.</summary>
    public void RenewForHero()
    {
        foreach (var (type, window) in _windows.ToArray())
        {
            bool open = window.Node.Active;
            if (open && window is not (uiNotify or uiHelp))
                continue;
            window.Node.DestroyNow();
            _windows.Remove(type);
            if (open)
                Show(type);
        }
        _doors.RemoveAll(static door => door.Gone);
    }

    /// <summary>Called at the end of each frame. Refreshes the open windows if something has changed.</summary>
    public void EndFrame()
    {
        if (_game.IsAtTitle && Of<uiHome>().Loaded && _toCreate.TryDequeue(out var next))
            Of(next);
        if (!_changed || SkipsRefresh)
            return;
        _changed = false;
        foreach (var window in Open.ToArray())
            Refresh(window);
    }

    /// <summary>Refreshes a window and its buttons that lead to other windows.</summary>
    internal void Refresh(uiGameWnd window)
    {
        foreach (var door in _doors)
            if (door.ContainingWindow == window)
                door.Refresh();
        _game.Scene.Guard(window, window.Refresh);
    }

    /// <summary>True if the keys choose and click buttons. On a layer they move the hero until Tab has chosen a button.</summary>
    bool TakesKeys() => HasDialog()
        || !IsOnLayer && !(IsOpen<uiHome>() && Of<uiHome>().IsArriving)
        || IsShown(eUIGameWndType.eUIGameType) && (_game.Canvas.Selected is { Shown: true } || _game.Input.Pressed(Key.Tab));

    void AddDoor(Widget widget, string window)
    {
        var door = widget.Add(new Door(Array.Find(Classes, type => type.Name == window)));
        widget.Clicked = door.Enter;
        (widget as Tab)?.LeadsElsewhere = true;
        _doors.Add(door);
    }

    static eUIGameWndType HomeOf(uiGameWnd window) => AttributeOf(window.GetType())?.Home ?? eUIGameWndType.eUIHomeType;

    /// <summary>Closes some windows, without returning to their home windows.</summary>
    void CloseAll(Func<uiGameWnd, bool> which)
    {
        foreach (var window in Open.Where(which).ToArray())
            window.Hide();
    }

    /// <summary>Returns the first button or text field of a window, apart from its red cross; null if it has none.</summary>
    static Widget? FirstControl(Widget widget) =>
        widget is TextField or Button { Skin: not "x" } ? widget : widget.Children.OfType<Widget>().Select(FirstControl).FirstOrDefault(static control => control is not null);

    static bool IsDialogNumber(eUIGameWndType type) => type is >= eUIGameWndType.eDialogBegin and < eUIGameWndType.eDialogMax;

    bool IsOnLayer => IsShown(eUIGameWndType.eUIGameType) || IsOpen<uiRace>();

    bool IsShown(eUIGameWndType type) => _byNumber.TryGetValue(type, out var window) && _windows.TryGetValue(window, out var made) && made.Node.Active;

    void OpenOnTop(uiGameWnd window, bool pops)
    {
        bool wasOpen = window.Node.Active;
        if (!wasOpen && window.IsDialog)
            _game.Canvas.OnDialogOpened();
        var above = _game.Canvas.Children.FirstOrDefault(node => node != window.Node && node.Get<uiGameWnd>() is { } other && other.Floor > window.Floor);
        window.Node.Index = int.MaxValue;
        if (above is not null)
            window.Node.Index = above.Index;
        if (SkipsRefresh && !window.IsDialog)
            Changed();
        else
            Refresh(window);
        window.Show();
        if (FirstControl(window.Root) is TextField field)
            _game.Canvas.Focus = field; // otherwise W, A, S and D in a name would select buttons
        if (AttributeOf(window.GetType()) is { } attribute)
            _game.GetPlayer()?.See(attribute.Type);
        if (pops && !wasOpen && window.Root.Skin is not null) // a window without a backdrop doesn't grow
            foreach (var part in window.Root.Children)
            {
                part.Scale = new(PopSize);
                if (window.Overshoots)
                    part.ScaleTo(LeapSize, LeapTime).Ease(Ease.OutSine).Real().Then(() => part.ScaleTo(1, SettleTime).Ease(Ease.OutSine).Real());
                else
                    part.ScaleTo(1, PopTime).Ease(Ease.OutSine).Real();
            }
    }
}
