using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A list or grid of any length. It has cells only for the visible entries, and reuses them while scrolling.</summary>
public sealed class ListView : ScrollView
{
    readonly List<(Widget Widget, int Index)> _cells = []; // entry i is shown by cell i modulo the number of cells
    readonly ListContent _content;
    Vector2 _cellSize, _filledFor;
    int _count;
    bool _stale, _filling, _asked;

    public ListView(string name, Node parent) : base(name, parent) => _content = new(this);

    /// <summary>Creates an empty cell below the given parent. In a layout the list's first child describes the cells.</summary>
    public Func<Widget, Widget>? MakeCell { get; set; }

    /// <summary>Shows the entry with this index in a cell. If the cell has an <see cref="IListCell"/>, that is called too.</summary>
    public Action<int, Widget>? FillCell { get; set; }

    /// <summary>The number of entries. Setting it refills all visible cells and keeps the scroll position as far as possible.</summary>
    public int Count
    {
        get => _count;
        set
        {
            _count = Math.Max(0, value);
            Unsettle();
            Redraw();
        }
    }

    public int Columns
    {
        get;
        set => field = Math.Max(1, value);
    } = 1;

    public Vector2 Gap { get; set; }

    /// <summary>The visible cells, each with the index of its entry.</summary>
    public IEnumerable<(int Index, Widget Cell)> Visible
    {
        get
        {
            Canvas.Settle();
            return _cells.Where(cell => cell.Index >= 0).Select(cell => (cell.Index, cell.Widget));
        }
    }

    /// <summary>Refills all visible cells.</summary>
    public void Redraw()
    {
        if (_filling)
            return; // called while a cell is being filled
        _stale = true;
        Canvas.Await(this);
        if (Shown)
            Canvas.Settle();
    }

    /// <summary>Scrolls to the first entry and refills all visible cells.</summary>
    public void Refill()
    {
        Scrolled = 0;
        Redraw();
    }

    /// <summary>Returns the cell that shows an entry; null if the entry is not visible.</summary>
    public Widget? Cell(int index)
    {
        Canvas.Settle();
        return _cells.Count > 0 && index >= 0 && _cells[index % _cells.Count] is var (cell, shown) && shown == index ? cell : null;
    }

    /// <summary>Scrolls until an entry is at the top, or as near to it as possible.</summary>
    public void ScrollTo(int index)
    {
        Canvas.Settle();
        Scrolled = index / Columns * Step.Y;
    }

    /// <summary>Gives each visible entry a cell, and fills the cells that need it.</summary>
    internal void ShowCells()
    {
        _asked = _filling;
        if (_filling || Gone || View.X <= 0 || View.Y <= 0 || MakeCell is null)
            return;
        MakeCells();
        float seenFrom = Progress - Pad.Top;
        int first = _count == 0 ? 0 : Math.Max(0, (int)(seenFrom / Step.Y)) * Columns;
        int end = _count == 0 ? 0 : Math.Min(_count, ((int)((seenFrom + View.Y) / Step.Y) + 1) * Columns);
        for (int i = 0; i < _cells.Count; i++)
            if (_cells[i] is var (unused, index) && (index < first || index >= end))
            {
                unused.Active = false;
                _cells[i] = (unused, -1);
            }
        bool all = _stale;
        (_stale, _filling) = (false, true);
        for (int index = first; index < end && index < _count && !Gone; index++) // filling a cell may change the list
        {
            var (cell, shown) = _cells[index % _cells.Count];
            cell.Stand(PlaceOf(index));
            if (shown == index && !all)
                continue;
            _cells[index % _cells.Count] = (cell, index);
            cell.Active = true;
            Write(index, cell);
        }
        _filling = false;
        if (_asked)
            Canvas.Await(this);
    }

    protected override float ContentLength => _count == 0 ? 0 : Pad.Height + (_count + Columns - 1) / Columns * Step.Y - Gap.Y;

    protected override Vector2 Arrange(Vector2 size)
    {
        (_content.Width, _content.Height, _content.Position) = (new(-Pad.Width, 1), new(-Pad.Height, 1), new((Pad.Left - Pad.Right) / 2, (Pad.Bottom - Pad.Top) / 2, 0));
        return base.Arrange(size);
    }

    protected override void PlaceContent() => Canvas.Await(this);

    protected override void OnLanguageChanged()
    {
        _stale = true;
        Canvas.Await(this);
    }

    Vector2 Step => _cellSize + Gap;

    void Write(int index, Widget cell) => Scene.Guard(cell, () =>
    {
        FillCell?.Invoke(index, cell);
        cell.Get<IListCell>()?.ScrollCellIndex(index);
    });

    /// <summary>Creates the cells that are missing to fill the view.</summary>
    void MakeCells()
    {
        if (_count == 0)
            return;
        int before = _cells.Count;
        if (before == 0)
            MakeOne();
        else if (_filledFor != View)
            Measure(_cells[0].Widget);
        int needed = Math.Min(_count, ((int)(View.Y / Step.Y) + 2) * Columns);
        while (_cells.Count < needed)
            MakeOne();
        if (_cells.Count == before && _filledFor == View)
            return;
        _filledFor = View;
        _stale = true;
        for (int i = 0; i < _cells.Count; i++)
            _cells[i] = (_cells[i].Widget, -1);
    }

    void MakeOne()
    {
        var cell = MakeCell!(_content);
        Measure(cell);
        _cells.Add((cell, -1));
    }

    void Measure(Widget cell)
    {
        cell.Settle(_content.SettledSize);
        _cellSize = cell.SettledSize;
    }

    /// <summary>Returns the middle of an entry's cell, counted from the middle of the content.</summary>
    Vector2 PlaceOf(int index)
    {
        var room = _content.SettledSize;
        double row = index / Columns * (double)Step.Y - Progress; // a double, because a float is too coarse far down a long list
        return new(index % Columns * Step.X + (_cellSize.X - room.X) / 2, (room.Y - _cellSize.Y) / 2 - (float)row);
    }

    /// <summary>The parent of the cells. It leaves their places to the list.</summary>
    sealed class ListContent(ListView list) : Widget("Content", list)
    {
        protected override Vector2 Arrange(Vector2 size)
        {
            foreach (var child in Children)
                if (child is Widget { Active: true } cell)
                    cell.Settle(size);
            return size;
        }
    }
}
