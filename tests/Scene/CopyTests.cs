/*
 * Checks that a copied node is complete and shares nothing with its template. A Row holds an icon
 * with a Slot, whose fields refer to the row, to the slot itself and to a node outside the row.
 * After Copy, references into the row must lead into the new row, while those to the outside stay
 * as they were. Slot.Check tests this from the view of one row and then spoils its own data.
 */
namespace Gloamhold.Tests;

public class CopyTests
{
    readonly Scene _scene = new();

    [Fact]
    public void A_copy_stands_on_its_own_feet()
    {
        var outside = new Node("outside", _scene.Root);
        var row = new Row("template", _scene.Root) { Active = false, Position = new(1, 2, 3), Price = 40, Layer = 5 };
        var icon = new Node("icon", row);
        var slot = icon.Add<Slot>();
        // The template is inactive, so it is filled before OnCreated has run, and its count of
        // creations stays 0.
        slot.Fill(row, outside);
        slot.Clicked += () => Assert.Fail("A listener was copied.");

        var copy = row.Copy(name: "row 1");
        var twin = copy["icon"].Get<Slot>()!;
        Assert.Equal(("row 1", 40, 5, row.Position, _scene.Root), (copy.Name, copy.Price, copy.Layer, copy.Position, copy.Parent));
        Assert.False(copy.Shown);
        Assert.Equal(0, twin.Creations);

        copy.Active = true;
        Assert.Equal((1, 0), (twin.Creations, slot.Creations));
        twin.Click();
        // The copy is checked and spoilt first. If the two rows shared a list, a map or an array,
        // the check of the template would fail.
        twin.Check(copy, outside);
        slot.Check(row, outside);

        copy.DestroyNow();
        Assert.True(icon);
        Assert.Equal(0, new Row("shown", _scene.Root).Copy(outside).Index);
    }

    sealed class Row(string name, Node parent) : Node(name, parent)
    {
        public int Price { get; set; }
    }

    sealed class Slot : Component
    {
        readonly List<Node> _list = [];
        readonly Dictionary<string, (Node Node, int Count)> _map = [];
        readonly HashSet<Component> _set = [];
        Node?[,] _grid = new Node?[1, 2];
        int[] _numbers = [1, 2];
        /// <summary>
        /// Holds the same list as _list, under another type. A copy has to keep the two as one
        /// object and not make two lists of them.
        /// </summary>
        object? _any;
        Slot? _self;

        public event Action? Clicked;

        public int Creations { get; private set; }

        public void Fill(Node row, Node outside)
        {
            _list.AddRange([row, outside]);
            _map["row"] = (row, 7);
            _set.Add(this);
            _grid[0, 1] = row;
            (_any, _self) = (_list, this);
        }

        public void Click() => Clicked?.Invoke();

        /// <summary>Everything is as it was filled, seen from this row; then it is spoilt, which the other row must not notice.</summary>
        public void Check(Node row, Node outside)
        {
            Assert.Equal([row, outside], _list);
            Assert.Equal((row, 7), _map["row"]);
            Assert.Same(this, Assert.Single(_set));
            Assert.Equal([null, row], _grid.Cast<Node?>());
            Assert.Equal([1, 2], _numbers);
            Assert.Same(_list, _any);
            Assert.Same(this, _self);
            _list.Clear();
            _map.Clear();
            _set.Clear();
            _numbers[0] = 0;
            _grid[0, 1] = null;
        }

        protected internal override void OnCreated() => Creations++;
    }
}
