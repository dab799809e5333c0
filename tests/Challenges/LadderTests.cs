namespace Gloamhold.Tests;

[Collection("game")]
public class LadderTests : WorldTests
{
    readonly Player _hero;

    public LadderTests() : base(DateTimeOffset.UtcNow)
    {
        _game.BeginAtOnce();
        _hero = SampleHero.Enter(_game);
    }

    [Fact]
    public void A_rung_is_won_once_and_pays_what_it_promises()
    {
        long gold = _hero.GetMoney();
        bool beaten = false;
        _hero.Killed += _ => beaten = true;
        Assert.True(_game.ClimbLadder());
        while (!beaten)
            _game.Frame(Frame);
        Assert.Equal(1u, _hero._trainPveLv.data); // during the victory dance, because the player may close the game then
        while (_game.GetGamePvp().Duel is not null)
            _game.Frame(Frame);
        Assert.Equal(1u, _hero._trainPveLv.data);
        Assert.Equal(gold + _game.Data._dicTrainData[1]._reward.Single(static prize => prize._uItemID == Resource.Gold)._nItemNum, _hero.GetMoney());
        Assert.Equal(2u, _hero.NextRung!.id);
        Assert.True(_game.Windows.IsOpen<uiGetTips>()); // also if the prize is only money

        _hero._trainPveLv.data = (uint)_game.Data._dicTrainData.Count;
        Assert.False(_game.ClimbLadder());
    }

    /// <summary>The gear gets random properties. The player must see the same ones that the hero gets.</summary>
    [Fact]
    public void Gear_won_on_a_rung_is_shown_exactly_as_it_lies_in_the_heros_bag()
    {
        _hero.NextRung!._reward.Add(new(101001, 1));
        Assert.Contains(_hero.ClimbRung(), gear => _hero.GetItemPackage().SlotOf(gear) >= 0);
    }

    /// <summary>Rivals have climbed the ladder too, and the hero appears in its ranking as soon as the game has reported his rung.</summary>
    [Fact]
    public void The_server_ranks_heroes_by_their_highest_rung()
    {
        List<PlayerInfo>? best = null, highest = null;
        uint place = 0;
        _hero._trainPveLv.data = 50;
        _game.Network!.TellRungBeaten(50);
        _game.Network.TellRungBeaten(3); // a late report of a lower rung
        PlayUntil(() =>
        {
            if (place == 0)
                _game.Network.RequestLadder(0, (own, all, page) => (place, highest) = (own, page), static () => { });
            return place > 0;
        });
        Assert.Equal(highest!.OrderByDescending(static one => one._keyvalue).Select(static one => one._keyvalue), highest!.Select(static one => one._keyvalue));
        Assert.True(highest!.DistinctBy(static one => one._serverid).Count() > 2);
        _game.Network.RequestRung(50, (last, strongest) => best = [last!, .. strongest]);
        PlayUntil(() => best is not null);
        Assert.Equal(_hero.GetName(), best![0]._name);
        Assert.Equal(3, best.Skip(1).Count(static one => PvpPlayer.Read(one._playerdata) is not null));
    }
}
