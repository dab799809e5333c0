using System.Reflection;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>All windows: it makes each at its first use, opens and closes them, and sees to it that what they show is true.</summary>
public sealed partial class uiManager
{
    const float PopSize = .1f, PopTime = .1f;

    /// <summary>The classes of all windows that the game has.</summary>
    static readonly Type[] _classes = [.. typeof(uiManager).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(uiGameWnd)) && !type.IsAbstract)];

    static readonly Dictionary<eUIGameWndType, Type> _numbered =
        _classes.Where(static type => type.IsDefined(typeof(WindowAttribute))).ToDictionary(static type => type.GetCustomAttribute<WindowAttribute>()!.Type);

    readonly GameApplication _game;
    readonly Dictionary<Type, uiGameWnd> _windows = [];
    readonly List<Door> _doors = [];

    /// <summary>Those that a run opens in the midst of things: the title makes one a frame.</summary>
    readonly Queue<Type> _ahead = new([typeof(uiGame), typeof(uiTip), typeof(uiDoorman), typeof(uiLayerEvent), typeof(uiGetTips), typeof(uiLevelComplete), typeof(uiSelectLevel), typeof(uiBackPackage)]);

    bool _changed;

    public uiManager(GameApplication game)
    {
        _game = game;
        game.Canvas.Layouts.Opens = (widget, window) => _doors.Add(widget.Add(new Door(Named(window))));
        game.Canvas.ButtonClicked += _ => Changed();
        game.Canvas.TakesKeys = () => !IsOnLayer || HasDialog() || IsShown(eUIGameWndType.eUIGameType) && (game.Canvas.Chosen is { Shown: true } || game.Input.Pressed(Key.Tab)); // on a layer they lead the hero, until Tab chooses a button
        game.Canvas.FollowLink = Follow;
        game.Texts.Changed += Changed;
    }

    public static uiManager Instance => GameApplication.Instance.Windows;

    /// <summary>The classes of all windows there are.</summary>
    public static IReadOnlyList<Type> Classes => _classes;

    /// <summary>A dialog was shown or closed, by its number.</summary>
    public event Action<eUIGameWndType>? DialogShown, DialogHidden;

    /// <summary>The dialog that was shown last, until it is closed.</summary>
    public eUIGameWndType Current { get; private set; } = eUIGameWndType.eWndMax;

    /// <summary>All windows that can be seen, from the lowest to the topmost.</summary>
    public IEnumerable<uiGameWnd> Open => _game.Canvas.Children.Where(static node => node.Active).Select(static node => node.Get<uiGameWnd>()).OfType<uiGameWnd>();

    /// <summary>Whether the game has that window. The doors to others aren't drawn.</summary>
    public static bool Has(eUIGameWndType type) => _numbered.ContainsKey(type);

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
    public Widget? WayTo(Type window, uiGameWnd from) => _doors.FindLast(door => door.Window == window && door is { Shown: true, IsOpen: true } && door.From == from)?.Node as Widget;

    /// <summary>Whether a window is shown. It isn't made for that.</summary>
    public bool IsOpen<T>() where T : uiGameWnd => _windows.TryGetValue(typeof(T), out var window) && window.Node.Active;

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
        if (NumberOf(window) is { } type && IsNumber(type))
            ShowDialog(type);
        else
            Bring(window, window.Pops);
    }

    public void Hide(uiGameWnd window)
    {
        if (NumberOf(window) is { } type && IsNumber(type))
            HideDialog(type);
        else
            window.Hide();
    }

    /// <summary>Shows a dialog by its number. Null if the game has none of it.</summary>
    public uiGameWnd? ShowDialog(eUIGameWndType type, bool showAnim = true)
    {
        if (!IsNumber(type) || Of(type) is not { } window)
            return null;
        Current = type;
        LeaveRooms(window);
        Bring(window, showAnim && window.Pops);
        DialogShown?.Invoke(type);
        return window;
    }

    public void HideDialog(eUIGameWndType type)
    {
        if (Leave(type) && HomeOf(Of(type)!) is not eUIGameWndType.eUIHomeType and var home)
            ShowDialog(home);
    }

    /// <summary>Lets one of the full-screen windows take the place of the others: the town, the dungeon, or where a hero is made.</summary>
    public void ShowWnd(eUIGameWndType type)
    {
        foreach (var layer in (ReadOnlySpan<eUIGameWndType>)[eUIGameWndType.eUIHomeType, eUIGameWndType.eUIGameType, eUIGameWndType.eUICreatePlayerType])
            if (layer != type && IsShown(layer))
                Of(layer)!.Hide();
        if (!IsNumber(type) && Of(type) is { } window)
            Bring(window, pops: false);
    }

    /// <summary>What is due when a frame ends.</summary>
    public void Step()
    {
        if (_game.IsAtTitle && _game.Data.IsLoadingFinish() && _ahead.TryDequeue(out var next))
            Of(next);
        if (!_changed)
            return;
        _changed = false;
        foreach (var window in Open.ToArray())
        {
            RefreshDoors(window);
            _game.Scene.Guard(window, window.Refresh);
        }
    }

    void RefreshDoors(uiGameWnd from)
    {
        foreach (var door in _doors)
            if (door.From == from)
                door.Refresh();
    }

    static Type? Named(string window) => Array.Find(_classes, type => type.Name == window);

    static eUIGameWndType? NumberOf(uiGameWnd window) => window.GetType().GetCustomAttribute<WindowAttribute>()?.Type;

    static eUIGameWndType HomeOf(uiGameWnd window) => window.GetType().GetCustomAttribute<WindowAttribute>()?.Home ?? eUIGameWndType.eUIHomeType;

    /// <summary>A tab leads from one room of a house to the next.</summary>
    void LeaveRooms(uiGameWnd next)
    {
        if (HomeOf(next) is not eUIGameWndType.eUIHomeType and var home)
            foreach (var other in Open.Where(other => other != next && HomeOf(other) == home).ToArray())
                Leave(NumberOf(other)!.Value);
    }

    /// <summary>Closes a dialog. False if it wasn't open.</summary>
    bool Leave(eUIGameWndType type)
    {
        bool open = IsShown(type);
        if (open)
            Of(type)!.Hide();
        if (Current == type)
            Current = eUIGameWndType.eWndMax;
        if (open)
            DialogHidden?.Invoke(type);
        return open;
    }

    static bool IsNumber(eUIGameWndType type) => type is >= eUIGameWndType.eDialogBegin and < eUIGameWndType.eDialogMax and not eUIGameWndType.eUICreatePlayerType;

    bool IsOnLayer => IsShown(eUIGameWndType.eUIGameType) || IsOpen<uiRace>();

    bool IsShown(eUIGameWndType type) => _numbered.TryGetValue(type, out var window) && _windows.TryGetValue(window, out var made) && made.Node.Active;

    /// <summary>A dialog lies over the place where he is.</summary>
    public bool HasDialog()
    {
        foreach (var window in _windows.Values) // asked in every frame: a query would allocate
            if (window.IsDialog && window.Node.Active)
                return true;
        return false;
    }

    void Bring(uiGameWnd window, bool pops)
    {
        bool was = window.Node.Active;
        var above = _game.Canvas.Children.FirstOrDefault(node => node != window.Node && node.Get<uiGameWnd>() is { } other && other.Floor > window.Floor);
        window.Node.Index = int.MaxValue;
        if (above is not null)
            window.Node.Index = above.Index;
        RefreshDoors(window);
        _game.Scene.Guard(window, window.Refresh);
        window.Show();
        if (NumberOf(window) is { } type)
            _game.GetPlayer()?.See(type);
        if (pops && !was && window.Root.Skin is not null) // without a backdrop it lies flat on what is behind it
            foreach (var part in window.Root.Children)
            {
                part.Scale = new(PopSize);
                part.ScaleTo(1, PopTime).Ease(Ease.OutSine).Real();
            }
    }
}
