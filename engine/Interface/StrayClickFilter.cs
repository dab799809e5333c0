using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Recognises quick clicks that were meant for what was at the same place a moment before, so that nobody answers or pays what he has not read.</summary>
sealed class StrayClickFilter(Canvas canvas)
{
    /// <summary>The time in seconds that the player needs to read what has come up.</summary>
    public const float ReadingTime = .4f;

    const float SamePlaceDistance = 24; // units between two clicks on the same place

    Node[] _openWindows = []; // at the last press that counted
    Widget? _window; // the window of that press
    Offer _lastOffer, _offerBefore; // the last two different buttons that the player has pressed, as they were then
    Vector2 _place;
    double _lastClickAt = double.NegativeInfinity; // the end of the last click that counted, or the beginning of one that was ignored
    double _clickedAt = double.NegativeInfinity, _dialogOpenedAt = double.NegativeInfinity;
    bool _leftWindow, _isQuick;
    bool _isNew; // the last press hit a button or window that the player hasn't seen before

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
    /// <remarks>Closing several windows in a row stays possible, and so does going back to the button before the last one, as in "Feed", "Keep the old", "Feed".</remarks>
    public bool Ignores(Widget? over, Vector2 at)
    {
        var (window, offer) = (WindowOf(over), new Offer(over as Button));
        bool isQuick = Now - _lastClickAt < ReadingTime && (at - _place).Length() < SamePlaceDistance;
        bool isKnownOffer = _lastOffer.Button is null || offer == _lastOffer || over is Button && offer == _offerBefore; // where no button was pressed, none can have changed
        bool closesNextWindow = _leftWindow && LeavesWindow(over);
        bool isTooSoon = Now - _dialogOpenedAt < ReadingTime;
        IsIgnoring = isTooSoon || isQuick && !(window == _window && isKnownOffer) && !closesNextWindow;
        bool wasThere = window == _window ? offer.IsLike(_lastOffer) || offer.IsLike(_offerBefore) : _openWindows.Contains(window);
        _isNew = over is Button or { Binds: true } && !wasThere;
        if (IsIgnoring)
        {
            _place = at;
            if (_isNew)
                _lastClickAt = Now; // a row of quick clicks stays ignored until the player pauses; a new price only has to be readable for a moment
        }
        if (isTooSoon && _isNew && window != _window)
            _dialogOpenedAt = Now; // the player goes on tapping, perhaps several buttons in turn, and hasn't read the dialog
        return IsIgnoring;
    }

    /// <summary>Remembers what a press that counts was meant for.</summary>
    public void OnPressed(Widget? pressed, Vector2 at)
    {
        var offer = new Offer(pressed as Button);
        (_isQuick, IsIgnoring) = (Now - _lastClickAt < ReadingTime, false);
        (_window, _place, _leftWindow, _openWindows) = (WindowOf(pressed), at, LeavesWindow(pressed), [.. canvas.Children.Where(static window => window.Active)]);
        if (!offer.IsLike(_lastOffer))
            _offerBefore = offer.IsLike(_offerBefore) ? default : _lastOffer; // after going back, the next question is a new one
        _lastOffer = offer;
    }

    /// <summary>Called at the end of each press but a drag.</summary>
    public void OnReleased()
    {
        if (!IsIgnoring)
            _lastClickAt = Now;
    }

    /// <summary>Returns true if a quick click may be carried out: the pressed button has not changed since it was pressed.</summary>
    public bool AllowsClick()
    {
        if (_isQuick && new Offer(_lastOffer.Button) != _lastOffer)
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

    /// <summary>What a click on a button means: the ids of its texts, and the texts of its parts that <see cref="Widget.Binds"/> marks, such as prices.</summary>
    public readonly record struct Offer(Button? Button, string Label, string Price)
    {
        public Offer(Button? button) : this(button, Read(button, prices: false), Read(button, prices: true)) { }

        /// <summary>True if the offers are the same but for the price.</summary>
        public bool IsLike(Offer other) => (Button, Label) == (other.Button, other.Label);

        /// <summary>Returns either the prices in a part of the button, or the ids of all its other texts.</summary>
        static string Read(Widget? part, bool prices, bool isPrice = false)
        {
            if (part is not { Active: true })
                return "";
            isPrice |= part.Binds;
            string? own = isPrice != prices ? "" : isPrice ? part.Text : part.TextId;
            return own + string.Concat(part.Children.OfType<Widget>().Select(below => Read(below, prices, isPrice)));
        }
    }
}
