/*
 * Collects the samples' names from short-lived instances of the window classes, then runs a chosen
 * sample on the manager's own window.
 */
namespace Gloamhold;

/// <summary>Examples of all windows in each of their states, for pictures and tests.</summary>
public static class WindowSamples
{
    static readonly SortedDictionary<string, (Type Window, string Name)> _all = new(StringComparer.Ordinal);

    static WindowSamples()
    {
        foreach (var type in uiManager.Classes)
            foreach (var (name, _) in ((uiGameWnd)Activator.CreateInstance(type)!).Samples)
                _all.Add(name.Length == 0 ? type.Name : $"{type.Name}-{name}", (type, name));
    }

    public static IEnumerable<string> Names => _all.Keys;

    public static uiGameWnd Show(string sample)
    {
        var (type, name) = _all[sample];
        var window = uiManager.Instance.Of(type);
        // Searches by name again, because the actions seen in the constructor are bound to those
        // other instances.
        window.Samples.First(known => known.Name == name).Show();
        return window;
    }
}
