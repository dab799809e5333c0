/*
 * Shows one page of a meeting and passes the index of the clicked answer to the map. SetInfo
 * stores the page, Refresh fills the window from it, and ShowAnswer works out the price on each
 * button. The window itself takes no payment and applies no effect.
 */
namespace Gloamhold;

/// <summary>The dialog of a meeting: the speaker, the text, and the answers with their prices.</summary>
[Window(eUIGameWndType.eDialogLayerEvent)]
public sealed class uiLayerEvent : uiGameWnd
{
    const float Width = 676, TextHeight = 292, AnswerHeight = 84;

    readonly Widget _box = null!, _name = null!, _imgPic = null!, _context = null!, _close = null!;
    readonly Button[] _btnSelect = null!;

    LayerEventItem? _item;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => ShowPage(116, page: 0)),
        ("costs", static () => ShowPage(125, page: 0)),
        ("end", static () => ShowPage(45, page: 2)),
    ];

    /// <summary>False if there is only one answer: the player can't escape the result of his choice.</summary>
    public override bool CanOnPressBack() => _item?.select.Count != 1;

    /// <summary>Shows a page of any meeting.</summary>
    public void SetInfo(LayerEventItem item)
    {
        _item = item;
        Windows.Show(this);
    }

    public override void Refresh()
    {
        if (_item is not { } page)
            return;
        _name.Text = Data.GetGameText(page.nameID, "");
        _imgPic.Icon = page.pic;
        _context.Text = Data.GetGameText(page.contextID, "");
        _close.Active = CanOnPressBack();
        // The box grows with the number of answers: two give 292 + 2 * 84 = 460.
        _box.Size = new(Width, TextHeight + page.select.Count * AnswerHeight);
        foreach (var (index, answer) in _btnSelect.Index())
        {
            answer.Active = index < page.select.Count;
            if (answer.Active)
                ShowAnswer(answer, index, page.select[index]);
        }
    }

    protected override void OnLaidOut()
    {
        foreach (var (index, answer) in _btnSelect.Index())
            answer.Clicked = () => Choose(index);
    }

    void ShowAnswer(Button answer, int index, LayerEventSelect choice)
    {
        // An answer that was chosen before shows no item costs, and with an empty list it counts
        // as payable here.
        var costs = Game.GetGameMap()?.HasChosenBefore(index) == true ? [] : choice.Costs.ToArray();
        bool payable = Hero.CanPay(costs);
        // Only one price fits on the button: the first item cost, else the share of health or
        // mana, else the icon of a status.
        answer["txt"].Text = Data.GetGameText(choice.selectTextID, "");
        (string? icon, string price) = costs is [var (id, count), ..] ? (Data.GetItemData(id)?._icon, GameApplication.GetKMBTxt(count))
            : choice.HealthOrManaCost is var (mana, share) ? (mana ? "a-mp" : "a-hp", $"{share:0}%")
            : _item?.select.Count > 1 ? (Data.GetStatusData(choice.Status)?._icon, "") : (null, ""); // if there is only one answer, the status is a result, not a price
        answer["price"].Active = icon is not null;
        answer["price/icon"].Icon = icon;
        answer["price/txt"].Text = price;
        // An effect of -0.5 on health is a price of 50, which turns red at 50% health or less.
        // Only missing items make the button grey; a deadly health price does not.
        answer["price/txt"].RedIf(!payable || choice.HealthOrManaCost is (false, var health) && Hero.GetHpRate() * 100 <= health); // the price would kill the hero
        answer.Grey = !payable;
    }

    static void ShowPage(uint id, uint page) => Windows.Of<uiLayerEvent>().SetInfo(LayerEventList.GetEventGroup(id)!.dicGroup[page]);

    void Choose(int index)
    {
        // Pages are compared by reference. A sample page is read anew from the table, so it
        // doesn't match the map's page, and a click just closes the window.
        if (Game.GetGameMap() is { } map && map.LayerEventPage == _item)
            map.OnLayerEventSelect(index);
        else
            Close();
    }
}
