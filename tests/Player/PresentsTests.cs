/*
 * Plays fourteen days with one hero on a simulated clock and checks that a round of taking gifts
 * ends, leaves nothing for a second round and survives saving. Each day moves `_now` on, raises
 * the hero's top layer, takes the gifts, then saves and starts again to compare belongings.
 * StartGame has to come first, because it connects the server and begins play; the other helpers
 * work on the hero it brings up. One day runs with a full bag and one with a disk that refuses to
 * write.
 */
using Gloamhold.Server;

namespace Gloamhold.Tests;

/// <summary>The hero's first two weeks, in which he takes all gifts that he can get.</summary>
[Collection("game")]
public sealed class PresentsTests : GameTests
{
    const int Fortnight = 14, LayersADay = 5, FullBagDay = 5, BrokenDiskDay = 9;
    const uint Rubbish = 111001;

    /// <summary>
    /// The server's Clock reads this field at each call, so adding a day moves the server too,
    /// while the game has to be told through SetServerTime.
    /// </summary>
    uint _now = (uint)new DateTimeOffset(2026, 10, 5, 11, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds(); // a Monday evening, when a meal is due
    GameServer? _server;

    /// <summary>
    /// Looked up at each use, since a reference kept across StartGame could belong to the closed
    /// game.
    /// </summary>
    Player Hero => _game.GetPlayer()!;

    public override void Dispose()
    {
        base.Dispose();
        _server?.Dispose();
        GameSwitch.Init();
    }

    [Fact]
    public void The_hero_gets_each_gift_once_even_with_a_full_bag_or_a_full_disk_and_after_restarts()
    {
        StartGame();
        for (int day = 0; day < Fortnight; day++, _now += Calendar.Day)
        {
            _game.SetServerTime(_now);
            Hero.UpdateTimeEvent();
            // The top layer goes from 10 on the first day to 75 on the last (10 + 13 * 5).
            Hero.SetMaxMapLev((uint)(10 + day * LayersADay));
            if (day == BrokenDiskDay)
            {
                // This save holds the hero as he was before today's gifts. StartGame runs while
                // writing still fails, so it loads that state, and the number of gifts taken in
                // vain must equal the number taken again.
                Save();
                int lost;
                using (new WriteHook(_folder, static _ => throw new IOException("The disk is full.")))
                {
                    lost = TakeAllGifts();
                    StartGame();
                }
                Assert.Equal(lost, TakeAllGifts()); // gifts that were not saved can be taken again
            }
            else if (day == FullBagDay)
            {
                while (Hero.GetItemPackage().GetEmptySlotAmount() > 0)
                    Hero.GetItemPackage().CreateNewItem(Rubbish, 1, out _);
                int fromFullBag = TakeAllGifts(); // gifts that need no free slot
                Hero.GetItemPackage().DelItem(Rubbish, (int)Hero.GetItemAmount(Rubbish));
                Assert.True(fromFullBag > 0 && TakeAllGifts() > 0); // the other gifts have waited
            }
            else
                Assert.True(TakeAllGifts() > 0);
            Assert.Equal(0, TakeAllGifts());

            var had = CountBelongings();
            Save();
            StartGame();
            Assert.Equal((had, 0), (CountBelongings(), TakeAllGifts()));
        }
    }

    /// <summary>
    /// The `||` chain stops at its first success, so a pass takes one gift or one lot of mail and
    /// then starts over, which lets one gift open the way to another. The result is the number of
    /// successful passes; reaching 200 fails the test instead of hanging it.
    /// </summary>
    int TakeAllGifts()
    {
        int taken = 0;
        var data = _game.Data;
        while (Hero.TakeSignInGift() || Hero.TakeSignInStep() || Hero.TakeVipLevel() || Hero.TakeVipGift(Hero.GetVipGifts()[0]) || Hero.TakeServiceGifts() || Hero.TakeRoadGift() || Hero.TakePetReward()
            || Hero.GetLevelLimitBox() is { } offer && Look(offer) || data._arrGiftBoxData.Exists(box => (eGiftBoxType)box._type != eGiftBoxType.eGiftBoxExplorer && Hero.Buy(box) is not null)
            || Enumerable.Range(0, Player.RoadDays).Any(day => Enumerable.Range(0, 6).Any(reward => Hero.TakeRoadReward(day, reward)))
            || data._ListEventData.Exists(fund => fund._eEventType is eEventType.eEventNewPlayer or eEventType.eEventLifeLong && Enumerable.Range(0, fund._ListEventReward.Count).Any(step => Hero.TakeEventReward(fund, step)))
            || data.GetCurEvent(eEventType.eEventRedPack) is { } feast && Enumerable.Range(0, RedPacks.Count).Any(pack => Hero.OpenRedPack(feast, pack))
            || EmptiesMail())
            Assert.True(++taken < 200, "Somebody gives without end.");
        return taken;

        bool Look(GiftBoxData offer)
        {
            // The loop can end only because a marked offer is no longer returned by
            // GetLevelLimitBox.
            Hero.MarkOfferSeen(offer);
            return true;
        }

        bool EmptiesMail()
        {
            Hero.UpdateTimeEvent(); // a new week card pays by mail
            CMailData[] unread = [.. Hero.Mailbox.Where(Hero.IsUnread)];
            Hero.TakeMails(unread);
            // True if at least one letter has changed from unread. Letters that find no room stay
            // unread and end the loop, and so does an empty list, for which TrueForAll is true.
            return !Array.TrueForAll(unread, Hero.IsUnread);
        }
    }

    (long Gems, long Gold, long Eyes, int Places) CountBelongings() => (Hero.GetGem(), Hero.GetMoney(), Hero.GetItemAmount(201034), (int)Hero.GetItemPackage().GetEmptySlotAmount());

    void Save()
    {
        _game.Data.SaveUserData();
        _game.Data.Write(atOnce: true);
    }

    /// <summary>Starts the game and the server. A running game is closed without a warning.</summary>
    void StartGame()
    {
        // A null `_server` marks the first call, when the game is already open; later calls open
        // it again.
        if (_server is not null)
            OpenGame();
        _server?.Dispose();
        _server = new(new(_game.Assets)) { Clock = () => DateTimeOffset.FromUnixTimeSeconds(_now) };
        _game.Connect(_server);
        _game.BeginAtOnce();
        // Gifts are asked for only when the hero has a creation time and the road's switch is on.
        PlayUntil(() => Hero._createTime.data != 0 && GameSwitch._bSwitchRoadOfHero);
        _game.SetServerTime(_now);
    }
}
