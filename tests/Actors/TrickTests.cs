/*
 * Loads one trick with a health window and lets a monster take a single AI step, after which
 * status 1 on the monster tells whether it used the trick.
 */
using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class TrickTests : IDisposable
{
    readonly Arena _arena = new();

    public void Dispose() => _arena.Dispose();

    /// <summary>The monster has 10000 health.</summary>
    [Theory]
    [InlineData(".3_.1", "1000 3000", "999 3001")]
    [InlineData(".9_.7", "7000 9000", "6999 9001")]
    [InlineData("", "1 10000", "")]
    public void A_monster_uses_a_trick_between_two_shares_of_health(string window, string inside, string outside)
    {
        _arena.DefineStatuses(Arena.StatusRow(1, eStatusType.eStatusTypeAttrAddon));
        _arena.Put("@ai_ctrl", Row("ai_ctrl", ("id", "1"), ("selfstatus", "1"), ("health", window), ("times", "1")));
        Assert.True(AICtrlData.Load(_arena.Data._dicAICtrlData));
        // Trim drops the space that an empty outside list leaves, which would otherwise become an
        // entry that long.Parse rejects.
        foreach (string health in $"{inside} {outside}".Trim().Split(' '))
        {
            // Each health needs a fresh monster, as status 1 from the round before would spoil the
            // check.
            var foe = new Monster(_arena.Foe._data, null, [1]);
            foe.ResetHp(long.Parse(health));
            foe.Tricks[0].UpdateAI(.02f);
            Assert.Equal((health, inside.Split(' ').Contains(health)), (health, foe.GetRoleStatus().HasStatus(1)));
        }
    }
}
