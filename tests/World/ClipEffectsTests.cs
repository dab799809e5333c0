/*
 * Plays clips of real models and checks the effects, trails, sounds and shaking that ClipEffects
 * adds to them at certain moments. The times passed to Pass are chosen to fall before or after
 * those moments, so they depend on the clips. All figures of a test share one SoundPlayer, and
 * _heard collects the names it plays.
 */
namespace Gloamhold.Tests;

public class ClipEffectsTests
{
    readonly Scene _scene = new();
    readonly WorldLibrary _library = new(GameAssets.All);
    readonly SoundPlayer _sounds = new(GameAssets.All);
    readonly List<string> _heard = [];

    public ClipEffectsTests() => _sounds.Played += (_, name) => _heard.Add(name);

    [Fact]
    public void A_dragon_spits_fire_until_its_effect_ends()
    {
        var dragon = AddFigure("dragon");
        dragon.Animator.Play("ATTACK1");
        _scene.Pass(.5f);
        // Keeps hold of the effect itself, so that its end can still be seen after it has left the
        // dragon.
        var fire = dragon.Node["MOUTH/breath"].Get<Effect>()!;
        dragon.Node.Call("StopFX", 0);
        _scene.Pass(.6f);
        Assert.True(fire.Gone);
    }

    [Fact]
    public void A_blade_leaves_a_trail_only_while_it_strikes()
    {
        var hero = AddFigure("hero");
        hero.Animator.Play("ATTACK1");
        _scene.Pass(.25f);
        var trail = hero.Socket("WEAPON").Get<WeaponTrail>()!;
        Assert.True(trail.IsDrawing);
        _scene.Pass(.2f);
        Assert.False(trail.IsDrawing);

        hero.Animator.Play("ATTACK1");
        _scene.Pass(.25f);
        // Another clip cuts the blow short, and the trail has to end with it.
        hero.Animator.Play("BEAT");
        _scene.Pass(.1f);
        Assert.False(trail.IsDrawing);
    }

    [Fact]
    public void A_fall_is_heard_and_a_heavy_landing_shakes_the_camera()
    {
        var rig = new Node("camera", _scene.Root).Add(new CameraRig());
        rig.Node.Add(new Camera());
        AddFigure("skeleton").Animator.Play("DEATH");
        AddFigure("slime").Animator.Play("ATTACK2");
        _scene.Pass(.55f);
        // Single also demands that the two clips together play no second sound.
        Assert.Equal((true, "fall"), (rig.Shaking, Assert.Single(_heard)));
    }

    Figure AddFigure(string model)
    {
        var figure = new Node(model, _scene.Root).Add(new Figure(_library.Models, model));
        figure.Node.Add(new ClipEffects(_library, _sounds));
        return figure;
    }
}
