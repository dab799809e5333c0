/*
 * Closes the game in the middle of something and loads it again with Restart, to check what a
 * saved layer keeps and what it drops. A promised socket and the cart's remaining goods have to
 * survive, while a status gained during a fight must not. Restart returns the player of the loaded
 * game, so heroes and gear taken before it must be fetched anew.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Tests;

/// <summary>The game is closed during an event, a purchase or a fight on a layer.</summary>
[Collection("game")]
public sealed class InterruptedMeetingTests : GameTests
{
    const uint MouseEvent = 114, WordOfHonour = 404002, Helmet = 101001, Poisoned = 31008;

    [Fact]
    public void A_promised_socket_is_kept_over_a_restart_and_opened_only_once()
    {
        var hero = _game.BeginAtOnce();
        foreach (uint thing in new[] { WordOfHonour, Helmet })
            hero.GetReward(thing, 1, "test");
        foreach (var piece in hero.ReachableGear)
            piece._nEquitLock = 1; // a lock keeps gear from being sold, but not from getting sockets
        _game.EnterGame(12);
        Assert.False(_game.Run!.Map.OpenSockets(hero.GearForSockets.First())); // no socket was promised yet
        _game.Run.Map.TestLayerEvent(MouseEvent);
        _game.Run.Map.OnLayerEventSelect(1);
        Assert.Equal((0L, true), (hero.GetItemAmount(WordOfHonour), _game.Windows.IsOpen<uiLayerEventEmbed>()));
        // Edits the saved text itself: the promise must be read back even when the number of the
        // plan differs.
        var redrawn = JsonNode.Parse(_game.Run.Pack())!;
        redrawn["plan"] = 1; // as if a new build had changed the floor plan
        Assert.Equal(1, GameMap.Unpack(redrawn.ToJsonString()).Map.SocketsToOpen);

        hero = Restart();
        Assert.True(_game.Windows.IsOpen<uiLayerEventEmbed>());
        var gear = hero.GearForSockets.First();
        uint before = gear._uGemSlotCnt;
        Assert.True(_game.Run!.Map.OpenSockets(gear));
        // The promise covers one socket, so a second call must fail and the slot count may rise by
        // one only.
        Assert.False(_game.Run.Map.OpenSockets(gear));
        Assert.Equal((before + 1, false), (gear._uGemSlotCnt, _game.Run.Map.HasLayerEvent()));
    }

    [Fact]
    public void After_a_restart_the_cart_has_the_same_goods_less_what_was_bought()
    {
        var hero = _game.BeginAtOnce();
        hero.GetReward(Resource.Gems, 1000, "test");
        _game.EnterGame(12);
        var ware = hero.GetCart().Wares.First();
        Assert.True(hero.Buy(ware));
        // Taken after the purchase, so the comparison covers the reduced stock as well as the
        // choice of goods.
        var goods = Goods(hero);
        Assert.Equal(goods, Goods(Restart(() => _game.Seed(2)))); // other random numbers don't change the goods
        _game.EnterNextLevel();
        Assert.NotEqual(goods, Goods(_game.GetPlayer()!)); // each layer has its own goods

        static (uint, int)[] Goods(Player hero) => [.. hero.GetCart().Wares.Select(static ware => (ware.Item._idData, (int)ware.Left))];
    }

    [Fact]
    public void The_statuses_of_a_fight_end_when_the_game_is_closed_during_it()
    {
        var hero = _game.BeginAtOnce();
        _game.EnterGame(1);
        // This status is given before the fight and the next one during it; only the first may be
        // there after the restart.
        hero.GetRoleStatus().AddStatus(MapLevelConfig.FirstRune, durationOverride: 0, unsaved: false, skillOwner: null);
        var foe = FindReachableFoe();
        // The body is empty because the loop's header does the work: it sends the hero off once,
        // then steps the scene until he is fighting.
        for (_game.Run!.Go(foe.X, foe.Y); !hero._bFightingStatus; _game.Scene.Step(Frame))
        {
        }
        hero.GetRoleStatus().AddStatus(Poisoned, durationOverride: 0, unsaved: false, skillOwner: null);
        var status = Restart().GetRoleStatus();
        Assert.Equal((true, false), (status.HasStatus(MapLevelConfig.FirstRune), status.HasStatus(Poisoned)));
    }
}
