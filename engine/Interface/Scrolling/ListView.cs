using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A list or grid of any length. It has cells only for the visible entries, and reuses them while scrolling.</summary>
public sealed class ListView : ScrollView
{
    readonly List<(Widget Widget, int Index)> _cells = []; // entry i is shown by cell i modulo the number of cells
    readonly ListContent _content;
    Vector2 _cellSize, _filledViewSize;
    int _count;
    bool _needsRefill, _filling, _fillAgain;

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
            InvalidateLayout();
            RefillCells();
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
            Canvas.UpdateLayout();
            return _cells.Where(cell => cell.Index >= 0).Select(cell => (cell.Index, cell.Widget));
        }
    }

    public void RefillCells()
    {
        if (_filling)
            return; // called while a cell is being filled
        _needsRefill = true;
        Canvas.FillWhenShown(this);
        if (Shown)
            Canvas.UpdateLayout();
    }

    public void RefillFromTop()
    {
        ScrollPosition = 0;
        RefillCells();
    }

    /// <summary>Returns the cell that shows an entry; null if the entry is not visible.</summary>
    public Widget? Cell(int index)
    {
        Canvas.UpdateLayout();
        return _cells.Count > 0 && index >= 0 && _cells[index % _cells.Count] is var (cell, shown) && shown == index ? cell : null;
    }

    /// <summary>Scrolls until an entry is at the top, or as near to it as possible.</summary>
    public void ScrollTo(int index)
    {
        Canvas.UpdateLayout();
        ScrollPosition = index / Columns * CellStep.Y;
    }

    /// <summary>Gives each visible entry a cell, and fills the cells that need it.</summary>
    internal void ShowCells()
    {
        _fillAgain = _filling;
        if (_filling || Gone || MakeCell is null)
            return;
        bool empty = _count == 0 || ViewSize.X <= 0 || ViewSize.Y <= 0;
        if (!empty)
            MakeCells();
        float seenFrom = LayoutPosition - Pad.Top;
        int first = empty ? 0 : Math.Max(0, (int)(seenFrom / CellStep.Y)) * Columns;
        int end = empty ? 0 : Math.Min(_count, ((int)((seenFrom + ViewSize.Y) / CellStep.Y) + 1) * Columns);
        for (int i = 0; i < _cells.Count; i++)
            if (_cells[i] is var (unused, index) && (index < first || index >= end))
            {
                unused.Active = false;
                _cells[i] = (unused, -1);
            }
        bool all = _needsRefill;
        (_needsRefill, _filling) = (false, true);
        for (int index = first; index < end && index < _count && !Gone; index++) // filling a cell may change the list
        {
            var (cell, shown) = _cells[index % _cells.Count];
            cell.PlaceAt(PlaceOf(index));
            if (shown == index && !all)
                continue;
            _cells[index % _cells.Count] = (cell, index);
            cell.Active = true;
            Write(index, cell);
        }
        _filling = false;
        if (_fillAgain)
            Canvas.FillWhenShown(this);
    }

    protected override float ContentLength => _count == 0 ? 0 : Pad.Height + (_count + Columns - 1) / Columns * CellStep.Y - Gap.Y;

    protected override Vector2 Arrange(Vector2 size)
    {
        (_content.Width, _content.Height, _content.Position) = (new(Units: -Pad.Width, Share: 1), new(Units: -Pad.Height, Share: 1), new((Pad.Left - Pad.Right) / 2, (Pad.Bottom - Pad.Top) / 2, 0));
        return base.Arrange(size);
    }

    protected override void PlaceContent() => Canvas.FillWhenShown(this);

    protected override void OnLanguageChanged()
    {
        _needsRefill = true;
        Canvas.FillWhenShown(this);
    }

    Vector2 CellStep => _cellSize + Gap;

    void Write(int index, Widget cell) => Scene.Guard(cell, () =>
    {
        FillCell?.Invoke(index, cell);
        cell.Get<IListCell>()?.ScrollCellIndex(index);
    });

    /// <summary>Creates the cells that are missing to fill the view.</summary>
    void MakeCells()
    {
        int before = _cells.Count;
        if (before == 0)
            AddCell();
        else if (_filledViewSize != ViewSize)
            Measure(_cells[0].Widget);
        int needed = Math.Min(_count, ((int)(ViewSize.Y / CellStep.Y) + 2) * Columns);
        while (_cells.Count < needed)
            AddCell();
        if (_cells.Count == before && _filledViewSize == ViewSize)
            return;
        _filledViewSize = ViewSize;
        _needsRefill = true;
        for (int i = 0; i < _cells.Count; i++)
            _cells[i] = (_cells[i].Widget, -1);
    }

    void AddCell()
    {
        var cell = MakeCell!(_content);
        Measure(cell);
        _cells.Add((cell, -1));
    }

    void Measure(Widget cell)
    {
        cell.UpdateLayout(_content.LayoutSize);
        _cellSize = cell.LayoutSize;
    }

    /// <summary>Returns the middle of an entry's cell, counted from the middle of the content.</summary>
    Vector2 PlaceOf(int index)
    {
        var room = _content.LayoutSize;
        double row = index / Columns * (double)CellStep.Y - LayoutPosition; // a double, because a float is too coarse far down a long list
        return new(index % Columns * CellStep.X + (_cellSize.X - room.X) / 2, (room.Y - _cellSize.Y) / 2 - (float)row);
    }

    /// <summary>The parent of the cells. It leaves their places to the list.</summary>
    sealed class ListContent(ListView list) : Widget("Content", list)
    {
        protected override Vector2 Arrange(Vector2 size)
        {
            foreach (var child in Children)
                if (child is Widget { Active: true } cell)
                    cell.UpdateLayout(size);
            return size;
        }
    }
}
