/*
 * Refresh filters what Hero.Reach yields into _shown and sizes the grid to match. The FillCell
 * callback from OnLaidOut then reads _shown by index for each cell. The kind toggles choose the
 * filter, and a change of one goes to Windows.Changed.
 */
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>What the hero carries: in the dungeon his bag, at home his storage too.</summary>
[Window(eUIGameWndType.eDialogBackPackageType)]
public sealed class uiBackPackage : HeroPage
{
    readonly ListView _grid = null!;
    readonly Toggle[] _kinds = null!;
    readonly Widget _room = null!, _none = null!;
    readonly Button _byColour = null!;

    readonly List<Item> _shown = [];

    public override void Refresh()
    {
        int kind = Array.FindIndex(_kinds, static kind => kind.On);
        _shown.Clear();
        // With no toggle on, FindIndex gives -1, which counts like toggle 0: everything. Toggle 1
        // keeps equipment, a higher one the rest.
        _shown.AddRange(Hero.Reach.Where(item => kind < 1 || item._itemData!.isEquipment() == (kind == 1)));
        _byColour.Enabled = Hero.Reach.Any(static item => item._itemData!.isEquipment());
        int room = (int)(Hero.GetPackageSize() + (Game.IsInGame ? 0 : Hero.GetStorePackageSize()));
        // With 12 items and room for 30, the unfiltered grid has 30 cells, 18 of them empty; a
        // filter leaves only the matches.
        _grid.Count = kind < 1 ? Math.Max(_shown.Count, room) : _shown.Count; // one sees what is left of it
        _none.Active = _grid.Count == 0;
        _room.Text = $"{Hero.Reach.Count()}/{room}" + (Hero.GetNextPlaces(bag: true) is null ? "" : " <icon=plus>");
    }

    protected override void OnLaidOut()
    {
        _grid.FillCell = (index, cell) =>
        {
            var slot = (Slot)cell;
            slot.Show(_shown.ElementAtOrDefault(index));
            slot.Enabled = slot.Clicked is not null;
        };
        _kinds[0].On = true;
        var chip = (Widget)_room.Parent!;
        (chip.Solid, chip.Clicked) = (true, static () => Hero.AskToExtend(bag: true));
        foreach (var kind in _kinds)
            kind.Changed = static _ => Windows.Changed();
    }
}
