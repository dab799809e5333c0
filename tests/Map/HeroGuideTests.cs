/*
 * Plays layers through the game's windows and frames to check how clicks, taps and a held stick
 * move the hero, and what the pointer reveals about foes. Many tests enter a layer with Enter,
 * turn a block into a screen point with OnScreen or BlockTop, and hand that point to TapGround.
 * They then let time pass with Wait or PlayUntil and read the outcome from Run. BeatBarrier chains
 * these steps for tests in which the hero has to fight his way forward.
 */
using System.Numerics;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Tests;

/// <summary>Steers the hero with clicks on a layer.</summary>
[Collection("game")]
public sealed class HeroGuideTests : GameTests
{
    readonly Player _hero;

    public HeroGuideTests()
    {
        _game.Begin();
        _hero = _game.BeginAtOnce();
    }

    /// <summary>
    /// Looks the run up on each use instead of keeping it, so it follows the layer entered last. It
    /// is null until a test has entered one.
    /// </summary>
    Expedition Run => _game.Run!;

    [Fact]
    public void The_hero_goes_on_to_his_goal_after_each_beaten_guard()
    {
        Enter(1);
        // FindPath gives null where no free way exists, so this chest lies behind a guard, and
        // FindBarrier names the one in the way.
        var chest = Run.Map.Blocks.First(block => block.Kind == eBFTypeChest && Run.Map.FindPath(Run.At, (block.X, block.Y)) is null);
        var guard = Run.Map.FindBarrier(Run.At, (chest.X, chest.Y))!;
        TapGround(BlockTop(chest));
        PlayUntil(() => !Run.IsWalking);
        Assert.Equal((null, true), (Run.Fight, guard.IsGuarded)); // the hero attacks no monster that the player hasn't clicked
        // Inside the loop only guards are clicked, so the chest can be cleared only if the hero
        // still remembers it as his goal. At most nine fights are allowed.
        for (int fights = 0; !chest.IsCleared; fights++)
        {
            Assert.True(fights < 9);
            BeatBarrier(chest);
        }
    }

    [Fact]
    public void After_the_first_fight_lights_lead_the_hero_to_the_way_down()
    {
        Enter(1);
        Assert.Equal(0, CountLights());
        BeatBarrier(FindReachableFoe());
        Wait(.5f);
        // The path is counted from where the hero stands, so he must have stopped first;
        // BeatBarrier sees to that. One light is expected for each step.
        Assert.Equal(Run.Map.FindWayDown(Run.At).Count, CountLights());
        // Without a lower bound, an empty path and no lights would pass as equal.
        Assert.True(CountLights() > 5);

        int CountLights() => Run.View!.Node.Children.Count(static node => node.Name == "lead");
    }

    [Fact]
    public void A_monster_that_the_player_has_clicked_is_not_said_to_be_in_the_way()
    {
        Enter(1);
        // The goal is guarded itself and lies behind another guard, so both "in the way" and
        // "clicked" can be told apart.
        var goal = Run.Map.Blocks.First(block => block.IsGuarded && Run.Map.FindPath(Run.At, (block.X, block.Y)) is null);
        _hero.AddHp(-_hero.GetHp());
        TapGround(BlockTop(goal));
        Assert.False(IsWayBarred()); // a dead hero goes nowhere, so nothing is in his way
        _hero.Relive();
        TapGround(BlockTop(goal));
        PlayUntil(() => !Run.IsWalking);
        Assert.True(IsWayBarred());
        // FindBarrier returns the goal itself once nobody else stands before it, and there the
        // loop ends without a fight against the goal.
        while (Run.Map.FindBarrier(Run.At, (goal.X, goal.Y)) is { } barrier && barrier != goal)
            BeatBarrier(goal);
        Assert.False(IsWayBarred());
        // Proves that the message is missing because this foe was the one clicked, not because he
        // has been beaten.
        Assert.True(goal.IsGuarded);

        // Compares the English wording. If the sentence changed, the checks for its absence would
        // pass for nothing, but the check for its presence would fail.
        bool IsWayBarred() => _game.Windows.Notify!.Root.VisibleParts().Any(static widget => widget.Text.EndsWith("is in the way."));
    }

    [Theory]
    [InlineData(HeroControl.Touch), InlineData(HeroControl.FloatingPad)]
    public void A_tap_opens_a_distant_door_if_the_hero_has_its_key(HeroControl control)
    {
        _hero.Control = control;
        Enter(3);
        var door = Run.Map.Blocks.Single(static block => block.Kind == eBFTypeLockDoor);
        // OnBeaten changes what the filter reads, so the foes are copied into an array first. No
        // fight is played.
        foreach (var foe in Run.Map.Blocks.Where(static block => block.IsGuarded).ToArray())
            Run.Map.OnBeaten(_hero, foe); // clears the way
        // Without a key the door must stay shut; with one it must open and use the key up, so the
        // count is 0 after both taps.
        foreach (uint keys in new uint[] { 0, 1 })
        {
            _hero._uLockDoorKey.data = keys;
            TapGround(BlockTop(door));
            Assert.Equal((keys > 0, 0u), (door.IsOpen, _hero._uLockDoorKey.data));
        }
        // The hero is still more than one step away, so the door was opened from a distance and
        // not by walking up to it.
        Assert.True(Math.Abs(door.X - Run.At.X) + Math.Abs(door.Y - Run.At.Y) > 1);
        Assert.Contains(_game.Windows.Notify!.Root.VisibleParts(), line => line.Text == _game.Texts["1068"]); // the hint for the click without a key
    }

    /// <summary>A hero who walks behind the mask could meet a monster that the player can't see.</summary>
    [Fact]
    public void A_held_key_moves_the_hero_only_once_the_layer_is_visible()
    {
        // Enters directly, because the second that Enter waits would skip the frames in which the
        // layer is still covered.
        _game.EnterGame(1);
        bool wasDark = false;
        for (int frame = 0; frame < 60 && !Run.IsWalking; frame++)
        {
            // Taken before the frame runs, so after the loop it tells whether the screen was
            // covered when the frame that set the hero walking began.
            wasDark = _game.Windows.IsCovered;
            _game.Input.Stick = Vector2.UnitX;
            _game.Frame(Frame);
        }
        Assert.Equal((true, false), (Run.IsWalking, wasDark));
    }

    [Theory]
    [InlineData(1, true), InlineData(20, false)]
    public void A_click_on_a_monster_counts_even_if_its_frame_took_long(int frames, bool goes)
    {
        Enter(1);
        var foe = Run.Map.Blocks.First(block => block.IsGuarded && Run.Map.FindPath(Run.At, (block.X, block.Y)) is not null);
        var ground = _game.Windows.Of<uiGame>().Root.AllParts().First(static widget => widget.Get<HeroGuide>() is not null);
        var at = _game.Input.Pointer = BlockTop(foe);
        _game.Frame(Frame);
        ground.Pressed!(at);
        // Both cases hold the button for one second in total: one frame of 1 s, or twenty of 0.05
        // s. The single slow frame must still count as a click, while the hold over many frames
        // must not.
        for (int i = 0; i < frames; i++)
            _game.Frame(1f / frames);
        ground.Released!(at);
        Assert.Equal(goes, Run.IsWalking);
    }

    [Fact]
    public void A_tap_on_the_floor_below_the_hero_stops_him()
    {
        Enter(1);
        TapGround(BlockTop(FindReachableFoe()));
        Wait(.1f);
        Assert.True(Run.IsWalking);
        // The block under the hero becomes his new goal, which replaces the foe.
        TapGround(OnScreen(GameMap.GetBlockPosition(Run.At.X, Run.At.Y)));
        // Long enough to show that he doesn't set off for the foe again and end up in a fight.
        Wait(5);
        Assert.Equal((false, null), (Run.IsWalking, Run.Fight));
    }

    [Fact]
    public void The_heros_goal_is_marked_until_he_reaches_it()
    {
        Enter(5);
        // A path of at least ten steps keeps the hero walking during the first check, and a way
        // without fights lets him arrive without further clicks.
        var goal = Run.Map.Blocks.First(block => Run.Map.IsFree((block.X, block.Y)) && Run.Map.FindPath(Run.At, (block.X, block.Y)) is { Count: > 9 } && Run.Map.IsReachableWithoutFight(Run.At, (block.X, block.Y)));
        TapGround(OnScreen(GameMap.GetBlockPosition(goal.X, goal.Y)));
        Wait(1.5f);
        Assert.Equal((true, true), (Run.IsWalking, IsMarked()));
        PlayUntil(() => !Run.IsWalking);
        Wait(.5f);
        Assert.Equal(((goal.X, goal.Y), false), (Run.At, IsMarked()));

        bool IsMarked() => Run.View!.Node.Children.Any(node => node.Position == GameMap.GetBlockPosition(goal.X, goal.Y) && node.Get<Effect>() is { Name: "goal" });
    }

    /// <summary>After a fight the hero may be too weak for the gatekeeper.</summary>
    [Fact]
    public void A_hero_who_goes_on_after_a_fight_stops_before_the_gatekeeper()
    {
        Enter(11);
        var portal = Run.Map.Blocks.Single(static block => block.Kind == eBFTypeTransformPort);
        bool asked = false;
        Run.PortalReached += () => asked = true;
        TapGround(OnScreen(GameMap.GetBlockPosition(portal.X, portal.Y))); // too far away to be visible
        PlayUntil(() => !Run.IsWalking);
        // Each pass beats one more guard and lets the hero walk on. Only the PortalReached event
        // ends the loop, so merely standing still somewhere isn't accepted as arrival.
        while (!asked)
        {
            Assert.Null(Run.Fight);
            BeatBarrier(portal);
        }
    }

    [Theory]
    [InlineData(1), InlineData(10)]
    public void A_click_on_any_part_of_a_monster_means_that_monster(uint layer)
    {
        Enter(layer);
        foreach (var foe in Run.Map.Blocks.Where(block => block.IsGuarded && !Run.Map.IsBlockMask(block.X, block.Y)))
        {
            // The foe's figure hangs below the "things" of the place node at the same position;
            // other things may lie there too, so the first child with a Figure is taken.
            var body = Run.View!.Node.Children.Single(place => place.Name == "place" && place.Position == GameMap.GetBlockPosition(foe.X, foe.Y))["things"].Children.Select(static node => node.Get<Figure>()).First(static figure => figure is not null)!;
            // The points are fractions of the body's own height, moved into the world by its node.
            // A figure 2 units high is clicked at 0.8 and at 1.9.
            foreach (float part in (ReadOnlySpan<float>)[.4f, .95f])
                Assert.Equal((foe.X, foe.Y), Run.View.GetClickedBlock(OnScreen(Vector3.Transform(new(0, body.Size.Y * part, 0), body.Node.World))));
        }
    }

    [Fact]
    public void A_click_on_a_portal_or_a_rune_counts_up_to_its_top()
    {
        Enter(5);
        foreach (var block in Run.Map.Blocks.Where(static block => block.Kind is eBFTypeTransformPort or eBFTypeStatusFlag))
        {
            // The portal is clicked 0.4 above the floor and half a unit aside on both floor axes,
            // the rune one unit straight above its position.
            var top = block.Kind == eBFTypeTransformPort ? new Vector3(-.5f, .4f, -.5f) : new(0, 1, 0);
            Assert.Equal((block.X, block.Y), Run.View!.GetClickedBlock(OnScreen(GameMap.GetBlockPosition(block.X, block.Y) + top)));
        }
    }

    [Fact]
    public void A_simpler_picture_has_no_weather()
    {
        Enter(1);
        // Fantastic comes last, so the final pass checks that the weather appears in a layer that
        // is already running.
        foreach (var quality in Quality.All.Append(Quality.Fantastic))
        {
            _game.Settings.Quality = quality;
            Assert.Equal(quality == Quality.Fantastic, Run.View!.Node["foot/weather"].Shown);
        }
    }

    [Fact]
    public void Closing_a_dialog_shows_no_card_of_the_foe_behind_it()
    {
        Enter(1);
        var hud = _game.Windows.Of<uiGame>();
        // Contains stops at the first foe whose card appears, which leaves the pointer on him for
        // the steps below.
        Assert.Contains(Run.Map.Blocks.Where(static block => block.IsGuarded), foe => TellsOfFoeAt(BlockTop(foe)));
        var window = _game.Windows.Show<uiSetting>();
        Wait(.1f);
        _game.Windows.Hide(window);
        // Sets the pointer to where it already is, so it hasn't moved since the dialog closed. The
        // next check moves it by one unit each way, and the card must return.
        Assert.False(TellsOfFoeAt(_game.Input.Pointer));
        Assert.True(TellsOfFoeAt(_game.Input.Pointer + Vector2.One));

        bool TellsOfFoeAt(Vector2 at)
        {
            _game.Input.Pointer = at;
            Wait(HeroGuide.LookSeconds * 2);
            return hud.ShowsFoeCard;
        }
    }

    [Fact]
    public void A_pointer_on_red_floor_shows_the_foe_who_lets_nobody_pass()
    {
        Enter(5);
        var ground = _game.Windows.Of<uiGame>().Root.AllParts().First(static widget => widget.Get<HeroGuide>() is not null);
        // Keeps only points where the ground is the widget hit, since other parts of the window
        // may lie over the rest and take the pointer.
        var beside = Run.Map.Blocks.Where(block => Run.Map.IsBlockOpen(block.X, block.Y) && Run.Map.GetStoppingGuard(block.X, block.Y) is not null)
            .Select(block => OnScreen(GameMap.GetBlockPosition(block.X, block.Y))).Where(at => _game.Canvas.WidgetAt(at) == ground).ToArray();
        // An empty list would let the loop below pass without a check.
        Assert.NotEmpty(beside);
        foreach (var at in beside)
        {
            _game.Input.Pointer = at;
            Wait(HeroGuide.LookSeconds * 1.5f);
            Assert.True(_game.Windows.Of<uiGame>().ShowsFoeCard, $"Nothing is told at {at}.");
            _game.Windows.HintText("1064");
            Wait();
            // Y is the lower edge of a box and Top the upper one. If the obstacle reaches from 100
            // to 200, a hint from 60 to 100 passes, and one from 60 to 101 fails.
            var (hint, told) = (_game.Windows.Notify!.Root.AllParts().First(static part => part.Skin == "tip").Box, _game.Windows.Of<uiGame>().HintObstacle!.Box);
            Assert.True(hint.Top <= told.Y || hint.Y >= told.Top, $"{hint} lies over {told}.");
        }
    }

    /// <summary>The card about a foe finds room wherever he stands, and however long its text is.</summary>
    [Theory, InlineData(5), InlineData(130), InlineData(550)]
    public void The_card_of_a_foe_covers_neither_the_hero_nor_the_foe(uint layer)
    {
        Enter(layer);
        var card = (Widget)_game.Windows.Of<uiGame>().Root.AllParts().First(static widget => widget.Name == "leaves").Parent!;
        for (int spot = 0; spot < 30; spot++)
        {
            Run.Map.RandomTransport(Run.At);
            // The screen points below depend on the camera, so it has to be at the hero's new
            // place before they are taken.
            Run.View!.Node["eye"].Get<CameraRig>()!.Snap();
            Wait(.1f);
            var hero = (Feet: OnScreen(Run.HeroNode.WorldPosition), Head: OnScreen(Vector3.Transform(new(0, _hero._objModel!.Get<Figure>()!.Size.Y, 0), _hero._objModel.World)));
            foreach (var block in Run.Map.Blocks.Where(static block => block.IsGuarded))
            {
                var place = GameMap.GetBlockPosition(block.X, block.Y);
                var foe = (Feet: OnScreen(place), Head: OnScreen(place with { Y = Run.View.TopOf(block) }));
                if (!Canvas.Bounds.Has(foe.Feet) || !Canvas.Bounds.Has(foe.Head))
                    continue; // the player can't point at this foe
                // Fills the card directly, so no foe has to be pointed at and no waiting is
                // needed.
                new FoeCard(card).Show(block, 10);
                Assert.True(card.Box is { Y: >= 0, Top: <= GameWindow.CanvasHeight }, $"{card.Box} leaves the picture.");
                // Only heights are compared: the card must lie wholly above the head or below the
                // feet. A card beside a body at the same height fails too.
                Assert.All([hero, foe], body => Assert.True(body.Head.Y <= card.Box.Y || body.Feet.Y >= card.Box.Top, $"From {Run.At} {card.Box} covers {body}."));
            }
        }
    }

    /// <summary>
    /// Enters a layer that the hero may not have reached yet. The mask can be lifted only after
    /// EnterGame, which provides the map, and tests rely on finding and clicking blocks anywhere on
    /// it.
    /// </summary>
    void Enter(uint layer)
    {
        _hero.SetMaxMapLev(layer);
        _game.EnterGame(layer);
        Run.Map.UnmaskAllBlock();
        Wait(1);
    }

    /// <summary>Clicks and beats the monster that bars the way to a block, then waits until the hero has walked on.</summary>
    void BeatBarrier(GameMapBlock goal)
    {
        // Needs a guard between the hero and the goal; with none, FindBarrier gives null and the
        // test breaks off here.
        TapGround(BlockTop(Run.Map.FindBarrier(Run.At, (goal.X, goal.Y))!));
        PlayUntil(() => Run.Fight is not null);
        foreach (var foe in Run.Fight!.Monsters.ToArray())
            foe.AddHp(-foe.GetHp());
        PlayUntil(() => Run.Fight is null);
        // The hero may not set off in the very frame in which the fight ends. Without this pause
        // the next line could take him for having arrived.
        Wait(.1f);
        PlayUntil(() => !Run.IsWalking);
    }

    /// <summary>
    /// "is var" matches anything, so the second branch is never taken. The pattern only names the
    /// result, so that X and Y come from a single call.
    /// </summary>
    Vector2 OnScreen(Vector3 place) => HeadBars.WorldCameraOf(_game.Scene)!.ToScreen(place) is var point ? new(point.X, point.Y) : default;

    /// <summary>
    /// Aims 0.8 above the floor, at the body of whatever stands on the block.
    /// </summary>
    Vector2 BlockTop(GameMapBlock block) => OnScreen(GameMap.GetBlockPosition(block.X, block.Y) + new Vector3(0, .8f, 0));

    /// <summary>Clicks a place on the layer, even if it is off the screen or below a widget.</summary>
    void TapGround(Vector2 at)
    {
        _game.Input.Pointer = at;
        // Lets the game see the pointer at its new place before the press. Press and release then
        // follow without a frame between them, so they make a tap and not a hold.
        _game.Frame(Frame);
        var ground = _game.Windows.Of<uiGame>().Root.AllParts().First(static widget => widget.Get<HeroGuide>() is not null);
        _game.Input.Down = true;
        ground.Pressed!(at);
        ground.Released!(at);
        _game.Input.Down = false;
    }
}
