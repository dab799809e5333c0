using System.Reflection;

namespace Gloamhold;

/// <summary>All windows: it makes each at its first use, opens and closes them, and sees to it that what they show is true.</summary>
public sealed partial class uiManager
{
    const float PopSize = .1f, PopTime = .1f;
    const float LeapSize = 1.1f, LeapTime = .2f, SettleTime = .05f;

    /// <summary>The classes of all windows that the game has.</summary>
    public static readonly Type[] Classes = [.. typeof(uiManager).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(uiGameWnd)) && !type.IsAbstract)];

    /// <summary>What stands over the classes of those that have a number.</summary>
    static readonly Dictionary<Type, WindowAttribute> _places =
        Classes.Where(static type => type.IsDefined(typeof(WindowAttribute))).ToDictionary(static type => type, static type => type.GetCustomAttribute<WindowAttribute>()!);

    static readonly Dictionary<eUIGameWndType, Type> _numbered = _places.ToDictionary(static place => place.Value.Type, static place => place.Key);

    readonly GameApplication _game;
    readonly Dictionary<Type, uiGameWnd> _windows = [];
    readonly List<Door> _doors = [];

    /// <summary>The title makes one a frame, first those that a run opens in the midst of things.</summary>
    readonly Queue<Type> _ahead = new(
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
        game.Canvas.TakesKeys = TakeKeys;
        game.Canvas.FollowLink = Follow;
        game.Texts.Changed += Changed;
        game.Settings.Changed += Changed; // by a key too, while he looks at them
        ListenToRules();
    }

    public static uiManager Instance => GameApplication.Instance.Windows;

    /// <summary>All windows that can be seen, from the lowest to the topmost.</summary>
    public IEnumerable<uiGameWnd> Open => _game.Canvas.Children.Where(static node => node.Active).Select(static node => node.Get<uiGameWnd>()).OfType<uiGameWnd>();

    /// <summary>Whether the game has that window. The doors to others aren't drawn.</summary>
    public static bool Has(eUIGameWndType type) => _numbered.ContainsKey(type);

    /// <summary>The number of a window and what goes with it; null if it has none.</summary>
    public static WindowAttribute? PlaceOf(Type window) => _places.GetValueOrDefault(window);

    /// <inheritdoc cref="PlaceOf(Type)"/>
    public static WindowAttribute? PlaceOf(eUIGameWndType type) => _numbered.TryGetValue(type, out var window) ? PlaceOf(window) : null;

    /// <summary>The window of that class, shown or not.</summary>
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

    /// <summary>The window of that number, shown or not, or null while the game has none.</summary>
    public uiGameWnd? Of(eUIGameWndType type) => _numbered.TryGetValue(type, out var window) ? Of(window) : null;

    /// <summary>The way that leads from one window to another, if it can be seen and taken now. Of several the last one, which is there for a reason.</summary>
    public Widget? WayTo(Type window, uiGameWnd from) =>
        _doors.FindLast(door => door.Window == window && door is { Shown: true, IsOpen: true } && door.From == from)?.Node as Widget;

    /// <summary>Whether a window is shown. It isn't made for that.</summary>
    public bool IsOpen<T>() where T : uiGameWnd => _windows.TryGetValue(typeof(T), out var window) && window.Node.Active;

    /// <summary>A dialog lies over the place where he is.</summary>
    /// <param name="floor">The lowest that counts: from 1 on it wants an answer, or shows him something.</param>
    public bool HasDialog(int floor = 0)
    {
        foreach (var window in _windows.Values) // asked in every frame: a query would allocate
            if (window.IsDialog && window.Floor >= floor && window.Node.Active)
                return true;
        return false;
    }

    /// <summary>Nobody sees the windows: what they show is asked when somebody does. A dialog that comes meanwhile is asked at once, for it relies on that.</summary>
    public bool Rests { get; set; }

    /// <summary>Something may look different now: all that is shown is asked again when the frame ends.</summary>
    public void Changed() => _changed = true;

    /// <summary>Shows a window over the others of its floor.</summary>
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
            Leave(other => other != window && HomeOf(other) == home);
        Bring(window, window.Pops);
        if (window.Node.Active) // it may have refused to come
            Leave(other => Sisters.Are(other.GetType(), window.GetType()));
    }

    public void Hide(uiGameWnd window)
    {
        if (!window.Node.Active)
            return;
        window.Hide();
        if (HomeOf(window) is not eUIGameWndType.eUIHomeType and var home)
            ShowDialog(home);
    }

    /// <summary>Shows a dialog by its number. Null if the game has none of it.</summary>
    public uiGameWnd? ShowDialog(eUIGameWndType type)
    {
        if (!IsNumber(type) || Of(type) is not { } window)
            return null;
        Show(window);
        return window;
    }

    /// <summary>Lets one of the full-screen windows take the place of the other: the town, or the dungeon.</summary>
    public void ShowWnd(eUIGameWndType type)
    {
        foreach (var layer in (ReadOnlySpan<eUIGameWndType>)[eUIGameWndType.eUIHomeType, eUIGameWndType.eUIGameType])
            if (layer != type && IsShown(layer))
                Of(layer)!.Hide();
        if (!IsNumber(type) && Of(type) is { } window)
            Bring(window, pops: false);
    }

    /// <summary>Another hero plays. What the windows remember is of the one before, so he gets new ones. The town stays, and what is open over it.</summary>
    public void Renew()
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

    /// <summary>What is due when a frame ends.</summary>
    public void Step()
    {
        if (_game.IsAtTitle && Of<uiHome>().Loaded && _ahead.TryDequeue(out var next))
            Of(next);
        if (!_changed || Rests)
            return;
        _changed = false;
        foreach (var window in Open.ToArray())
            Refresh(window);
    }

    /// <summary>Lets a window show what is true now.</summary>
    internal void Refresh(uiGameWnd window)
    {
        foreach (var door in _doors)
            if (door.From == window)
                door.Refresh();
        _game.Scene.Guard(window, window.Refresh);
    }

    /// <summary>Keys choose and click buttons. On a layer they lead the hero instead, until Tab has chosen one.</summary>
    bool TakeKeys() => HasDialog()
        || !IsOnLayer && !(IsOpen<uiHome>() && Of<uiHome>().IsArriving)
        || IsShown(eUIGameWndType.eUIGameType) && (_game.Canvas.Chosen is { Shown: true } || _game.Input.Pressed(Key.Tab));

    void AddDoor(Widget widget, string window)
    {
        var door = widget.Add(new Door(Array.Find(Classes, type => type.Name == window)));
        widget.Clicked = door.Enter;
        (widget as Tab)?.Leads = true;
        _doors.Add(door);
    }

    static eUIGameWndType HomeOf(uiGameWnd window) => PlaceOf(window.GetType())?.Home ?? eUIGameWndType.eUIHomeType;

    /// <summary>Closes some windows. None of them leads back to the one before.</summary>
    void Leave(Func<uiGameWnd, bool> which)
    {
        foreach (var window in Open.Where(which).ToArray())
            window.Hide();
    }

    static bool IsNumber(eUIGameWndType type) => type is >= eUIGameWndType.eDialogBegin and < eUIGameWndType.eDialogMax;

    bool IsOnLayer => IsShown(eUIGameWndType.eUIGameType) || IsOpen<uiRace>();

    bool IsShown(eUIGameWndType type) => _numbered.TryGetValue(type, out var window) && _windows.TryGetValue(window, out var made) && made.Node.Active;

    void Bring(uiGameWnd window, bool pops)
    {
        bool was = window.Node.Active;
        if (!was && window.IsDialog)
            _game.Canvas.Surprise();
        var above = _game.Canvas.Children.FirstOrDefault(node => node != window.Node && node.Get<uiGameWnd>() is { } other && other.Floor > window.Floor);
        window.Node.Index = int.MaxValue;
        if (above is not null)
            window.Node.Index = above.Index;
        if (Rests && !window.IsDialog)
            Changed();
        else
            Refresh(window);
        window.Show();
        if (PlaceOf(window.GetType()) is { } place)
            _game.GetPlayer()?.See(place.Type);
        if (pops && !was && window.Root.Skin is not null) // without a backdrop it lies flat on what is behind it
            foreach (var part in window.Root.Children)
            {
                part.Scale = new(PopSize);
                if (window.Leaps)
                    part.ScaleTo(LeapSize, LeapTime).Ease(Ease.OutSine).Real().Then(() => part.ScaleTo(1, SettleTime).Ease(Ease.OutSine).Real());
                else
                    part.ScaleTo(1, PopTime).Ease(Ease.OutSine).Real();
            }
    }
}
