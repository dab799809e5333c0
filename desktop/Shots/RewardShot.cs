/*
 * Fills the laid-out reward window with five fixed sample rewards: OnLaidOut adds one slot per
 * tuple and leaves level, picture and count to BagShot.Show.
 */
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>What a cleared layer gave, before turning rays.</summary>
sealed class RewardShot : ILaidOut
{
    static readonly (int Level, int Frame, string Icon, string Count, string Mark)[] _rewards =
        [(6, 6, "weapon4", "", "new"), (4, 0, "ruby", "3", ""), (3, 0, "elixir", "2", ""), (5, 5, "shield3", "", "better"), (2, 0, "obsidian", "860", "")];

    readonly Widget _items = null!, _rays = null!;

    public void OnLaidOut()
    {
        _rays.TurnBy(new(0, 0, -360), 30).Real();
        foreach (var (level, frame, icon, count, mark) in _rewards)
        {
            var slot = (Slot)_items.Add("slot", "z=112");
            BagShot.Show(slot, level, frame, icon, count, "");
            if (mark.Length > 0)
                slot.Mark(mark);
            // Just the weapon gets this second call; the shield marked "better" keeps its
            // "equitlev" part as BagShot.Show left it.
            if (mark == "new")
                slot.Mark("equitlev", false);
        }
    }
}
