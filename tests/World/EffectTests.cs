/*
 * Plays effects described in text and checks when they end, then feeds the reader faulty text. The
 * constructor loads two effects, one finite and one endless, and xUnit runs it anew for each case,
 * so no scene or clock setting carries over. Time passes only through the scene's steps.
 */
using System.Text;

namespace Gloamhold.Tests;

public class EffectTests
{
    const string Effects = """
        effect hit          # ends by itself
          light 60C0FF 1.4 3.6 for .2
          glow count 5 life .3...5 speed 1..2
          star delay .5 life .25 rate 20 for .5
        effect ring
          ring flat size 2
          glow rate 10 life .5
        """;

    readonly Scene _scene = new();
    readonly EffectLibrary _library;

    public EffectTests()
    {
        var assets = new Assets();
        assets.Put("effects/test.txt", Encoding.UTF8.GetBytes(Effects));
        _library = new(assets);
    }

    [Theory]
    [InlineData(1 / 60f)]
    [InlineData(.25f)] // dropped frames
    public void An_effect_ends_by_itself(float frame)
    {
        var effect = _library.Play("hit", _scene.Root);
        float before = effect.Remaining;
        // The star lasts longest: delay .5, then .5 of appearing, then a last life of .25, which
        // makes 1.25 seconds.
        Assert.InRange(before, 1.2f, 1.3f);
        while (effect.Age < 1)
            _scene.Step(frame);
        Assert.InRange(effect.Remaining, .001f, .3f);
        Assert.False(effect.Gone);
        for (float time = 0; time < 1; time += frame)
            _scene.Step(frame);
        Assert.Equal((true, 0), (effect.Gone, _scene.Root.Children.Count));
    }

    [Theory]
    [InlineData(10, .1f)]
    [InlineData(172_800, 1 / 144f)] // a fast screen, and a game that was left open for two days
    public void An_endless_effect_stays_until_it_is_stopped(float seconds, float frame)
    {
        var effect = _library.Play("ring", _scene.Root);
        // Each step now covers 10 seconds of game time, so two days take 17,280 steps instead of
        // some 25 million.
        _scene.Clock.Scale = 10 / frame;
        Pass(seconds / 10, 1);
        _scene.Clock.Scale = 1;
        Assert.True(float.IsPositiveInfinity(effect.Remaining));
        effect.Stop();
        // The ring has no end of its own, but glows already out may live up to .5 seconds more.
        Assert.InRange(effect.Remaining, .1f, .5f);
        Pass(1, frame);
        Assert.True(effect.Gone);

        void Pass(float time, float step)
        {
            // Time counts down by step while the scene gets frame; they differ only while the
            // clock is scaled.
            for (; time > 0; time -= step)
                _scene.Step(frame);
        }
    }

    [Theory]
    [InlineData("effect a\n  glow siez 3", 2, "an effect knows no \"siez\"")]
    [InlineData("effect a\n\n  fog size 3", 3, "there is no effect picture \"fog\"")]
    [InlineData("effect a\n  glow size x", 2, "\"x\" is no number")]
    [InlineData("effect a\n  glow rate 5", 2, "what appears by a rate needs a life")]
    [InlineData("glow size 3", 1, "\"glow\" belongs to no effect")]
    public void A_wrong_line_is_named(string text, int line, string what)
    {
        var fault = Assert.Throws<TextFault>(() => EffectKind.Read(text));
        Assert.Equal((line, what), (fault.Line, fault.What));
    }
}
