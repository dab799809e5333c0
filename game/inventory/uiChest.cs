namespace Gloamhold;

/// <summary>Chests from which the player chooses prizes. He sets how often he wants each.</summary>
[Window(eUIGameWndType.eDialogChest)]
public sealed class uiChest : uiGameWnd
{
    const uint Key = 404001;

    readonly Widget _icon = null!, _name = null!, _count = null!;
    readonly ListView _prizes = null!;
    readonly Button _open = null!;

    ItemData? _chest;
    ChestPrize[] _offered = [];
    int[] _chosen = [];

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", static () =>
    {
        Hero.GetReward(Key, 12, "sample", shows: false);
        Windows.Of<uiChest>().SetChest(Key);
    })];

    long Held => Hero.GetItemAmount(_chest!._id);

    IEnumerable<CItemInfo> Gifts => _offered.Zip(_chosen).Where(static prize => prize.Second > 0).Select(static prize => prize.First.Taken(prize.Second));

    /// <summary>Opens the window for a kind of chest. No prize is chosen yet.</summary>
    public void SetChest(uint id)
    {
        if (Data.GetItemData(id) is not { } chest)
            return;
        (_chest, _offered) = (chest, ChestPrize.Of(chest));
        _chosen = new int[_offered.Length];
        Windows.Show(this);
    }

    public override void Refresh()
    {
        if (_chest is null)
            return;
        _icon.Icon = _chest._icon;
        _name.Text = _chest.getName();
        _count.Text = $"{_chosen.Sum()}/{Held}";
        _prizes.Count = _offered.Length;
        _open.Enabled = _chosen.Sum() is > 0 and var chosen && chosen <= Held;
    }

    protected override void OnLaidOut() => _prizes.FillCell = (index, cell) =>
    {
        var prize = _offered[index];
        bool open = Hero.GetMaxMapLev() >= prize.Layer;
        ((Slot)cell["slot"]).Show(prize.Reward, prize.Count);
        cell["name"].Text = Data.GetItemData(prize.Reward)?.getPreTitleAndName() ?? "";
        cell["tips"].Text = open ? $"×{GameApplication.GetKMBTxt(prize.Count)}" : Game.Texts.Format("1281", prize.Layer);
        cell["line"].Active = open;
        cell["line/val"].Text = _chosen[index].ToString();
        ((Button)cell["line/dec"]).Clicked = () => Change(index, -1);
        ((Button)cell["line/add"]).Clicked = () => Change(index, 1);
        ((Button)cell["line/dec"]).Enabled = _chosen[index] > 0;
        ((Button)cell["line/add"]).Enabled = _chosen.Sum() < Held;
    };

    void Change(int prize, int by)
    {
        if (_chosen[prize] + by < 0 || _chosen.Sum() + by > Held)
            return;
        _chosen[prize] += by;
        Game.Sound.Interface.Play("uiChangeResCount");
        Windows.Changed();
    }

    void OnClickComfirm()
    {
        if (Game.IsInGame)
            Windows.HintText("40090028", bad: true);
        else if (_chosen.Sum() == 0)
            Windows.HintText("40090024", bad: true);
        else if (!Hero.Refuses(Gifts))
            Windows.Of<uiTip>().Ask(new("@openChests", "@openChestsFor", TipAnswer.YesOrNo, "@openThem", "@no"), Open, words: [_chosen.Sum(), _chest!.getName(), Summary()]);
    }

    string Summary() => string.Join("  ", Gifts.Select(static gift => $"<icon={Data.GetItemData(gift._uItemID)!._icon}> ×{GameApplication.GetKMBTxt(gift._nItemNum)}"));

    void Open()
    {
        if (!Hero.OpenChests(_chest!, _chosen, out var got))
        {
            Windows.HintText("1064", bad: true);
            return;
        }
        Array.Clear(_chosen);
        if (Held == 0)
            Close();
        Windows.Changed();
        Windows.Of<uiGetTips>().ShowItems(got);
    }
}
