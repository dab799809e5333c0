/*
 * Lets the player spread the chests he holds over the prizes in them, one chest for each prize
 * chosen. SetChest loads the prizes and sets the counts to zero, Change adjusts the counts, and
 * OnClickComfirm checks and asks before Open uses up the chests. _chosenCounts runs parallel to
 * _chestPrizes, and its sum must not exceed ChestsHeld. Refresh does nothing until a chest has
 * been set.
 */
namespace Gloamhold;

/// <summary>Chests from which the player chooses prizes. He sets how often he wants each.</summary>
[Window(eUIGameWndType.eDialogChest)]
public sealed class uiChest : uiGameWnd
{
    const uint SampleChest = 404001;

    readonly Widget _icon = null!, _name = null!, _count = null!;
    readonly ListView _prizes = null!;
    readonly Button _open = null!;

    ItemData? _chest;
    ChestPrize[] _chestPrizes = [];
    /// <summary>
    /// How often each prize is wanted, at the same index as in _chestPrizes.
    /// </summary>
    int[] _chosenCounts = [];

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", static () =>
    {
        Hero.GetReward(SampleChest, 12, "sample", shows: false);
        Windows.Of<uiChest>().SetChest(SampleChest);
    })];

    long ChestsHeld => Hero.GetItemAmount(_chest!._id);

    /// <summary>
    /// Worked out afresh on each use from the current counts, so it is empty once they are cleared.
    /// </summary>
    IEnumerable<CItemInfo> Gifts => _chestPrizes.Zip(_chosenCounts).Where(static prize => prize.Second > 0).Select(static prize => prize.First.RewardFor(prize.Second));

    /// <summary>Opens the window for a kind of chest. No prize is chosen yet.</summary>
    public void SetChest(uint id)
    {
        if (Data.GetItemData(id) is not { } chest)
            return;
        (_chest, _chestPrizes) = (chest, ChestPrize.Of(chest));
        // Must have the length of the new prizes, because cells and Change use one index for both
        // arrays.
        _chosenCounts = new int[_chestPrizes.Length];
        Windows.Show(this);
    }

    public override void Refresh()
    {
        if (_chest is null)
            return;
        _icon.Icon = _chest._icon;
        _name.Text = _chest.getName();
        _count.Text = $"{_chosenCounts.Sum()}/{ChestsHeld}";
        _prizes.Count = _chestPrizes.Length;
        // With 12 chests held, 1 to 12 chosen prizes enable the button, while 0 or 13 disable it.
        _open.Enabled = _chosenCounts.Sum() is > 0 and var chosen && chosen <= ChestsHeld;
    }

    protected override void OnLaidOut() => _prizes.FillCell = (index, cell) =>
    {
        var prize = _chestPrizes[index];
        // A prize stays locked until the hero's greatest depth reaches its layer; its cell then
        // shows that layer instead of the count, and hides the buttons.
        bool open = Hero.GetMaxMapLev() >= prize.Layer;
        ((Slot)cell["slot"]).Show(prize.Reward, prize.Count);
        cell["name"].Text = Data.GetItemData(prize.Reward)?.getPreTitleAndName() ?? "";
        cell["tips"].Text = open ? $"×{GameApplication.GetKMBTxt(prize.Count)}" : Game.Texts.Format("1281", prize.Layer);
        cell["line"].Active = open;
        cell["line/val"].Text = _chosenCounts[index].ToString();
        ((Button)cell["line/dec"]).Clicked = () => Change(index, -1);
        ((Button)cell["line/add"]).Clicked = () => Change(index, 1);
        ((Button)cell["line/dec"]).Enabled = _chosenCounts[index] > 0;
        ((Button)cell["line/add"]).Enabled = _chosenCounts.Sum() < ChestsHeld;
    };

    void Change(int prize, int by)
    {
        // Checks both limits again, whatever the buttons allow: with 12 of 12 chosen, one more is
        // refused, and so is one less for a prize at 0.
        if (_chosenCounts[prize] + by < 0 || _chosenCounts.Sum() + by > ChestsHeld)
            return;
        _chosenCounts[prize] += by;
        Game.Sound.Interface.Play("uiChangeResCount");
        Windows.Changed();
    }

    void OnClickComfirm()
    {
        // The first obstacle decides: being in the dungeon, then an empty choice, then a refusal
        // by the hero. Only after these is the player asked.
        if (Game.IsInGame)
            Windows.HintText("40090028", bad: true);
        else if (_chosenCounts.Sum() == 0)
            Windows.HintText("40090024", bad: true);
        else if (!Hero.Refuses(Gifts))
            Windows.Of<uiTip>().Ask(new("@openChests", "@openChestsFor", TipAnswer.YesOrNo, "@openThem", "@no"), Open, words: [_chosenCounts.Sum(), _chest!.getName(), Summary()]);
    }

    string Summary() => string.Join("  ", Gifts.Select(static gift => $"<icon={Data.GetItemData(gift._uItemID)!._icon}> ×{GameApplication.GetKMBTxt(gift._nItemNum)}"));

    void Open()
    {
        // On failure the counts stay as they are, so the player keeps his choice.
        if (!Hero.OpenChests(_chest!, _chosenCounts, out var got))
        {
            Windows.HintText("1064", bad: true);
            return;
        }
        // The chests behind these counts are gone, so keeping them could put the sum above what is
        // still held.
        Array.Clear(_chosenCounts);
        if (ChestsHeld == 0)
            Close();
        Windows.Changed();
        Windows.Of<uiGetTips>().ShowItems(got);
    }
}
