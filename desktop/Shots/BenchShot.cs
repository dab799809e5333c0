/*
 * Fills a bench for improving gear from fixed tables. OnLaidOut sets the step numbers, spreads ten
 * slots over two columns, and adds a line for each gain and each price; BagShot.Show fills the
 * gain lines. No gain or cost is computed, so values that belong together must be kept in step by
 * hand.
 */
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>A bench: one thing in the light, what it becomes, what that costs, and one big button.</summary>
sealed class BenchShot : ILaidOut
{
    static readonly (string Icon, int Level, int Steps)[] _places =
        [("head4", 3, 9), ("body4", 3, 10), ("shoulder3", 2, 8), ("legs3", 2, 8), ("feet3", 2, 8), ("hand3", 3, 10), ("neck3", 3, 9), ("ring3", 2, 8), ("shield3", 3, 11), ("weapon4", 4, 12)];

    static readonly (string Icon, string Need, string Have)[] _prices = [("iron", "1,240", "41.2K"), ("copper", "860", "18.6K"), ("silver", "9,400", "9,020"), ("coin", "24K", "1.36M")];

    readonly Widget _left = null!, _right = null!, _make = null!, _now = null!, _then = null!, _gains = null!, _costs = null!;

    public void OnLaidOut()
    {
        (_now.Text, _then.Text, _make["missing/txt"].Text) = ("12", "13", "19");
        for (int i = 0; i < _places.Length; i++)
        {
            var slot = (Slot)(i < 5 ? _left : _right).Add("slot", "z=108");
            (slot.Level, slot.Picture, slot.Count) = (_places[i].Level, _places[i].Icon, "+" + _places[i].Steps);
            // The last place, weapon4 at +12, is the selected one, which matches the 12 and 13 set
            // above.
            slot.Mark("select", i == 9);
            slot.Mark("better", i is 2 or 7);
        }
        foreach (var (name, value, more) in new[] { ("920060", "1,284", 58), ("920061", "212", 9) })
            BagShot.Show(_gains.Add("attr", "text=" + name, "w=372", "tw=150"), value, more);
        foreach (var (icon, need, have) in _prices)
        {
            var cost = _costs.Add("cost", "icon=" + icon);
            cost["need"].Text = need;
            cost["have"].Text = have;
            // Silver is the one price not covered, with 9,020 of 9,400; the icon's name decides
            // the colour, not the amounts.
            if (icon == "silver")
                cost["need"].TextColour = Colour.Of(0xFF7A6A);
        }
    }
}
