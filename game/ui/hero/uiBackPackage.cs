using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>What the hero carries: in the dungeon his bag, at home his storage too.</summary>
[Window(eUIGameWndType.eDialogBackPackageType)]
public sealed class uiBackPackage : HeroPage
{
    readonly ListView _grid = null!;
    readonly Toggle[] _kinds = null!;
    readonly Widget _room = null!;

    readonly List<Item> _shown = [];

    public override void Refresh()
    {
        var places = Hero.GetItemPackage().Items.Take((int)Hero.GetPackageSize()).Concat(Hero.GetItemPackage().Items.Skip(CommonDefine._packageSize));
        _shown.Clear();
        _shown.AddRange(places.Where(item => item._itemData is { } data && Array.FindIndex(_kinds, static kind => kind.On) switch { 1 => data.isEquipment(), 2 => !data.isEquipment(), _ => true }));
        _grid.Count = _shown.Count;
        _room.Text = $"{Hero.GetPackageSize() - Hero.GetItemPackage().Items.Take((int)Hero.GetPackageSize()).Count(static item => item.IsEmpty)}/{Hero.GetPackageSize()}";
    }

    protected override void OnLaidOut()
    {
        _grid.FillCell = (index, cell) => ((Slot)cell).Show(_shown[index]);
        _kinds[0].On = true;
        foreach (var kind in _kinds)
            kind.Changed = static _ => Windows.Changed();
    }
}
