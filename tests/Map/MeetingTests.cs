/*
 * Opens events on layers, gives the answers and checks what follows: prices, rewards, fights,
 * further pages, and what a restart keeps. BeginEvent puts a chosen event on a layer,
 * Map.OnLayerEventSelect answers its current page, and TalkToStranger opens the talk again after a
 * restart or a fall. Other tests check where strangers stand, and the advantages and the cart that
 * layers offer. Restart replaces the hero, so tests read him from the field each time and keep no
 * purse or item across it.
 */
using static Gloamhold._eLayerEventType;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Tests;

/// <summary>The events on layers: all characters whom the hero can meet, and all answers to them.</summary>
[Collection("game")]
public sealed class MeetingTests : GameTests
{
    const uint WordOfHonour = 404002, TollEvent = 117, LenderEvent = 116, MapmakerEvent = 115;

    /// <summary>
    /// Errors that the scene reports through its Failed event are gathered here; a test notices
    /// them only by asserting that the list is empty.
    /// </summary>
    readonly List<string> _faults = [];
    Player _hero;

    public MeetingTests()
    {
        _hero = _game.BeginAtOnce();
        _game.Scene.Failed += (error, _) => _faults.Add(error.ToString());
    }

    GameMap Map => _game.Run!.Map;

    [Fact]
    public void Every_answer_of_every_meeting_leads_somewhere_and_one_can_always_leave()
    {
        var events = _game.Data._layerEventDic.Values.SelectMany(static layer => layer._arrFirst.Concat(layer._arrRandom.Select(static rate => rate.Id)));
        _game.EnterGame(12);
        foreach (uint id in events.DistinctBy(static id => id % 100).ToArray()) // the same event on other layers differs only in its prices
        {
            var pages = LayerEventList.GetEventGroup(id)!.dicGroup;
            // Page 0 opens the talk, so it counts as reached without an answer that leads to it.
            var reached = new HashSet<uint> { 0 };
            foreach (var page in pages.Values)
            {
                Assert.True(HasText(page.contextID) && HasText(page.nameID), $"{id} says nothing on page {page.serialID}.");
                // At least one answer must end the talk at no cost, or a hero without means would
                // be stuck.
                Assert.Contains(page.select, choice => !choice.Costs.Any() && choice.Options.Any(static option => option.Type == FINISH));
                CheckTexts(id, page);
                for (int i = 0; i < page.select.Count; i++)
                {
                    Assert.True(HasText(page.select[i].selectTextID));
                    // SELECT names the next page in its first parameter. MONSTER names the page
                    // that follows the fight in its second.
                    foreach (var option in page.select[i].Options)
                        if (option.Type is SELECT)
                            reached.Add(option.Param1);
                        else if (option.Type is MONSTER)
                            reached.Add((uint)option.Param2);
                    TryAnswer(id, page.serialID, i);
                }
            }
            // Equal sets rule out both a page that no answer leads to and an answer that leads to
            // a missing page.
            Assert.True(reached.SetEquals(pages.Keys), $"{id} has pages {string.Join(' ', pages.Keys)}, and leads to {string.Join(' ', reached)}.");
        }
        Assert.Empty(_faults);

        bool HasText(uint text) => _game.Data.GetGameText(text, "").Length > 0;
    }

    [Fact]
    public void A_sound_plays_when_the_hero_gives_gold_away()
    {
        var heard = new List<string>();
        BeginEvent(12, LenderEvent);
        _hero.GetPurse(Resource.Gold)!.Held = 10_000;
        // Listens only from here on, so sounds made while the layer and the talk opened don't
        // count.
        _game.Sound.Played += (_, sound) => heard.Add(sound);
        Map.OnLayerEventSelect(0);
        Wait();
        Assert.Contains("getcoin", heard);
    }

    /// <summary>The player may still be clicking the floor when the talk begins.</summary>
    [Fact]
    public void A_click_right_after_a_meeting_opens_is_no_answer()
    {
        _game.EnterGame(12);
        _hero.GetPurse(Resource.Gold)!.Held = 10_000;
        Wait(1);
        // The layer is entered beforehand and given a second, so the short waits below are
        // measured from the opening of the talk alone.
        BeginEvent(0, LenderEvent);
        foreach (bool heard in (bool[])[false, true])
        {
            // The tap after 0.2 s must be ignored; the one that follows another 0.5 s later must
            // be taken and cost gold.
            Wait(heard ? .5f : .2f);
            Tap(_game.Windows.Of<uiLayerEvent>().Root.Buttons().First(static button => button.Skin == "slate"));
            Assert.Equal(heard, _hero.GetMoney() < 10_000);
        }
    }

    [Fact]
    public void A_price_is_paid_once_and_a_won_fight_counts_even_if_the_game_is_killed()
    {
        BeginEvent(12, LenderEvent);
        // With no gold the answer is refused and page 0 stays; with 10,000 the price is paid and
        // page 1 follows.
        foreach (long gold in new[] { 0, 10_000 })
        {
            _hero.GetPurse(Resource.Gold)!.Held = gold;
            Map.OnLayerEventSelect(0);
            Assert.Equal(gold > 0 ? 1u : 0, Map.LayerEventPage!.serialID);
        }
        long left = _hero.GetMoney();
        Assert.True(left < 10_000);
        Restart();
        Assert.Equal((left, 0L, 1u), (_hero.GetMoney(), _hero.GetItemAmount(WordOfHonour), Map.LayerEventPage!.serialID)); // the hero has paid, and the reward is still to come
        // The restart has closed the talk, so it must be opened again before page 1 can be
        // answered.
        TalkToStranger();
        Map.OnLayerEventSelect(0);
        Restart();
        Assert.Equal((1L, false), (_hero.GetItemAmount(WordOfHonour), Map.HasLayerEvent()));
        Assert.DoesNotContain(Map.Blocks, static block => block.Kind == eBFTypeEvent);

        BeginEvent(12, TollEvent);
        Map.OnLayerEventSelect(1);
        Assert.NotNull(_game.Run!.Fight);
        // Loses the fight by taking the hero's whole health; FinishFight then lets the scene bring
        // it to its end.
        _hero.AddHp(-_hero.GetHp());
        FinishFight();
        Assert.Equal(0u, Map.LayerEventPage!.serialID); // after a defeat, the hero can try again
        _hero.Relive();
        TalkToStranger();
        Map.OnLayerEventSelect(1);
        foreach (var foe in _game.Run.Fight!.Monsters.ToArray())
            foe.AddHp(-foe.GetHp());
        Assert.True(_hero.GetHp() > 0);
        FinishFight();
        Assert.True(_game.Windows.IsOpen<uiLayerEvent>());
        // The player hasn't answered the page after the victory yet, so the saved game must
        // already hold the won fight for page 2 to come back.
        Restart();
        Assert.Equal(2u, Map.LayerEventPage!.serialID);
        Assert.Empty(_faults);
    }

    /// <summary>The buttons of the next page are in the same places.</summary>
    [Fact]
    public void A_quick_second_tap_answers_nothing_that_the_player_has_not_read()
    {
        _hero.GetPurse(Resource.Gold)!.Held = 10_000;
        BeginEvent(12, LenderEvent);
        // A talk takes no answers right after it opens, so the first tap has to wait.
        Wait(.5f);
        Tap(_game.Windows.Of<uiLayerEvent>().Root.Buttons().First(static answer => answer.Skin == "slate"));
        Wait(.2f);
        // Taps the same place again. Had this tap counted, the talk would have moved on from page
        // 1.
        Tap();
        Assert.Equal((true, 1u), (_hero.GetMoney() < 10_000, Map.LayerEventPage!.serialID));
    }

    [Fact]
    public void The_hero_can_only_bet_gold_that_he_has()
    {
        BeginEvent(12, LenderEvent);
        Map.LayerEventPage!.select[0] = new(new(new("a bet", [.. "1,2_2_-100:1,1_1"u8], decode: false), 0), 0); // the hero may lose 100 gold
        // Losing is only a chance, but the hero must hold the whole stake: 99 gold is refused and
        // page 0 stays, while 100 leads to page 1.
        foreach (long gold in new[] { 99, 100 })
        {
            _hero.GetPurse(Resource.Gold)!.Held = gold;
            Map.OnLayerEventSelect(0);
            Assert.Equal(gold == 100 ? 1u : 0, Map.LayerEventPage!.serialID);
        }
    }

    [Fact]
    public void A_hero_who_pays_with_his_last_health_falls_but_still_gets_his_reward()
    {
        BeginEvent(12, MapmakerEvent);
        // Takes the first answer with a cost above zero whose flag is false, which here is a price
        // in health.
        int answer = Map.LayerEventPage!.select.FindIndex(static choice => choice.HealthOrManaCost is (false, > 0));
        var price = _game.Windows.Of<uiLayerEvent>().Root.VisibleParts().Last(static part => part.Name == "price")["txt"];
        Assert.Null(price.TextColour);
        // Leaves exactly 1 health: a hero with 80 gets -79.
        _hero.AddHp(1 - _hero.GetHp());
        // Opens the talk again so that the prices are shown for his new health.
        TalkToStranger();
        Assert.NotNull(price.TextColour); // a coloured price warns the player
        Map.OnLayerEventSelect(answer);
        _game.Scene.Pass(2, Frame);
        Assert.Equal((0L, true, false), (_hero.GetHp(), _game.Windows.IsOpen<uiTip>(), _game.Windows.IsOpen<uiLayerEvent>()));
        _hero.Relive();
        TalkToStranger();
        // The page after the payment is waiting for him, so the fall has cost him neither his
        // answer nor what it leads to.
        Assert.Equal(3u, Map.LayerEventPage!.serialID);
        Assert.Empty(_faults);
    }

    [Fact]
    public void The_first_half_hour_has_three_meetings_and_nobody_is_met_twice_for_the_first_time()
    {
        foreach (uint layer in new uint[] { 3, 6, 9 })
        {
            // Makes the hero look like one who has entered 2, 5 or 8 layers before.
            _hero._uEnterLevelTimes.data = layer - 1;
            _game.EnterGame(layer);
            Assert.Single(Map.Blocks, static block => block is { Kind: eBFTypeEvent, Cell.Kind: eBFTypeEvent }); // in the place that the floor plan has for events
            TalkToStranger();
            // Layers 3, 6 and 9 give the events 41, 42 and 43.
            Assert.Contains(40 + layer / 3, _hero._ListLayerEvent);
            Restart();
            _game.LeaveGame(bDead: false);
        }
        // The hero comes from the last restart, so the list of events met must have been saved and
        // loaded each time.
        Assert.Equal(3, _hero._ListLayerEvent.Count);
        _game.EnterGame(3);
        // Layer 3 may have another meeting or none this time, hence the null check; only event 41
        // must not come back.
        Assert.NotEqual(41u, Map.LayerEventPage?.id);
    }

    [Fact]
    public void Strangers_stand_on_every_third_layer_and_bar_nobodys_way()
    {
        int met = 0;
        for (uint layer = 3; layer <= 600; layer += 3)
        {
            var map = new GameMap(layer, earlierEntries: (int)layer);
            map.ChooseMeeting();
            // A layer without a stranger is passed over here; the count at the end allows at most
            // five of them among the 200.
            if (map.Blocks.SingleOrDefault(static block => block.Kind == eBFTypeEvent) is not { } stranger)
                continue;
            met++;
            // The search starts at one open neighbour of the stranger and never enters his block.
            // If it still finds the start and his other open neighbours, he cuts nothing off.
            var free = map.Blocks.First(block => block.IsOpen && Math.Abs(block.X - stranger.X) + Math.Abs(block.Y - stranger.Y) == 1);
            var known = new HashSet<GameMapBlock> { free };
            for (var next = new Queue<GameMapBlock>(known); next.TryDequeue(out var at);)
                foreach (var (x, y) in ((int, int)[])[(1, 0), (-1, 0), (0, 1), (0, -1)])
                    if (map.GetGameMapBlock(at.X + x, at.Y + y) is { } beside && beside != stranger && (beside.IsOpen || beside.IsGuarded) && known.Add(beside))
                        next.Enqueue(beside);
            Assert.Contains(map.GetGameMapBlock(map.Start.X, map.Start.Y)!, known);
            Assert.All(map.Blocks.Where(block => block.IsOpen && Math.Abs(block.X - stranger.X) + Math.Abs(block.Y - stranger.Y) == 1), block => Assert.Contains(block, known));
        }
        Assert.InRange(met, 195, 200);
    }

    [Fact]
    public void A_layer_offers_an_advantage_once_and_it_ends_with_the_layer()
    {
        _game.EnterGame(10);
        Assert.True(_game.Windows.IsOpen<uiLayerAddon>());
        GameSwitch._bSwitchAddStauts = false;
        Restart();
        // Kept in a variable, so that the static switches are restored before the check can fail
        // and leave them changed for other tests.
        bool offers = _game.Windows.IsOpen<uiLayerAddon>();
        GameSwitch.Init();
        Assert.False(offers);
        Restart();
        Assert.True(_game.Windows.IsOpen<uiLayerAddon>()); // the player hasn't chosen yet
        // The cards are told from other parts by their "confirm" child. A card is clicked first,
        // and its confirm button only a frame later.
        var card = (Button)_game.Windows.Of<uiLayerAddon>().Root.AllParts().First(static widget => widget.Child("confirm") is not null);
        card.Click();
        _game.Frame(Frame);
        ((Button)card["confirm"]).Click();
        uint chosen = Map.RichAddonRight;
        Restart();
        // Exactly one: the restart must neither lose the chosen advantage nor grant it a second
        // time.
        Assert.Equal((false, 1), (_game.Windows.IsOpen<uiLayerAddon>(), Held()));
        _game.EnterNextLevel();
        Assert.Equal(0, Held());

        int Held() => _hero.GetRoleRight()._arrRightList.Count(right => right._id == chosen);
    }

    [Fact]
    public void The_cart_sells_several_things_at_once_and_never_asks()
    {
        _game.EnterGame(12);
        _hero.GetReward(Resource.Gems, 1000, "test");
        _game.Windows.Of<uiTip>().AskToBuy(new(WordOfHonour, 1), Resource.Gems, 100, static () => true); // so many gems that other shops would ask before the next purchase
        var ware = _hero.GetCart().Wares[0];
        // Noted before the purchase, because Left changes on the same ware object.
        var (gems, left) = (_hero.GetGem(), ware.Left);
        _game.Windows.Show<uiLayerEventShop>();
        // "add" raises the amount from one to two, so a single "buy" must take twice the price and
        // two pieces.
        foreach (string name in new[] { "add", "buy" })
        {
            _game.Frame(Frame);
            _game.Windows.Of<uiLayerEventShop>().Root.AllParts().OfType<Button>().First(button => button.Name == name).Click();
        }
        Assert.Equal((false, gems - 2 * ware.Row.price.data, left - 2), (_game.Windows.IsOpen<uiTip>(), _hero.GetGem(), ware.Left));
    }

    /// <summary>Checks in every language that all texts of a page fit into the window.</summary>
    void CheckTexts(uint id, LayerEventItem page)
    {
        var window = _game.Windows.Of<uiLayerEvent>();
        foreach (var language in Enum.GetValues<Language>())
        {
            // The page is set again after each change of language, and a frame passes before the
            // texts are measured. The last language stays set afterwards.
            _game.Texts.Language = language;
            window.SetInfo(page);
            _game.Frame(Frame);
            Look(window.Root);
        }
        window.Close();

        void Look(Widget widget)
        {
            // Hidden widgets are skipped together with their children, and empty texts need no
            // room.
            Assert.True(!widget.Active || widget.Text.Length == 0 || widget.TextRun.Fits, $"\"{widget.Text}\" has no room on page {page.serialID} of {id}.");
            foreach (var child in widget.Active ? widget.Children.OfType<Widget>() : [])
                Look(child);
        }
    }

    /// <summary>Gives an answer on a page, with all that it costs, and checks that something happens.</summary>
    void TryAnswer(uint id, uint page, int choice)
    {
        // Empties the package, then fills health, gold, pet food and the needed items, so that no
        // answer fails for want of means and earlier answers leave nothing behind.
        for (int place = 0; place < _hero.GetItemPackage().Items.Count; place++)
            _hero.GetItemPackage().RemoveItemBySlot((uint)place);
        _hero.AddHp(_hero.GetMaxHp());
        _hero.GetPurse(Resource.Gold)!.Held = 1_000_000_000;
        _hero.GetPurse(Resource.PetFood)!.Held = 1000;
        foreach (uint thing in new uint[] { WordOfHonour, 201034 })
            _hero.GetItemPackage().CreateNewItem(thing, 10, out _);
        BeginEvent(0, id, page);
        // Fetched before the answer, because the block's kind turns to eBFTypeNone when the
        // meeting is over, and it couldn't be found by its kind then.
        var block = Map.Blocks.Single(static block => block.Kind == eBFTypeEvent);
        var said = Map.LayerEventPage!;
        // A FINISH whose first parameter is 1 isn't taken as simply leaving; such an answer must
        // show another effect below.
        bool leaves = said.select[choice].Options.Any(static option => option is { Type: FINISH, Param1: not 1 });
        Map.OnLayerEventSelect(choice);
        // Pages are compared as objects, so staying on the same page doesn't count as going on.
        bool goesOn = _game.Windows.IsOpen<uiLayerEvent>() && Map.LayerEventPage != said;
        bool opens = _game.Windows.IsOpen<uiLayerEventShop>() || _game.Windows.IsOpen<uiLayerEventEmbed>();
        Assert.True(leaves || goesOn || opens || _game.Run!.Fight is not null || block.Kind == eBFTypeNone, $"Nothing comes of answer {choice} on page {page} of {id}.");
        Assert.True(_hero.GetHp() > 0);
        _game.Frame(Frame);
        if (_game.Run!.Fight is { } fight)
        {
            foreach (var foe in fight.Monsters.ToArray())
                foe.AddHp(-foe.GetHp());
            FinishFight();
            Assert.True(_game.Windows.IsOpen<uiLayerEvent>(), $"The talk {id} ends with its fight.");
        }
        // Clears the dialogs away for the next answer. Hiding a window may change the list of open
        // ones, so the loop runs over a copy.
        foreach (var window in _game.Windows.Open.Where(static window => window.IsDialog).ToArray())
            window.Hide();
    }

    /// <summary>Begins an event on a layer; 0 stands for the current layer.</summary>
    void BeginEvent(uint layer, uint id, uint page = 0)
    {
        // A run that is still going is left alive before another layer is entered; with 0, a layer
        // must have been entered already.
        if (layer > 0)
        {
            if (_game.Run is not null)
                _game.LeaveGame(bDead: false);
            _game.EnterGame(layer);
        }
        Map.TestLayerEvent(id, page);
    }

    /// <summary>
    /// Acts as if the hero came to the stranger's block, without walking there. Single makes the
    /// test fail if the stranger is gone or there are two.
    /// </summary>
    void TalkToStranger() => Map.OnEnter(_hero, Map.Blocks.Single(static block => block.Kind == eBFTypeEvent), bRealEnter: false);

    void FinishFight()
    {
        // Counts game time in frames and gives up after 60 seconds, so a fight that doesn't end
        // fails the test instead of hanging it.
        for (float passed = 0; _game.Run!.Fight is not null; passed += Frame)
        {
            Assert.True(passed < 60, "The fight never ends.");
            _game.Scene.Step(Frame);
        }
    }

    /// <summary>
    /// Hides the base method's result in the field and hands over the subscription again, so that
    /// errors after the restart reach the same list.
    /// </summary>
    void Restart() => _hero = Restart(() => _game.Scene.Failed += (error, _) => _faults.Add(error.ToString()));
}
