/*
 * Edits the hero's shortcut bar, in which 0 stands for an empty slot. OnLaidOut wires the drags
 * and the list's cells, and Refresh redraws slots and list from the hero's data. Clicks and drops
 * that alter the bar all go through Put, which writes the slot and reports the change.
 */
namespace Gloamhold;

/// <summary>Lets the player choose the items at hand: a click chooses a slot and then an item, or an item is dragged to its slot.</summary>
[Window(eUIGameWndType.eDialogShortcutBarEdit)]
public sealed class uiShortcutBarEdit : uiGameWnd
{
    static readonly string[] _gamepadButtons = ["View", "Menu"]; // for the first slots

    readonly Slot[] _places = null!;
    readonly ListView _things = null!;
    readonly Widget _about = null!, _none = null!;

    uint[] _allItems = [];
    int _chosenPlace;
    /// <summary>
    /// While this is 0, the general help text is shown instead of an item's description.
    /// </summary>
    uint _describedItem;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("full", () =>
        {
            foreach (uint thing in (ReadOnlySpan<uint>)[401001, 401002, 401011, 402011, 402012, 403001, 403003])
                Hero.GetItemPackage().CreateNewItem(thing, 7, out _);
            Windows.Show(this);
            // Set after Windows.Show, because Show resets it to 0; hence the extra Refresh.
            _describedItem = 402011; // has a long description
            Refresh();
        }),
    ];

    static ArrayTemplate_UINT AtHand => Hero._arrShortcutBar;

    public override void Show()
    {
        Hero.AdoptQuickBar();
        (_chosenPlace, _describedItem) = (FirstFree ?? 0, 0);
        Refresh();
        base.Show();
    }

    public override void Refresh()
    {
        // Replaced before Count is set, because FillCell indexes into this array.
        _allItems = [.. Hero.QuickBarItems];
        _things.Count = _allItems.Length;
        _none.Active = _allItems.Length == 0;
        _about.Text = Data.GetItemData(_describedItem) is { } told ? $"{told.getName()}: {told.getDesc()}" : Game.Texts["@atHandAbout"];
        foreach (var (place, slot) in _places.Index())
        {
            uint thing = AtHand[place];
            if (thing == 0)
                slot.Empty();
            else
                slot.Show(thing, Hero.CountReachable(thing));
            slot.Mark("add", thing == 0);
            slot.Mark("select", place == _chosenPlace);
            slot.Clicked = () => Click(place);
            var key = ((Widget)slot.Parent!)["key"];
            // The modulo turns 10 into 0: with five slots, place 0 gives 6 and place 4 gives (5 +
            // 1 + 4) % 10 = 0. On a gamepad, places without a button get an empty name, which
            // hides the label.
            string name = Game.Input.IsFromGamepad ? _gamepadButtons.ElementAtOrDefault(place) ?? "" : $"{(Player.QuickSlots + 1 + place) % 10}"; // keys 6 to 0
            (key.Active, key.Text) = (name.Length > 0, name);
        }
    }

    protected override void OnLaidOut()
    {
        _things.FillCell = (index, cell) => Fill((Slot)cell, _allItems[index]);
        foreach (var (place, slot) in _places.Index())
        {
            slot.DragBegan = _ =>
            {
                // The handler does two jobs: a cancelled carry empties this slot, and its mere
                // presence tells Dropped that the item came from a slot.
                if (AtHand[place] is not 0 and var thing)
                    Carry(thing).Cancelled = () => Put(place, thing: 0);
            };
            slot.Dropped = carried => Put(place, (uint)carried.Thing, swaps: carried.Cancelled is not null); // an item from another slot swaps places; one from the list doesn't
        }
    }

    /// <summary>
    /// The cast to int? makes a full bar give null; a plain int would give 0, which is a valid
    /// place.
    /// </summary>
    static int? FirstFree => Enumerable.Range(0, Player.QuickSlots).Where(static place => AtHand[place] == 0).Cast<int?>().FirstOrDefault();

    static Carried Carry(uint thing) => Game.Canvas.Carry(thing, Data.GetItemData(thing)?._icon ?? "");

    void Fill(Slot cell, uint thing)
    {
        cell.Show(thing, Hero.CountReachable(thing));
        cell.Mark("equip", Enumerable.Range(0, Player.QuickSlots).Any(place => AtHand[place] == thing));
        cell.Clicked = () =>
        {
            // Put comes before FirstFree is read, so the slot just filled isn't chosen again and
            // further clicks fill the bar in turn. On a full bar the choice stays, and the next
            // click replaces that item.
            Put(_chosenPlace, _describedItem = thing);
            Choose(FirstFree ?? _chosenPlace);
        };
        cell.LongPressed = () => Carry(thing);
        cell.DragBegan = _ => Carry(thing); // a drag doesn't have to scroll: the list is never longer than its box
    }

    /// <summary>Chooses a slot. A second click on the same one empties it.</summary>
    void Click(int place)
    {
        if (place == _chosenPlace)
            Put(place, thing: 0);
        // Read after Put, so that emptying a slot also brings back the help text.
        _describedItem = AtHand[place];
        Choose(place);
    }

    void Choose(int place)
    {
        _chosenPlace = place;
        Windows.Changed();
    }

    static void Put(int place, uint thing, bool swaps = false)
    {
        Hero.SetQuickSlot(place, thing, swaps);
        Game.Sound.Interface.Play("slotget");
        Windows.Changed();
    }
}
