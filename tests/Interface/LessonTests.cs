/*
 * Plays the game frame by frame and checks when a lesson appears in uiHelp, when it counts as
 * learned, and how it gives way to fights, taps and other windows. A test prepares the hero,
 * enters a layer or opens a window, lets time pass with Wait or PlayUntil, and then reads
 * IsTrigger for a lesson on show and IsLearn for one that is done. The hero's _uLearnFlag has one
 * bit per lesson, and tests about a single lesson set the other bits so that no other can come
 * first. xUnit builds a new instance for each case, so the constructor starts the game anew.
 */
using System.Numerics;

namespace Gloamhold.Tests;

/// <summary>Lessons come once, when they help, and never block the player.</summary>
[Collection("game")]
public sealed class LessonTests : GameTests
{
    const int PotionLesson = 5, PointsLesson = 10, PetFoodLesson = 33, DuskLesson = 51, MineLesson = 53;
    const uint WholeMap = 67010; // the advantage that reveals every layer

    readonly uiHelp _help;

    public LessonTests()
    {
        _game.BeginAtOnce();
        _help = _game.Windows.Show<uiHelp>();
    }

    /// <summary>
    /// Asked of the game on each use rather than kept, so tests that call Begin again still work on
    /// the game's current player.
    /// </summary>
    Player Hero => _game.GetPlayer()!;

    [Fact]
    public void Each_lesson_has_its_own_bit_in_the_save_a_text_and_a_target()
    {
        _game.Windows.Of<uiNotify>();
        // An id is a bit position in a 64-bit flag. A duplicate or an id of 64 would make this
        // count smaller than the number of lessons.
        Assert.Equal(Lessons.All.Length, Lessons.All.DistinctBy(static lesson => lesson.Id).Count(static lesson => lesson.Id is >= 0 and < 64));
        foreach (var lesson in Lessons.All)
        {
            Assert.NotEmpty(_game.Data.GetHelpText((uint)lesson.Id));
            Assert.True(lesson.GamepadText is null || _game.Texts.Find(lesson.GamepadText) is not null, lesson.GamepadText);
            var place = _game.Windows.Of(lesson.Window).Root;
            Assert.True(lesson.TargetPath is null || _game.Canvas.Find(lesson.TargetPath) is not null, lesson.TargetPath);
            Assert.True(lesson.TargetWindow is null || LeadsTo(place, lesson.TargetWindow), $"There is no way from {lesson.Window.Name} to {lesson.TargetWindow?.Name}.");
        }

        // Searches the node and, depth first, its children for a Door to the wanted window. A
        // lesson that names a target window must have such a door somewhere in its own window.
        static bool LeadsTo(Node place, Type window) => place.Get<Door>()?.Window == window || place.Children.Any(child => LeadsTo(child, window));
    }

    [Fact]
    public void A_fight_waits_for_the_potion_but_not_for_ever()
    {
        Hero._uLearnFlag = ~(1ul << PotionLesson); // the hero knows all lessons but this one
        _game.EnterGame(1);
        // Only a foe with a path from the hero will do, or the walk would never lead to a fight.
        var foe = _game.Run!.Map.Blocks.First(block => block.IsGuarded && _game.Run.Map.FindPath(_game.Run.At, (block.X, block.Y)) is not null);
        _game.Run.Go(foe.X, foe.Y);
        PlayUntil(() => _game.Run.Fight is not null);
        // AddHp takes a difference, so target minus current health sets an exact value. With 300
        // of 300 this adds 100 - 300 = -200 and leaves 100.
        Hero.AddHp(Hero.GetMaxHp() / 3 - Hero.GetHp());
        Wait(.5f);
        Assert.False(_game.IsHeldByLesson); // the hero still has too much health for the lesson
        // A fifth is low enough for the lesson and a third is not, so the limit lies between the
        // two.
        Hero.AddHp(Hero.GetMaxHp() / 5 - Hero.GetHp());
        var rune = _game.Data.GetStatusData(MapLevelConfig.FirstRune)!;
        // The explanation is opened before the lesson so that the test can check below that it is
        // still there afterwards.
        _game.Windows.Of<uiGame>().Explain(rune);
        PlayUntil(() => _game.IsHeldByLesson);
        Wait(1); // a blow that has already begun still lands
        long health = Hero.GetHp();
        Wait(5);
        // After five more seconds the lesson is still on show and already learned, while the
        // hero's health has not changed, so the fight really stands still.
        Assert.Equal((true, health, true), (_help.IsTrigger(), Hero.GetHp(), Hero.IsLearn(PotionLesson)));
        // No tap is sent here: the hold has to end by itself.
        PlayUntil(() => !_game.IsHeldByLesson);
        Assert.Equal((false, true), (_help.IsTrigger(), _game.Run.Fight is not null));
        Assert.Contains(_game.Windows.Of<uiGame>().Root.VisibleParts(), part => part.Text == rune.getName()); // the lesson has covered it
        PlayUntil(() => Hero.GetHp() != health || _game.Run.Fight is null); // the hero may win without another wound
        Assert.False(_game.IsHeldByLesson); // the lesson comes only once
    }

    [Fact]
    public void A_hero_who_first_falls_on_a_deep_layer_gets_the_lesson_on_falling_too()
    {
        const int FallLesson = 28;
        Hero._uLearnFlag = ~(1ul << FallLesson);
        // The hero must have reached layer 31 already, so that this first fall happens deep down
        // and not on an early layer.
        Hero._uMaxMapLevel.data = 31;
        _game.EnterGame(31);
        Wait(.5f);
        Hero.AddHp(-Hero.GetMaxHp());
        PlayUntil(() => Hero.IsLearn(FallLesson));
    }

    [Fact]
    public void The_text_of_a_lesson_does_not_move_with_its_target()
    {
        const int HurtLesson = 27;
        Hero._uLearnFlag = ~(1ul << HurtLesson);
        _game.EnterGame(1);
        Hero.AddHp(Hero.GetMaxHp() / 5 - Hero.GetHp());
        PlayUntil(_help.IsTrigger);
        // The part with the skin "tip" carries the words. The pointer may follow its target, but
        // this part has to keep its height for all 60 frames.
        var words = _help.Root.AllParts().First(static part => part.Skin == "tip");
        float height = words.WorldPosition.Y;
        for (int frame = 0; frame < 60; frame++)
        {
            _game.Frame(Frame);
            Assert.Equal(height, words.WorldPosition.Y, .1f);
        }
    }

    [Fact]
    public void A_hint_lies_above_the_text_of_a_lesson()
    {
        const int GearLesson = 15;
        Hero._uLearnFlag = ~(1ul << GearLesson);
        _game.EnterGame(1);
        var notes = _game.Windows.Show<uiNotify>();
        // A new item of gear gives the lesson its occasion.
        notes.AddNewItem(Hero.GetItemPackage().CreateNewItem(101001, 1, out _)!);
        PlayUntil(_help.IsTrigger);
        _game.Windows.HintText("@tapToWalk");
        Wait();
        var (hint, words) = (BoxOf(notes), BoxOf(_help));
        // Y is the lower edge and heights grow upwards, so the hint must begin where the words end
        // or higher.
        Assert.True(hint.Y >= words.Top, $"{hint} lies over {words}.");

        static Box BoxOf(uiGameWnd window) => window.Root.AllParts().First(static part => part.Skin == "tip").Box;
    }

    [Fact]
    public void A_tap_beside_it_ends_a_lesson_and_does_what_it_was_meant_for()
    {
        // Unspent attribute points are what the lesson in uiPlayerInfo is about.
        Hero._uLeaveAttrPoints.data = 4;
        _game.Windows.Show<uiPlayerInfo>();
        PlayUntil(_help.IsTrigger);
        _game.Windows.Hide(_game.Windows.Of<uiPlayerInfo>());
        Wait(.5f);
        // Closing the window ends the lesson at once, but one cut short does not count as learned
        // and may come again.
        Assert.Equal((false, false), (_help.IsTrigger(), Hero.IsLearn(PointsLesson))); // the lesson was too short to be read

        _game.Windows.Show<uiPlayerInfo>();
        PlayUntil(() => Hero.IsLearn(PointsLesson));
        // This single tap has two effects: it ends the lesson, which is learned by now, and it
        // still reaches the button beneath.
        Tap(_game.Windows.ButtonTo(typeof(uiBackPackage), _game.Windows.Of<uiPlayerInfo>())!.Box.Centre);
        Assert.Equal((true, false), (_game.Windows.IsOpen<uiBackPackage>(), _help.IsTrigger()));
        _game.Windows.Hide(_game.Windows.Of<uiBackPackage>());
        Wait(2);
        Assert.False(_help.IsTrigger());
    }

    /// <summary>
    /// Unlike a lesson cut short by closing its window, this one is learned straight away, without
    /// the reading time, because the player pressed the very button it points at.
    /// </summary>
    [Fact]
    public void A_player_who_does_what_a_lesson_says_has_learned_it()
    {
        Hero._uLeaveAttrPoints.data = 4;
        _game.Windows.Show<uiPlayerInfo>();
        PlayUntil(_help.IsTrigger);
        Tap(((Widget)_game.Canvas.Find("uiPlayerInfo/Point0/add")!).Box.Centre);
        Assert.True(Hero.IsLearn(PointsLesson));
    }

    [Fact]
    public void A_tap_on_the_chest_completes_the_lesson_about_chests()
    {
        const int ChestLesson = 6;
        Hero._uLearnFlag = ~(1ul << ChestLesson);
        _game.Begin();
        _game.EnterGame(1);
        var (run, map) = (_game.Run!, _game.Run!.Map);
        // With the foes beaten, no fight can interrupt the walk to the chest. ToArray fixes the
        // list first, since OnBeaten changes the blocks that the filter looks at.
        foreach (var foe in map.Blocks.Where(static block => block.IsGuarded).ToArray())
            map.OnBeaten(Hero, foe);
        var chest = map.Blocks.First(static block => block.Kind == eBlockFuncType.eBFTypeChest);
        run.Go(chest.X, chest.Y);
        PlayUntil(_help.IsTrigger);
        // The chest stands in the 3D scene, so its place, raised to a height of 0.8, is projected
        // through the world camera to find where to tap.
        var top = HeadBars.WorldCameraOf(_game.Scene)!.ToScreen(GameMap.GetBlockPosition(chest.X, chest.Y) with { Y = .8f });
        Tap(new(top.X, top.Y));
        Assert.True(Hero.IsLearn(ChestLesson));
    }

    /// <summary>
    /// Walks to the reachable places exactly five steps from each elite foe, counted as |dx| +
    /// |dy|, for example 3 across and 2 down. From some of them the foe is outside the picture, and
    /// there the lesson must stay away rather than point beyond the canvas.
    /// </summary>
    [Fact]
    public void A_lesson_points_at_no_foe_outside_the_picture()
    {
        const int EliteLesson = 16;
        Hero._uMaxMapLevel.data = 7;
        _game.Begin();
        _game.EnterGame(7);
        var (run, map) = (_game.Run!, _game.Run!.Map);
        foreach (var foe in map.Blocks.Where(static block => block.IsGuarded && block.Kind != eBlockFuncType.eBFTypeMonsterElite).ToArray())
            map.OnBeaten(Hero, foe);
        var pointer = _help.Root.AllParts().First(static part => part.Icon == "pointer");
        int told = 0;
        foreach (var foe in map.Blocks.Where(static block => block.IsGuarded).ToArray())
            foreach (var place in map.Blocks.Where(block => Math.Abs(block.X - foe.X) + Math.Abs(block.Y - foe.Y) == 5 && map.IsReachableWithoutFight(run.At, (block.X, block.Y))).ToArray())
            {
                // With all bits set no lesson can come during the walk. The bit is cleared only
                // after the wait, so the lesson is judged from this place and not from somewhere
                // along the way.
                Hero._uLearnFlag = ulong.MaxValue;
                run.Go(place.X, place.Y);
                PlayUntil(() => !run.IsWalking);
                Wait(9); // lessons on a layer are 8 seconds apart
                Hero._uLearnFlag = ~(1ul << EliteLesson);
                Wait(.5f);
                told += _help.IsTrigger() ? 1 : 0;
                Assert.True(!_help.IsTrigger() || Canvas.Bounds.Has(new(pointer.WorldPosition.X, pointer.WorldPosition.Y)), $"He doesn't see {(foe.X, foe.Y)} from {(place.X, place.Y)}.");
            }
        // Without this the test would also pass if the lesson never came at all.
        Assert.NotEqual(0, told);
    }

    [Fact]
    public void Nobody_is_sent_down_through_a_locked_door()
    {
        const int WayDownLesson = 26;
        Hero._uLearnFlag = ~(1ul << WayDownLesson);
        Hero._uMaxMapLevel.data = 3;
        _game.EnterGame(3);
        var (run, map) = (_game.Run!, _game.Run!.Map);
        var portal = map.Blocks.Single(static block => block.Kind == eBlockFuncType.eBFTypeTransformPort);
        // A free block at most four steps from the portal, reachable without a fight, so that the
        // foe with the key is still alive on arrival.
        var beside = map.Blocks.First(block => map.IsFree((block.X, block.Y)) && Math.Abs(block.X - portal.X) + Math.Abs(block.Y - portal.Y) < 5 && map.IsReachableWithoutFight(run.At, (block.X, block.Y)));
        run.Go(beside.X, beside.Y);
        PlayUntil(() => !run.IsWalking);
        // Longer than the 8 seconds between lessons on a layer, so a missing lesson cannot be put
        // down to that pause.
        Wait(9);
        // IsWayOpen is already true here, so it is not enough to bring the lesson; that takes the
        // beaten foes below.
        Assert.Equal((true, false), (map.IsWayOpen, _help.IsTrigger()));
        foreach (var foe in map.Blocks.Where(static block => block.IsGuarded).ToArray())
            map.OnBeaten(Hero, foe); // one of the foes drops the key
        PlayUntil(_help.IsTrigger);
    }

    [Theory]
    [InlineData(MineLesson, 4, 0, true)]
    [InlineData(MineLesson, 5, 0, false)] // the mine is on layer 4
    [InlineData(DuskLesson, 21, 0, true)]
    [InlineData(DuskLesson, 21, WholeMap, false)]
    public void What_is_said_of_a_layer_is_true_there(int lesson, uint layer, uint advantage, bool said)
    {
        Hero._uLearnFlag = ~(1ul << lesson);
        Hero.OwnMine(4, (uint)eMineType.eMineIron);
        // Zero stands for no advantage in the cases above.
        if (advantage > 0)
            Hero.GetRoleRight().AddRight(advantage, _eRightEvent.Ever);
        _game.EnterGame(layer);
        // Ten seconds must cover both the lesson's arrival and its reading time, because the check
        // is on IsLearn and not on IsTrigger.
        Wait(10);
        Assert.Equal(said, Hero.IsLearn(lesson));
    }

    [Fact]
    public void A_lesson_interrupted_by_a_fight_is_shown_again_after_it()
    {
        const int LevelLesson = 9;
        Hero._uLearnFlag = ~(1ul << LevelLesson);
        Hero._uLeaveAttrPoints.data = 4;
        _game.EnterGame(1);
        PlayUntil(_help.IsTrigger);
        Wait(1.5f);
        var foe = _game.Run!.Map.Blocks.First(static block => block.IsGuarded);
        // Starts the fight directly, without walking to the foe, so that it falls in the middle of
        // the lesson.
        _game.Run.Map.OnEnter(Hero, foe, bRealEnter: false);
        Wait(.1f);
        // A second and a half on show is too short to count as learned, which is why the lesson
        // may return after the fight.
        Assert.Equal((false, false), (_help.IsTrigger(), Hero.IsLearn(LevelLesson)));
        Assert.NotNull(_game.Run.Fight);
        PlayUntil(() => _game.Run.Fight is null);
        PlayUntil(() => Hero.IsLearn(LevelLesson));
    }

    [Fact]
    public void A_lesson_ends_before_a_fight_begins()
    {
        const int LevelLesson = 9;
        Hero._uLearnFlag = ~(1ul << LevelLesson);
        _game.EnterGame(1);
        var (run, foe, told) = (_game.Run!, FindReachableFoe(), false);
        run.Go(foe.X, foe.Y);
        PlayUntil(() => Math.Abs(run.At.X - foe.X) + Math.Abs(run.At.Y - foe.Y) < 4);
        // Given only when the foe is less than four steps away, so that the lesson comes up just
        // before the fight.
        Hero._uLeaveAttrPoints.data = 4;
        while (run.Fight is null)
        {
            // Read before the frame runs, so at the end told holds the state just before the fight
            // began. Read after it, told would already show the lesson gone.
            told = _help.IsTrigger();
            _game.Frame(Frame);
        }
        Assert.Equal((true, false), (told, _help.IsTrigger()));
    }

    [Fact]
    public void A_hero_who_comes_home_soon_gets_a_lesson_there()
    {
        Hero._sName = "Add";
        Hero._uLeaveAttrPoints.data = 4;
        Hero._uMaxMapLevel.data = 3;
        _game.Begin();
        PlayUntil(() => _game.Windows.Of<uiHome>().Loaded);
        _game.Windows.Of<uiHome>().Enter();
        _game.EnterGame(3);
        // A lesson on the layer comes first, so the one at home follows it closely and would be
        // held back by the longer pause of the town.
        PlayUntil(_help.IsTrigger);
        _game.LeaveGame(bDead: false);
        Wait(3);
        Assert.True(_help.IsTrigger()); // sooner than other lessons in the town, which are 30 seconds apart
    }

    /// <summary>
    /// Both cases reach the same state with a tower level of 0. Only the earlier visit to
    /// uiTowerPve differs, so the game has to remember the visit itself and cannot go by the level.
    /// </summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_player_who_has_seen_the_tower_gets_no_lesson_on_it_the_next_day(bool been, bool told)
    {
        const int TowerLesson = 55;
        Hero._sName = "Add";
        Hero._uLearnFlag = ~(1ul << TowerLesson);
        _game.Begin();
        PlayUntil(() => _game.Windows.Of<uiHome>().Loaded);
        _game.Windows.Of<uiHome>().Enter();
        Wait(4);
        // Raised only after the hero is at home.
        Hero._uMaxMapLevel.data = 30;
        if (been)
            _game.Windows.Show<uiTowerPve>();
        Hero._uTowerPVELev.data = 0; // the tower starts again every day
        _game.Windows.CloseDialogs();
        ((Button)_game.Canvas.Find("uiHome/Games")!).Clicked!();
        _game.Windows.Changed();
        Wait(2);
        Assert.Equal(told, _help.IsTrigger());
    }

    [Fact]
    public void Nana_brings_the_first_food_once()
    {
        Hero.OnGetPet(_game.Data._arrPetData[0]._id);
        _game.Windows.Show<uiPet>();
        Wait(2);
        Assert.False(_help.IsTrigger()); // first the pet moves in
        _game.Windows.Hide(_game.Windows.Of<uiPet>());
        // Clears the pet's arrival, which held the lesson back above, so that the next visit is
        // free for the gift of food.
        Hero.Newcomers.Clear();
        long food = Hero.GetPetFood();
        // The first visit brings 300 food and the second must add nothing, so both expect the same
        // total.
        for (int visit = 0; visit < 2; visit++)
        {
            var den = _game.Windows.Show<uiPet>();
            Wait(2);
            // The ">" before and the space after the number keep a longer one from matching: ">300
            // " is not found in ">1300 ".
            Assert.Contains(den.Root.VisibleParts(), part => part.Text.Contains($">{food + 300} ")); // without another click
            _game.Windows.Hide(den);
            Assert.Equal((true, food + 300), (Hero.IsLearn(PetFoodLesson), Hero.GetPetFood()));
        }
    }

    /// <summary>
    /// Presses and releases at one point, with a frame for each, since the game reads the pointer
    /// once per frame and a press without a release would leave it held down.
    /// </summary>
    void Tap(Vector2 at)
    {
        foreach (bool down in (ReadOnlySpan<bool>)[true, false])
        {
            (_game.Input.Pointer, _game.Input.Down) = (at, down);
            _game.Frame(Frame);
        }
    }
}
