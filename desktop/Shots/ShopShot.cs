/*
 * Fills a merchant's window with fixed sample goods once its widgets are laid out. OnLaidOut sets
 * the purse and the countdown, then Show fills each card from the entry of _goods with the same
 * index. The cards are chosen to cover the different states: with and without a gear mark, with an
 * offer, and sold out.
 */
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>A merchant's window: cards with slots, prices in three currencies, an offer and something sold out.</summary>
sealed class ShopShot : ILaidOut
{
    static readonly string[] _names = ["#FFFFFF", "#4DBA55", "#0070C0", "#A273D3", "#E56E0A", "#C80000", "#FFF700"];
    static readonly uint[] _glows = [0x8F98C8, 0x3CC45C, 0x3A93F5, 0xA35CF5, 0xF58A2A, 0xF0404A, 0xF5C21E];

    /// <summary>
    /// An empty Price means sold out, Offer 0 means no offer, and Currency is the name of the price
    /// widget inside the buy button.
    /// </summary>
    static readonly (string Name, int Level, string Icon, int Frame, string Stock, string Currency, string Price, int Offer, string Count)[] _goods =
    [
        ("900011", 4, "weapon3", 4, "1/1", "1", "680", 0, "+12"),
        ("900012", 1, "hp1", 0, "5/20", "2", "2.25K", 0, "5"),
        ("900013", 5, "ruby", 0, "1/3", "17", "1.44K", 80, ""),
        ("900014", 3, "key", 0, "1/2", "1", "60", 0, ""),
        ("900015", 2, "feet2", 2, "0/0", "2", "", 0, ""),
        ("900016", 0, "scroll", 0, "3/N", "2", "900", 0, "3"),
    ];

    readonly Widget _gems = null!, _money = null!, _obsidian = null!, _free = null!;
    readonly Countdown _next = null!;
    readonly Widget[] _lines = null!;

    public void OnLaidOut()
    {
        (_gems.Text, _money.Text, _obsidian.Text) = ("2,480", "1.36M", "12.7K");
        // 3 hours, 41 minutes and 8 seconds, which makes 13268 seconds.
        _next.Remaining = 3 * 3600 + 41 * 60 + 8;
        _free.Text = _free.Canvas.Texts.Format("900008", 2);
        for (int i = 0; i < _lines.Length; i++)
            Show(_lines[i], i);
    }

    static void Show(Widget line, int number)
    {
        // There are six entries, so a window with more than six lines would fail here with an
        // index out of range.
        var goods = _goods[number];
        var slot = line.Get<Slot>("slot");
        (slot.Level, slot.Picture, slot.Frame, slot.Count) = (goods.Level, goods.Icon, goods.Frame, goods.Count);
        if (goods.Frame > 0)
            slot.Mark("equitlev", "9");
        var title = line["title"];
        title.TextId = goods.Name;
        // Level indexes both _names and _glows, so it must stay from 0 to 6. A colour that can't
        // be parsed becomes null.
        title.TextColour = Colour.TryParse(_names[goods.Level], out var colour) ? colour : null;
        line["glow"].Tint = Colour.Of(_glows[goods.Level]);
        line["Count"].Text = goods.Stock;
        if (goods.Offer > 0)
        {
            line["offset"].Active = true;
            line["offset/txt"].Text = line.Canvas.Texts.Format("900009", goods.Offer);
        }
        bool sold = goods.Price.Length == 0;
        line.Get<Button>("Button (Buy)").Enabled = !sold;
        line["Button (Buy)/txtEmpty"].Active = sold;
        line["glow"].Active = !sold;
        line["slot"].Grey = line["Count"].Grey = sold;
        // A sold-out card shows no price; otherwise the one price widget of its currency is
        // switched on.
        if (sold)
            line.Skin = "carddim";
        else
            ShowPrice(line["Button (Buy)/" + goods.Currency], goods.Price);
    }

    static void ShowPrice(Widget price, string sum)
    {
        price.Active = true;
        price["txt"].Text = sum;
    }
}
