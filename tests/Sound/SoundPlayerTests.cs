/*
 * Plays small made-up sounds through a SoundPlayer and compares the mixed samples with numbers
 * that can be worked out by hand. Time passes only when a test mixes samples or calls Step, so a
 * second is Rate samples on each side. The sounds keep a constant level or rise with time, so a
 * single sample tells which sounds are heard, or how far one has come. Starting, stopping and
 * switching take a moment to fade, which is why many tests let samples pass before they look.
 */
using System.Collections.Concurrent;
using System.Numerics;

namespace Gloamhold.Tests;

public sealed class SoundPlayerTests
{
    const int Rate = Qoa.SampleRate;

    readonly Assets _assets = new();
    readonly SoundPlayer _sounds;

    public SoundPlayerTests()
    {
        _sounds = new SoundPlayer(_assets);
        // The sounds are added after the player was made, so it has to find them when they are
        // played. Constant levels simply add up: .1 and .2 at full volume give .3.
        AddSound("steady", Rate, _ => .1f);
        AddSound("rising", Rate, second => second); // a sample's value is its position in seconds
        AddSound("other", Rate, _ => .2f);
    }

    [Fact]
    public void A_loop_comes_round_without_a_gap()
    {
        const int Length = 12345; // ends in the middle of a block
        // Exactly 20 waves fit into Length, so the end meets the start, and a gap at the seam
        // would show as a wrong value.
        AddSound("hum", Length, second => .5f * MathF.Cos(MathF.Tau * 20 * second * Rate / Length));
        _sounds.Music.Volume = 1;
        _sounds.Music.Play("hum");
        NextSamples(Rate); // skips the fade-in
        float[] heard = NextSamples(3 * Length);
        for (int i = 0; i < heard.Length; i++)
        {
            // Neighbouring samples differ by at most .5 * 2π * 20 / 12345, about .005, so the
            // tolerance forgives a shift of three samples but no longer gap.
            float expected = .5f * MathF.Cos(MathF.Tau * 20 * (Rate + i - 1) / Length);
            Assert.Equal(expected, heard[i], .02f);
        }
    }

    [Fact]
    public void A_new_effect_takes_the_channel_that_was_used_longest_ago()
    {
        _sounds.Effects.Play("other");
        for (int i = 0; i < 4; i++)
        {
            _sounds.Effects.Play("steady");
            // Time must pass between the effects, because equal ones started at the same moment
            // count as one.
            NextSamples(Rate / 20);
        }
        Assert.Equal(.6f, NextSamples(1)[0], .01f);
        _sounds.Effects.Play("steady"); // the sixth sound on five channels
        _sounds.Interface.Play("steady");
        // "other" is the oldest and gives way, so five times .1 and .1 from the interface make .6.
        // Had a "steady" given way, the sum would be .7.
        Assert.Equal(.6f, NextSamples(4800)[^1], .01f);

        NextSamples(Rate);
        Assert.True(_sounds.Effects.Silent);
        Assert.Equal(0, NextSamples(100)[^1]);
    }

    [Fact]
    public void Playing_music_goes_on_when_started_again_and_equal_effects_at_once_sound_as_one()
    {
        _sounds.Music.Play("rising");
        NextSamples(Rate / 2);
        _sounds.Music.Play("rising");
        Assert.Equal(.5f, _sounds.Music.Position, .01f);

        _sounds.MusicOn = false;
        NextSamples(Rate);
        _sounds.Effects.Play("steady");
        _sounds.Effects.Play("steady");
        // Two separate sounds would give .2.
        Assert.Equal(.1f, NextSamples(100)[^1], .001f);

        NextSamples(Rate / 10);
        _sounds.Effects.Ring("steady"); // the last one is still playing
        Assert.Equal(.1f, NextSamples(100)[^1], .001f);
        // After this second the sound is over, so the next Ring has to start it anew instead of
        // leaving it alone.
        NextSamples(Rate);
        _sounds.Effects.Ring("steady");
        Assert.Equal(.1f, NextSamples(100)[^1], .001f);
    }

    [Fact]
    public void An_ambient_sound_goes_on_where_it_stopped_unless_another_has_played_since()
    {
        var air = _sounds.Ambience;
        air.Play("rising");
        NextSamples(Rate / 2);
        air.Stop();
        NextSamples(Rate);
        air.Play("rising");
        Assert.Equal(.5f, air.Position, .01f);

        // Another sound on the layer makes it forget the place of "rising", even though no sample
        // of it was mixed.
        air.Play("other");
        air.Stop();
        air.Play("rising");
        Assert.Equal(0, air.Position);
    }

    [Fact]
    public void A_tune_fades_although_the_next_one_begins_in_its_middle()
    {
        _sounds.Music.Play("other");
        NextSamples(Rate);
        _sounds.Music.Play("rising");
        _sounds.Music.Position = .5f;
        // Music plays at .3 of the full level here. The old tune still gives .2 * .3 = .06, while
        // the new one would already give .5 * .3 = .15.
        Assert.Equal(.2f * .3f, NextSamples(20)[^1], .001f);
        // The new tune lasts a second, so it has come round to about its middle again and gives
        // about .15, well above the .06 of the old one.
        Assert.InRange(NextSamples(Rate)[^1], .1f, .3f);
    }

    [Fact]
    public void No_frame_waits_for_a_tune_that_goes_on_in_its_middle()
    {
        // The task stands for a file that is still being read. A setter that waited for it would
        // never return, so it runs on a thread of its own and Join gives up after 20 seconds.
        var read = new TaskCompletionSource<byte[]>();
        var channel = new SoundChannel(fade: 0) { Volume = 1 };
        // A channel counts its position in samples, a layer in seconds. Without a fade the level
        // is right from the first sample.
        channel.Play(new("rising", read.Task), loops: true, pitch: 1, distanceVolume: 1, pan: 0, at: 0);
        var game = new Thread(() => channel.Position = Rate / 2) { IsBackground = true };
        game.Start();
        Assert.True(game.Join(TimeSpan.FromSeconds(20)));
        read.SetResult(_assets.Bytes("rising.qoa")!);
        float[] mix = new float[200];
        channel.Mix(mix);
        Assert.Equal(.5f, mix[^1], .01f);
    }

    [Fact]
    public void Much_at_once_is_loud_but_never_too_loud()
    {
        AddSound("loud", Rate, _ => .6f);
        // Three layers at .6 add up to 1.8, which the mix has to press below 1.
        foreach (var layer in new[] { _sounds.Effects, _sounds.Interface, _sounds.Steps })
            layer.Play("loud");
        Assert.InRange(NextSamples(Rate / 2)[^1], .9f, 1);
    }

    /// <summary>
    /// Position must advance equally whether the samples are mixed (true) or only Step is called
    /// (false).
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_loop_goes_on_from_the_place_that_it_is_given(bool heard)
    {
        var layer = _sounds.Steps;
        layer.Play("rising");
        Pass(.5f);
        Assert.Equal(.5f, layer.Position, .01f);

        layer.Position = .1f;
        Pass(.2f);
        Assert.Equal(.3f, NextSamples(9)[^1], .02f);

        layer.Stop();
        Pass(.2f);
        Assert.Equal((true, 0), (layer.Silent, layer.Position));
        Assert.Equal(0, NextSamples(1)[0]);

        void Pass(float seconds)
        {
            if (heard)
                NextSamples((int)(seconds * Rate));
            else
                _sounds.Step(seconds);
        }
    }

    [Fact]
    public void Switches_silence_their_layers_while_the_sounds_go_on()
    {
        _sounds.Music.Play("steady");
        _sounds.Steps.Play("other");
        NextSamples(Rate);
        _sounds.SoundOn = false;
        NextSamples(Rate);
        // Only the music is left, .1 * .3. The steps are muted but not stopped, so Silent stays
        // false below.
        Assert.Equal(.1f * .3f, NextSamples(1)[0], .001f);
        _sounds.MusicOn = false;
        NextSamples(Rate);
        Assert.Equal((0, false), (NextSamples(1)[0], _sounds.Steps.Silent));
        _sounds.SoundOn = true;
        NextSamples(Rate);
        Assert.Equal(.2f, NextSamples(1)[0], .01f);
    }

    [Fact]
    public void Unknown_and_damaged_sounds_change_nothing_and_are_logged_once()
    {
        var played = new List<(SoundLayer, string)>();
        var logged = new ConcurrentQueue<string>(); // other threads write to the log too
        Action<LogLine> listener = line => logged.Enqueue(line.Message);
        // Without its last 9 bytes the file is found but cannot be played, unlike "nothing", which
        // does not exist.
        _assets.Put("sounds/cut.qoa", _assets.Bytes("steady.qoa")![..^9]);
        _sounds.Played += (layer, name) => played.Add((layer, name));
        _sounds.Music.Play("steady");

        Log.Written += listener;
        foreach (string name in new[] { "nothing", "nothing", "cut", "cut" })
            _sounds.Music.Play(name);
        // The log is shared by all threads and outlives the test, so the listener has to be taken
        // off again.
        Log.Written -= listener;
        Assert.Equal([(_sounds.Music, "steady")], played);
        Assert.Equal(("steady", false), (_sounds.Music.Sound, _sounds.Music.Silent));
        Assert.Equal([1, 1], new[] { "nothing.qoa", "cut.qoa" }.Select(name => logged.Count(line => line.Contains(name))));
    }

    [Fact]
    public void The_place_of_a_sound_decides_its_volume_on_each_side()
    {
        _sounds.Listen(new Vector3(10, 0, 10), 90); // facing +x, so -z is on the right
        var (left, right) = VolumesAt(new Vector3(10, 0, 2));
        // The volumes are already rounded to two places, so more than .03 means at least .04: the
        // far ear still hears a good part.
        Assert.True(right > left && left > .03f);
        Assert.True(VolumesAt(new Vector3(60, 0, 10)).Left is > .01f and < .05f);
        Assert.Equal((.1f, .1f), VolumesAt(new Vector3(12, 0, 10)));

        (float Left, float Right) VolumesAt(Vector3 place)
        {
            // The previous sound has to fade out completely first, or it would be added to the
            // measured one.
            _sounds.Effects.Stop();
            NextSamples(Rate);
            _sounds.Effects.Play("steady", place);
            float[] mix = new float[2000];
            _sounds.Mix(mix);
            return (MathF.Round(mix[^2], 2), MathF.Round(mix[^1], 2));
        }
    }

    void AddSound(string name, int length, Func<float, float> wave)
    {
        short[] samples = new short[2 * length];
        // Both sides get the same samples, so a difference between them comes from the player. The
        // wave must stay within -1 and 1 to fit into a short.
        for (int i = 0; i < length; i++)
            samples[2 * i] = samples[2 * i + 1] = (short)(wave((float)i / Rate) * short.MaxValue);
        _assets.Put($"sounds/{name}.qoa", Qoa.Pack(samples));
    }

    /// <summary>Returns the next samples of the left channel.</summary>
    float[] NextSamples(int length)
    {
        float[] mix = new float[2 * length];
        _sounds.Mix(mix);
        return [.. mix.Where((_, i) => i % 2 == 0)];
    }
}
