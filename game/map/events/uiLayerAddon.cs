/*
 * Shows the offered advantages as cards and hands the id of the confirmed one to the callback
 * given to Offer. A click on a card only stores its index in _chosen; Refresh then shows the
 * confirm button of that card, and Commit finishes the choice. The back button is refused, so the
 * offer can't be dismissed that way.
 */
namespace Gloamhold;

/// <summary>Lets the player choose one of three advantages, which the hero keeps while he is on the layer. A click on one shows its confirm button.</summary>
[Window(eUIGameWndType.eDialogLayerAddon)]
public sealed class uiLayerAddon : uiGameWnd
{
    readonly Button[] _arrRight = null!;

    uint[] _offer = [];
    int _chosen = -1;
    Action<uint>? _taken;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => Offer([67001, 67004, 67007], static _ => { }))];

    public override bool CanOnPressBack() => false;

    public void Offer(uint[] rights, Action<uint> taken)
    {
        (_offer, _chosen, _taken) = (rights, -1, taken);
        Windows.Show(this);
    }

    public override void Refresh()
    {
        foreach (var (index, card) in _arrRight.Index())
        {
            card.Active = Data.GetRightData(_offer.ElementAtOrDefault(index)) is not null;
            if (Data.GetRightData(_offer.ElementAtOrDefault(index)) is not { } right)
                continue;
            card["Icon"].Icon = right._icon;
            card["Title"].Text = Data.GetGameText(right._descID, "");
            (card["confirm"].Active, card["select"].Active) = (index == _chosen, index == _chosen);
        }
    }

    protected override void OnLaidOut()
    {
        foreach (var (index, card) in _arrRight.Index())
        {
            card.Clicked = () => _chosen = index;
            ((Button)card["confirm"]).Clicked = () => Commit(index);
        }
    }

    void Commit(int index)
    {
        // The callback is cleared before the call, so a second confirm click hands over nothing.
        // Closing comes first, so that it can't affect a window that the callback opens.
        var taken = _taken;
        _taken = null;
        Close();
        taken?.Invoke(_offer[index]);
        Game.Sound.Interface.Play("uiclick");
    }
}
