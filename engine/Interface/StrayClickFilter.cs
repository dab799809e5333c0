using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Recognises quick clicks that were meant for what was at the same place a moment before, so that nobody answers or pays what he has not read.</summary>
sealed class StrayClickFilter(Canvas canvas)
{
    /// <summary>The time in seconds that the player needs to read what has come up.</summary>
    public const float ReadingTime = .4f;

    const float SamePlaceDistance = 24; // units between two clicks on the same place

    Widget? _window;
    Button? _button;
    string _action = "", _terms = "";
    Vector2 _place;
    double _releasedAt = double.NegativeInfinity, _clickedAt = double.NegativeInfinity, _dialogOpenedAt = double.NegativeInfinity;
    bool _leftWindow, _isQuick, _isOtherAction;

    /// <summary>True while the current press is ignored, because it is stray.</summary>
    public bool IsIgnoring { get; private set; }

    double Now => canvas.Scene.Clock.RealNow;

    /// <summary>Called when a dialog opens. Unless a click has opened it, all clicks of the next moment are stray.</summary>
    public void OnDialogOpened()
    {
        if (Now != _clickedAt)
            _dialogOpenedAt = Now;
    }

    /// <summary>Returns true if a press is stray: it follows quickly on the same place, but another window or button is there by now, or the same button with another text or price.</summary>
    /// <remarks>Closing several windows in a row stays possible.</remarks>
    public bool Ignores(Widget? over, Vector2 at)
    {
        IsIgnoring = Now - _dialogOpenedAt < ReadingTime || Now - _releasedAt < ReadingTime && (at - _place).Length() < SamePlaceDistance
            && (WindowOf(over) != _window || _button is not null && (over != _button || TermsOf(_button) != _terms)) && !(_leftWindow && LeavesWindow(over));
        _isOtherAction = over is Button && (over != _button || TermsOf(over, withPrices: false) != _action);
        if (IsIgnoring)
            _place = at;
        return IsIgnoring;
    }

    /// <summary>Remembers what a press that counts was meant for.</summary>
    public void OnPressed(Widget? pressed, Vector2 at)
    {
        (_isQuick, IsIgnoring) = (Now - _releasedAt < ReadingTime, false);
        (_window, _button, _place, _leftWindow) = (WindowOf(pressed), pressed as Button, at, LeavesWindow(pressed));
        (_action, _terms) = (TermsOf(_button, withPrices: false), TermsOf(_button));
    }

    /// <summary>Called at the end of each press but a drag. A row of quick clicks on another button stays ignored until the player pauses; a new price only has to be readable for a moment.</summary>
    public void OnReleased()
    {
        if (!IsIgnoring || _isOtherAction)
            _releasedAt = Now;
    }

    /// <summary>Returns true if a quick click may be carried out: the pressed button has not changed since it was pressed.</summary>
    public bool AllowsClick()
    {
        if (_isQuick && TermsOf(_button) != _terms)
            return false;
        _clickedAt = Now;
        return true;
    }

    /// <summary>True for a tab, the X, and the space beside a dialog, which closes it.</summary>
    bool LeavesWindow(Widget? widget) => widget is Tab or { Skin: "x" } || widget is not null && widget.ParentWidget == canvas;

    Widget? WindowOf(Widget? widget)
    {
        while (widget?.ParentWidget is { } above && above != canvas)
            widget = above;
        return widget;
    }

    /// <summary>Returns the text ids of a button and, with prices, the texts of its parts that <see cref="Widget.Binds"/> marks. If they change, the button means something else.</summary>
    static string TermsOf(Widget? part, bool withPrices = true, bool binds = false)
    {
        if (part is not { Active: true })
            return "";
        binds |= part.Binds;
        return (!binds ? part.TextId : withPrices ? part.Text : "") + string.Concat(part.Children.OfType<Widget>().Select(below => TermsOf(below, withPrices, binds)));
    }
}
