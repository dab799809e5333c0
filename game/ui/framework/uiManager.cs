using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Opens and closes windows, and brings the back key to the topmost one.</summary>
public sealed class uiManager(GameApplication game)
{
    const float PopSize = .1f, PopTime = .1f;

    readonly List<uiGameWnd> _open = [];

    /// <summary>Shows a window over the others.</summary>
    public void Show(uiGameWnd window)
    {
        var root = game.Canvas.Layouts.Open(window.GetType().Name, window);
        _open.Add(window);
        if (root.Skin is null)
            return; // it lies flat on what is behind it
        foreach (var part in root.Children)
        {
            part.Scale = new(PopSize);
            part.ScaleTo(1, PopTime).Ease(Ease.OutSine).Real();
        }
    }

    public void Hide(uiGameWnd window)
    {
        if (!_open.Remove(window))
            return;
        window.Node.Active = false; // at once: a held button must not go on clicking
        window.Node.Destroy();
    }

    public void OnPressBack()
    {
        if (_open.Count > 0)
            _open[^1].OnPressBack();
    }
}
