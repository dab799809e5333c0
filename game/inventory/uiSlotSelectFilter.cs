using System.Numerics;

namespace Gloamhold;

/// <summary>A list that rises from the bottom, from which the player chooses an item.</summary>
[Window(eUIGameWndType.eDialogSlotSelectFilterType)]
public sealed class uiSlotSelectFilter : uiGameWnd
{
    const float Rise = .16f, Depth = 420, Frame = 92, Line = 120, Least = 300, Most = 880;
    const int Many = 8; // items; a longer list can be filtered by gear slot
    const float Above = -56, Filter = 64;

    readonly Widget _panel = null!, _title = null!, _none = null!, _filter = null!;
    readonly Button[] _places = null!;
    readonly ListView _things = null!;

    Pick _pick = new("", "", static () => [], static _ => { });
    Item[] _shown = [];
    int _place = -1; // -1 for all
    Vector3 _rest;

    public override int Floor => 2;

    public override bool Pops => false;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => Windows.Of<uiSlotSelectFilter>().Pick(new("1099", "@nothingFits", static () => Hero.GetEquipPackage().Items.Where(static item => !item.IsEmpty), static _ => { })
        {
            Gain = static item => 700 - 300 * (int)item._itemData!._subType,
        })),
        ("none", static () => Windows.Of<uiSlotSelectFilter>().PickGear((int)UIEquipmentType.eEquipWeapon)),
    ];

    public void Pick(Pick pick)
    {
        (_pick, _place) = (pick, -1);
        _things.Scrolled = 0;
        _panel.Height = Math.Clamp(Frame + Line * pick.Things().Count(), Least, Most);
        Windows.Show(this);
    }

    /// <summary>Offers all gear that the hero could wear in a slot, the best first. Gear that needs a higher level comes last.</summary>
    public void PickGear(int place)
    {
        Pick(new((1422 + place).ToString(), "@nothingToWear", Fitting, static item => Hero.Wear(item)) { Gain = Hero.GainFrom, Allows = CanWear });

        IEnumerable<Item> Fitting() => Hero.Reach.Where(item => item._itemData!.isEquipment() && item._itemData._subType == place)
            .OrderByDescending(CanWear).ThenByDescending(Hero.GainFrom);
    }

    /// <summary>True if the item is in the list.</summary>
    public bool Offers(Item? thing) => _shown.Contains(thing);

    public bool Allows(Item thing) => _pick.Allows?.Invoke(thing) != false;

    public void Choose(Item thing)
    {
        Close();
        _pick.Chosen(thing);
    }

    public override void Show()
    {
        base.Show();
        _panel.Position = _rest with { Y = _rest.Y - Depth };
        _panel.MoveTo(_rest, Rise).Ease(Ease.OutSine).Real();
    }

    public override void Refresh()
    {
        _title.Say(_pick.Title);
        _none.Say(_pick.Empty);
        Item[] things = [.. _pick.Things()];
        _none.Active = things.Length == 0;
        bool[] has = [.. _places.Select((_, place) => things.Any(item => item._itemData!.isEquipment() && item._itemData._subType == place))];
        _filter.Active = things.Length > Many && has.Count(static here => here) > 1;
        if (!_filter.Active || _place >= 0 && !has[_place])
            _place = -1;
        foreach (var (place, button) in _places.Index())
            (button.Enabled, button.Skin) = (has[place], place == _place ? "sq-gold" : "sq-slate");
        float filter = _filter.Active ? Filter : 0;
        (_things.Height, _things.Position) = (new(-Frame - filter, 1), _things.Position with { Y = Above - filter });
        _shown = [.. things.Where(item => _place < 0 || item._itemData!._subType == _place)];
        _things.Count = _shown.Length;
    }

    protected override void OnLaidOut()
    {
        _rest = _panel.Position;
        _things.FillCell = (index, cell) => Fill(cell, _shown[index]);
        foreach (var (place, button) in _places.Index())
        {
            button["icon"].Icon = ItemSlots.Outline((uint)place);
            button.Clicked = () => (_place, _things.Scrolled) = (_place == place ? -1 : place, 0);
        }
    }

    static bool CanWear(Item gear) => gear._itemData!._uUseLimitLevel <= Hero.GetLevel();

    void Fill(Widget cell, Item item)
    {
        bool worn = Hero.GetEquipPackage().PlaceOf(item) >= 0;
        var slot = (Slot)cell["slot"];
        slot.Show(item, Hero, worn);
        slot.Mark("better", false);
        cell["name"].ShowName(item);
        cell["about"].Text = _pick.About?.Invoke(item) ?? $"<icon=swords> {GameApplication.GetWholeTxt(IPlayer.CalaculateFightValue(item._itemAttr, true))}";
        cell.ShowGain(_pick.Gain?.Invoke(item) ?? 0);
        ((Button)cell["take"]).Enabled = Allows(item);
        ((Button)cell["take"]).Clicked = () => Choose(item);
    }
}
