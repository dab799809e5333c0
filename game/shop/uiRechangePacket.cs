/*
 * Refresh copies the hero's current VIP gifts into an array, and the list cells read their pack
 * from it by index. A click on a cell only stores that index. The claim button later uses it to
 * pick the pack, hands it to the hero, and shows the contents if he took it.
 */
namespace Gloamhold;

/// <summary>The next VIP gift: the player chooses one of three packs.</summary>
[Window(eUIGameWndType.eDialogVipGift, Layer = 1)]
public sealed class uiRechangePacket : uiGameWnd
{
    readonly Widget _TextTipsNeedCost = null!;
    readonly ProgressBar _way = null!;
    readonly ListView _packs = null!;
    readonly Button _BtnGetVipGift = null!;

    CReChangePacket[] _listRechangePacket = [];
    /// <summary>
    /// Starts at 0, so the first pack counts as chosen until a cell is clicked.
    /// </summary>
    int m_nSelect;

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("ready", () =>
        {
            Hero._uCostGetVipPoint.data = 1000;
            Windows.Show(this);
        }),
    ];

    public override void Refresh()
    {
        // With 1500 of 1000 points the bar's fill stops at 1, while its text still reads
        // 1500/1000.
        var (has, of) = Hero.GetVipGiftProgress();
        _listRechangePacket = [.. Hero.GetVipGifts()];
        _packs.Count = _listRechangePacket.Length;
        _TextTipsNeedCost.Text = Game.Texts.Format("991008", of);
        (_way.Fill, _way.Text) = (Math.Min(1, (float)has / of), $"{has}/{of}");
        _BtnGetVipGift.EnableIf(Hero.HasVipGift);
    }

    protected override void OnLaidOut() => _packs.FillCell = (index, cell) =>
    {
        var pack = _listRechangePacket[index];
        (cell["icon"].Icon, cell["title"].Text) = (pack._strICON, Records.Text(pack._uTitle));
        cell["select"].Active = index == m_nSelect;
        PrizeLines.Show(cell["gifts"], pack._ListItem);
        cell.Clicked = () => m_nSelect = index;
    };

    void OnClickGetGift()
    {
        var pack = _listRechangePacket[m_nSelect];
        if (Hero.TakeVipGift(pack))
            Windows.Of<uiGetTips>().ShowRewards(pack._ListItem);
    }
}
