/*
 * Checks the timing of the hero's animations and how his model is put together with ride, skin and
 * weapon. The constructor places the model under a node of the arena's scene, and the tests start
 * clips with PlayAnim. The scene moves only when it is stepped, either by Pass or by a loop of the
 * test, so the durations are game time and don't depend on the speed of the machine.
 */
using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

/// <summary>The hero's model, whose animations decide when his blows land.</summary>
[Collection("game")]
public sealed class HeroModelTests : IDisposable
{
    readonly Arena _arena = new(GameAssets.All);
    readonly Node _place;

    public HeroModelTests()
    {
        _place = new("hero", _arena.Game.Scene.Root);
        _arena.Hero.CreateModel(_place, showSkin: false);
    }

    Player Hero => _arena.Hero;

    public void Dispose() => _arena.Dispose();

    [Theory]
    [InlineData(1000, .2f, .7f)]
    [InlineData(200, .02f, .2f)] // faster blows have a shorter animation
    public void A_blow_lands_when_its_clip_says_so(int interval, float from, float to)
    {
        Arena.Set(Hero, eRoleAttr.eRAAttackSpeedMS, interval);
        Hero.PlayAnim("ATTACK");
        // The loop ends with the first loss of health. If no blow lands, it gives up at about 3
        // seconds, which is outside both ranges.
        float passed = 0;
        for (; _arena.Foe.GetHp() == 10000 && passed < 3; passed += .01f)
            _arena.Game.Scene.Step(.01f);
        Assert.InRange(passed, from, to);
        // Another second passes before the damage is checked, so a second blow from the same clip
        // would show. An interval of 1000 leaves 9900 health, and 200 leaves 9980.
        Pass(1);
        Assert.Equal(10000 - interval / 10, _arena.Foe.GetHp()); // faster blows do less damage
    }

    [Fact]
    public void A_frozen_hero_does_not_strike_and_a_fallen_one_stays_down()
    {
        int fallen = 0;
        Hero.Fallen += () => fallen++;
        Hero.OnFreeze(true);
        Hero.PlayAnim("ATTACK");
        Pass(2);
        Assert.Equal(10000, _arena.Foe.GetHp());
        Hero.AddHp(-10000);
        // The fall is not announced at the moment of death but only after the scene has moved on.
        Assert.Equal(0, fallen);
        Pass(9);
        Assert.Equal(1, fallen);
        Hero.Relive();
        Pass(3);
        Assert.Equal((10000, 1), (Hero.GetHp(), fallen));
    }

    [Fact]
    public void The_clip_of_a_kick_is_played_to_its_end()
    {
        Hero.SetAttackTarget(null);
        Hero.PlayAnim("ATTACKTHING");
        // Asked for while the kick still runs, so it has to wait for the end of that clip.
        Hero.PlayAnim("IDLE");
        var animator = Hero._objModel!.Get<Figure>()!.Animator;
        Pass(.1f);
        Assert.Equal("ATTACKTHING", animator.State);
        Pass(2);
        // Only the beginning is compared, which accepts both IDLE and IDLENOWEAPON.
        Assert.StartsWith("IDLE", animator.State);
    }

    [Fact]
    public void After_his_victory_dance_the_hero_stands_at_ease()
    {
        Hero.PlayAnim("IDLE"); // the stance for a fight
        Hero.SetAttackTarget(null);
        Hero.PlayAnim("DANCE");
        Pass(4);
        Assert.Equal("IDLENOWEAPON", Hero._objModel!.Get<Figure>()!.Animator.State);
    }

    [Fact]
    public void The_hero_sits_on_his_ride_and_falls_off_when_he_dies()
    {
        _arena.DefineRide(3, "meadowram");
        Assert.True(Hero.OnGetRide(3));
        // Looked up before the hero mounts, because the model then moves from here to the seat of
        // the ride.
        var model = Hero.GetTransform()!.Find("player")!;
        Hero.ShowRide(true);
        Assert.Equal("hero/meadowram/sit", model.Parent!.Path);
        Hero.PlayAnim("IDLE");
        Hero.PlayAnim("RUN");
        Pass(.1f);
        // The rider keeps his sitting clip while the ride does the running.
        Assert.Equal(("RIDE", "RUN"), (model.Get<Figure>()!.Animator.State, _place["meadowram"].Get<Figure>()!.Animator.State));
        Hero.AddHp(-10000); // a dead hero falls off his ride
        Pass(.1f);
        // The model is back at its old place, and as the only child there, so the ride is gone.
        Assert.Equal((_place, 1), (model.Parent, _place.Children.Count));
        Hero.Destory();
        Pass(.1f);
        Assert.Empty(_place.Children);
        Hero.PlayAnim("IDLE"); // does nothing without a model
    }

    [Fact]
    public void The_hero_still_holds_his_weapon_when_he_tries_on_a_skin()
    {
        const int Blade = 111001, Weapon = (int)UIEquipmentType.eEquipWeapon;
        _arena.Put("@item", Row("item", ("id", $"{Blade}"), ("kind", $"{(int)eItemType.eItemTypeEquip}"), ("slot", $"{Weapon}"), ("model", "weapon1"), ("stack", "1")));
        _arena.Put("@skin", Row("skin", ("id", "2"), ("model", "skin2")));
        Assert.True(ItemData.Load(_arena.Data._arrItemData) && SkinData.Load(_arena.Data._dicSkinData));
        Hero._curSkin.data = 2;
        Assert.False(HoldsWeapon());
        Assert.NotNull(Hero.GetEquipPackage().CreateNewItem(Blade, 1, out _, Weapon));
        Assert.True(HoldsWeapon());

        // Builds the model again on each call, so that it reflects what the hero wears by then.
        // The skin must stay the same in both cases; only the weapon may differ.
        bool HoldsWeapon()
        {
            Hero.CreateModel(_place, showSkin: true);
            Hero.OnEnterFighting();
            Pass(.1f);
            var figure = Hero._objModel!.Get<Figure>()!;
            Assert.Equal("skin2", figure.Model);
            return figure.Meshes.Count > 0 && Hero.GetTransfromNode("weaponfx"); // the node at which a blade glows
        }
    }

    /// <summary>
    /// Moves the scene on in steps of .02 seconds, so Pass(.1f) takes about five. The last step may
    /// go slightly past the given time.
    /// </summary>
    void Pass(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += .02f)
            _arena.Game.Scene.Step(.02f);
    }
}
