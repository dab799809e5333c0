/*
 * Plays the game through its input: the tests set the pointer, the mouse buttons or the stick, let
 * time pass and look at where the hero, the pads or the camera end up. Enter starts a game with
 * the wanted control and goes down to layer 1, which has to happen before anything else. OnScreen
 * turns map blocks into screen points, so that the tests can press on a block or pull a pad
 * towards it.
 */
using System.Numerics;

namespace Gloamhold.Tests;

/// <summary>Steers the hero with the pads on the screen, and moves the camera with the mouse.</summary>
[Collection("game")]
public sealed class ControlPadTests : GameTests
{
    [Theory]
    [InlineData(HeroControl.FloatingPad, "floating"), InlineData(HeroControl.FixedPad, "fixed")]
    public void The_hero_goes_where_the_finger_on_a_pad_points(HeroControl control, string pad)
    {
        var run = Enter(control);
        var ground = _game.Windows.Of<uiGame>().Root.AllParts().First(static widget => widget.Get<HeroGuide>() is not null);
        var (x, y) = run.At;
        // Takes the first free neighbour in a fixed order. First throws if the hero is walled in.
        var next = new[] { (x + 1, y), (x, y + 1), (x - 1, y), (x, y - 1) }.First(run.Map.IsFree);
        // The direction is measured on the screen, because the camera decides which way a step on
        // the map points there.
        var way = Vector2.Normalize(OnScreen(next) - OnScreen((x, y)));
        // The fixed pad must be pressed in its own middle. The floating one is tried at a point
        // away from any widget's box.
        var middle = control == HeroControl.FixedPad ? ground[pad].Box.Centre : new(200, 500);

        SetPointer(middle, down: true);
        Assert.Equal((true, false), (ground[pad].Active, run.IsWalking)); // a touch without a movement sends the hero nowhere
        SetPointer(middle + way * 60, down: true);
        PlayUntil(() => run.At == next);
        SetPointer(middle, down: false);
        PlayUntil(() => !run.IsWalking);
        // The hero must not only stop but also stay where he is during the next half second.
        var stands = run.At;
        Wait(.5f);
        Assert.Equal(stands, run.At);

        foreach (bool down in new[] { true, false, true }) // the last press comes before the pad has faded out
            SetPointer(middle, down);
        Wait(2);
        // A fade that began with the release must not go on to hide the pad that is pressed again.
        Assert.True(ground[pad] is { Active: true, Alpha: > .5f });
    }

    [Theory]
    [InlineData(HeroControl.Touch), InlineData(HeroControl.FixedPad)]
    public void A_hero_whose_bag_fills_up_reaches_his_goal_but_sets_out_for_no_other(HeroControl control)
    {
        var (run, bag) = (Enter(control), _game.GetPlayer()!.GetItemPackage());
        var (x, y) = run.At;
        var next = new[] { (x + 1, y), (x, y + 1), (x - 1, y), (x, y - 1) }.First(run.Map.IsFree);
        run.Go(next.Item1, next.Item2);
        // The hero is already on his way when the bag fills up. CreateNewItem returns null as soon
        // as nothing more fits, which ends the loop.
        while (bag.CreateNewItem(101001, 1, out _) is not null)
        {
        }
        PlayUntil(() => !run.IsWalking);
        Assert.Equal(next, run.At);
        // With a full bag, the order to go back is refused with a message. Once one slot is empty,
        // the same order works.
        SendBack();
        Assert.Equal(next, run.At);
        Assert.Contains(_game.Windows.Notify!.Root.VisibleParts(), line => line.Text == _game.Texts["1076"]);
        bag.Items[0].Clear();
        SendBack();
        Assert.Equal((x, y), run.At);

        void SendBack()
        {
            var pad = _game.Windows.Of<uiGame>().Root.AllParts().First(static widget => widget.Get<HeroGuide>() is not null)["fixed"].Box.Centre;
            // By touch, the block itself is pressed. With the pad, the finger lands 60 units from
            // its middle, in the direction of that block.
            var at = control == HeroControl.Touch ? OnScreen((x, y)) : pad + Vector2.Normalize(OnScreen((x, y)) - OnScreen(next)) * 60;
            SetPointer(at, down: true);
            Wait(.2f);
            SetPointer(at, down: false);
            PlayUntil(() => !run.IsWalking);
        }
    }

    [Fact]
    public void Neither_offered_gear_nor_the_card_of_a_foe_covers_the_pad_in_the_corner()
    {
        var (run, hero) = (Enter(HeroControl.FixedPad), _game.GetPlayer()!);
        var hud = _game.Windows.Of<uiGame>().Root;
        var pad = (Widget)hud.AllParts().First(static widget => widget.Get<HeroGuide>() is not null)["fixed"];
        // Gear slot 0 is emptied before the new item is announced, since the test needs the offer
        // to be on the screen.
        hero.TakeOffGear(0);
        _game.Windows.Notify!.AddNewItem(hero.GetItemPackage().CreateNewItem(101001, 1, out _)!);
        SetPointer(pad.Box.Centre + new Vector2(40), down: true);
        SetPointer(pad.Box.Centre, down: false);
        var foe = FindReachableFoe();
        // The path ends at the foe, so its last free block is where the hero can stand before him
        // without attacking.
        var near = run.Map.FindPath(run.At, (foe.X, foe.Y))!.FindLast(run.Map.IsFree);
        run.Go(near.X, near.Y);
        PlayUntil(() => _game.Windows.Of<uiGame>().ShowsFoeCard);
        // Both must be shown, or having no overlap would prove nothing. The overlap is measured as
        // an area, so boxes that merely touch are allowed.
        foreach (var over in new[] { (Widget)_game.Windows.Notify.Root["NewGear"], (Widget)hud.AllParts().First(static widget => widget.Name == "leaves").Parent! })
            Assert.Equal((true, 0f), (over.Shown, pad.Box.Intersect(over.Box) is var both ? both.Width * both.Height : 0));
    }

    [Fact]
    public void The_card_of_a_foe_covers_neither_fighter_while_keys_steer_the_hero()
    {
        var (run, hud) = (Enter(HeroControl.Touch), _game.Windows.Of<uiGame>());
        var foe = FindReachableFoe();
        var near = run.Map.FindPath(run.At, (foe.X, foe.Y))!.FindLast(run.Map.IsFree);
        // A short push of the stick makes the keys the latest means of steering. It is released
        // before Go, so that it doesn't pull the hero off his path.
        _game.Input.Stick = Vector2.UnitX;
        Wait(.1f);
        _game.Input.Stick = default;
        run.Go(near.X, near.Y);
        PlayUntil(() => hud.ShowsFoeCard);
        var card = ((Widget)hud.Root.AllParts().First(static widget => widget.Name == "leaves").Parent!).Box;
        Assert.All([run.At, (foe.X, foe.Y)], block => Assert.False(card.Has(OnScreen(block))));
    }

    [Fact]
    public void The_mouse_moves_and_turns_the_camera()
    {
        var (input, at) = (_game.Input, Enter(HeroControl.Touch).At);
        // The camera needs time to settle, because the place noted next is the measure for all
        // later checks.
        Wait(2);
        var stood = OnScreen(at);
        // The pointer is put in place before the button goes down, so that this jump isn't taken
        // for a part of the drag.
        input.Pointer = new(300, 700);
        Wait(0);
        input.IsMiddleDown = true;
        input.Pointer += new Vector2(90, -60);
        Wait(2);
        Assert.True(_game.Input.MovesView);
        input.IsMiddleDown = false;
        Wait(1);
        Assert.True(Vector2.Distance(stood + new Vector2(90, -60), OnScreen(at)) < 12); // the camera stays where it was moved
        (input.IsMiddleDown, input.IsRightDown) = (false, true);
        // A pull far wider than the screen shows that the angle is limited and doesn't grow with
        // the distance.
        input.Pointer += new Vector2(5000, 0);
        Wait(2);
        Assert.InRange(HeadBars.WorldCameraOf(_game.Scene)!.Node.Get<CameraRig>()!.View.Yaw - CameraView.Dungeon.Yaw, 20, 25); // the most that the camera turns
        input.IsRightDown = false;
        Wait(2);
        // Letting go of the right button also undoes the earlier move with the middle one.
        Assert.True(Vector2.Distance(stood, OnScreen(at)) < 2);
    }

    Expedition Enter(HeroControl control)
    {
        _game.Begin();
        _game.BeginAtOnce().Control = control;
        _game.EnterGame(1);
        Wait(1);
        return _game.Run!;
    }

    /// <summary>
    /// Time passes after each change, so a press and a release in a row reach the game as two
    /// events.
    /// </summary>
    void SetPointer(Vector2 at, bool down)
    {
        (_game.Input.Pointer, _game.Input.Down) = (at, down);
        Wait(0);
    }

    Vector2 OnScreen((int X, int Y) block) => HeadBars.WorldCameraOf(_game.Scene)!.ToScreen(GameMap.GetBlockPosition(block.X, block.Y)) is var point ? new(point.X, point.Y) : default;
}
