/*
 * Lists the gear that can take sockets and has the map open them in the chosen piece. A click on a
 * slot sets _chosen, which Refresh turns into the name and the state of the button. Leaving takes
 * a confirmation, after which the map forgets the promised sockets.
 */
namespace Gloamhold;

/// <summary>Lets the player choose the piece of gear in which sockets are opened. The price is already paid.</summary>
[Window(eUIGameWndType.eDialogLayerEmbed)]
public sealed class uiLayerEventEmbed : uiGameWnd
{
    readonly Widget _uiItemName = null!;
    readonly ListView _gear = null!;
    readonly Button _btnEmbed = null!;

    Item[] _fitting = [];
    Item? _chosen;

    /// <summary>Asks before the window closes, as the close button does.</summary>
    public override bool CanOnPressBack()
    {
        // The answer comes later through the callback, so the back button must not close the
        // window itself.
        OnClickLeave();
        return false;
    }

    public override void Show()
    {
        _chosen = null;
        base.Show();
    }

    public override void Refresh()
    {
        _fitting = [.. Hero.GearForSockets];
        // The list is rebuilt on each refresh, so a chosen piece that is no longer in it is
        // dropped.
        if (!_fitting.Contains(_chosen))
            _chosen = null;
        _gear.Count = _fitting.Length;
        _uiItemName.Text = _chosen?._itemData?.getName() ?? Game.Texts["1099"];
        _uiItemName.TextColour = _chosen is null ? null : Item.GetItemColorLevColor(_chosen.GetItemColorLev());
        _btnEmbed.Enabled = _chosen is not null;
    }

    protected override void OnLaidOut() => _gear.FillCell = (index, cell) =>
    {
        var (slot, item) = ((Slot)cell, _fitting[index]);
        slot.Show(item, Hero, Hero.GetEquipPackage().Items.Contains(item));
        slot.Mark("select", item == _chosen);
        slot.Clicked = () => _chosen = item;
    };

    void OnClickOpenGemSlot()
    {
        if (_chosen is not { } gear || Game.GetGameMap()?.OpenSockets(gear) != true)
            return;
        Close();
        Windows.Of<uiGetTips>().ShowItems([gear]);
    }

    void OnClickLeave() => Windows.Of<uiTip>().Ask(new("@freeSocket", "@leaveSocket", TipAnswer.YesOrNo, "@yes", "@no"), () =>
    {
        Game.GetGameMap()?.ForgetSockets();
        Close();
    });
}
