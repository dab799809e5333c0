namespace Gloamhold.Engine;

/// <summary>Builds windows from layout files. While a folder is watched, changes to its files show at once.</summary>
public sealed class Layouts(Canvas canvas, Assets assets)
{
    const string Templates = "common.xml";

    readonly Dictionary<string, LayoutPart> _parts = [];
    readonly List<(string Name, Widget Window, object? Code)> _open = [];
    LayoutReader? _reader;
    FileSystemWatcher? _watcher;

    /// <summary>Called for each widget with <c>opens="NAME"</c> in its layout, to make it open that window.</summary>
    public Action<Widget, string>? Opens { get; set; }

    /// <summary>Builds a window on top of the others, and fills the fields of the class behind it. If that is a component, it is added to the window.</summary>
    /// <param name="shown">False to keep the window hidden until it is made active.</param>
    /// <exception cref="LayoutFault">The layout names a field or method that the class does not have.</exception>
    public Widget Open(string name, object? code = null, bool shown = true)
    {
        var window = new Widget(name, canvas) { Active = false };
        try
        {
            Fill(window, Find(name), code);
        }
        catch
        {
            window.DestroyNow();
            throw;
        }
        _open.RemoveAll(open => open.Window.Gone);
        _open.Add((name, window, code));
        if (code is Component { Node: null } component)
            window.Add(component);
        (code as ILaidOut)?.OnLaidOut();
        window.Active = shown;
        return window;
    }

    /// <summary>Adds a widget made from a template: <c>Add(grid, "slot", "z=116")</c>.</summary>
    public Widget Add(Widget parent, string template, params ReadOnlySpan<string> values)
    {
        string key = values.Length == 0 ? template : $"{template} {string.Join(' ', values)}";
        if (!_parts.TryGetValue(key, out var part))
            _parts[key] = part = Reader.ReadTemplate(template, values) ?? throw new KeyNotFoundException($"There is no template \"{template}\".");
        var binder = new LayoutBinder(code: null);
        var widget = part.Build(parent, binder);
        binder.Finish();
        return widget;
    }

    /// <summary>Reloads the layouts of a folder when they change. If the system can't watch the folder, changes show at the next start.</summary>
    public void Watch(string folder)
    {
        _watcher?.Dispose();
        _watcher = new(folder, "*.xml") { NotifyFilter = NotifyFilters.LastWrite | NotifyFilters.FileName };
        _watcher.Changed += (_, change) => canvas.Scene.Post(() => Reload(change.FullPath));
        _watcher.Created += (_, change) => canvas.Scene.Post(() => Reload(change.FullPath));
        _watcher.Renamed += (_, change) => canvas.Scene.Post(() => Reload(change.FullPath)); // many editors save by renaming a new file
        try
        {
            _watcher.EnableRaisingEvents = true;
        }
        catch (IOException fault)
        {
            Log.Info($"Changes to windows show at the next start: {fault.Message}");
        }
    }

    /// <summary>Loads a changed layout file and rebuilds the open windows that use it. A fault is logged, and the window stays as it is.</summary>
    public void Reload(string path)
    {
        string file = Path.GetFileName(path);
        try
        {
            byte[] data = File.ReadAllBytes(path);
            if (data.Length == 0 || assets.Has(file) && data.AsSpan().SequenceEqual(assets.Bytes(file)))
                return;
            assets.Put("interface/" + file, data);
            _parts.Clear();
            _reader = null;
            foreach (var (name, window, code) in _open.ToArray())
                if (!window.Gone && (file == Templates || file == name + ".xml"))
                    Rebuild(name, window, code);
        }
        catch (Exception fault) when (fault is IOException or LayoutFault or KeyNotFoundException)
        {
            Log.Warn($"{file} could not be shown: {fault.Message}");
        }
    }

    LayoutReader Reader
    {
        get
        {
            if (_reader is not null)
                return _reader;
            _reader = new() { Fault = static (file, line, what) => Log.Warn($"{file}:{line}: {what}") };
            if (assets.Has(Templates))
                _reader.ReadTemplates(Templates, assets.Text(Templates)!);
            return _reader;
        }
    }

    LayoutPart Find(string name)
    {
        if (_parts.TryGetValue(name + ".xml", out var part))
            return part;
        string file = name + ".xml", xml = assets.Text(file) ?? throw new KeyNotFoundException($"There is no layout {file}.");
        return _parts[file] = Reader.ReadWindow(file, xml) ?? throw new LayoutFault(file, 1, "is no layout");
    }

    static void Fill(Widget window, LayoutPart part, object? code)
    {
        var binder = new LayoutBinder(code);
        part.SetUp(window, binder);
        binder.Finish();
    }

    void Rebuild(string name, Widget window, object? code)
    {
        var part = Find(name);
        var trial = new Widget(name, canvas) { Active = false }; // built as a test, so that a fault does not destroy the open window
        try
        {
            Fill(trial, part, code);
        }
        finally
        {
            trial.DestroyNow();
        }
        bool shown = window.Active;
        window.Clear();
        window.Active = false;
        Fill(window, part, code);
        (code as ILaidOut)?.OnLaidOut();
        window.Active = shown;
    }
}
