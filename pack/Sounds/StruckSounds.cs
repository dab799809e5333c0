namespace Gloamhold.Pack;

/// <summary>The sounds of struck objects such as bells. Each is a sum of pure tones, its modes.</summary>
static class StruckSounds
{
    /// <summary>The pitch, strength and length of a mode, relative to the object's main tone.</summary>
    public readonly record struct Mode(float Pitch, float Strength, float Ring);

    static readonly Dictionary<string, Mode[]> _things = new()
    {
        ["bar"] = [new(1, 1, 1), new(2.756f, .45f, .45f), new(5.404f, .25f, .2f), new(8.933f, .12f, .1f)],
        ["wood"] = [new(1, 1, 1), new(3.98f, .35f, .3f), new(9.4f, .15f, .12f)],
        ["block"] = [new(1, 1, 1), new(1.51f, .5f, .7f), new(2.57f, .5f, .5f), new(4.2f, .25f, .3f)],
        ["bell"] =
        [
            new(.5f, .35f, 1.3f), new(1, 1, 1), new(1.002f, .6f, .9f), new(1.19f, .5f, .8f),
            new(1.5f, .3f, .5f), new(2, .7f, .6f), new(2.52f, .25f, .35f), new(3.01f, .3f, .3f),
        ],
        ["glass"] = [new(1, 1, 1), new(1.003f, .5f, .95f), new(2.32f, .5f, .7f), new(4.25f, .35f, .45f), new(6.63f, .2f, .25f)],
        ["coin"] = [new(1, .8f, 1), new(1.73f, 1, .9f), new(2.33f, .8f, .8f), new(3.91f, .5f, .5f), new(4.11f, .5f, .45f), new(6.3f, .3f, .3f)],
        ["plate"] =
        [
            new(1, .7f, 1), new(1.47f, 1, .9f), new(2.09f, .8f, .85f), new(2.56f, .9f, .7f),
            new(3.39f, .7f, .6f), new(4.08f, .6f, .5f), new(4.92f, .5f, .4f), new(6.03f, .4f, .3f),
        ],
        ["skin"] = [new(1, 1, 1), new(1.593f, .6f, .7f), new(2.135f, .4f, .55f), new(2.295f, .35f, .5f), new(2.653f, .25f, .4f), new(2.917f, .2f, .35f)],
        ["kettle"] = [new(1, 1, 1), new(1.504f, .7f, .9f), new(1.98f, .45f, .7f), new(2.44f, .3f, .55f), new(2.9f, .2f, .4f)],
    };

    /// <summary>Returns the modes of a struck object; empty for any other source.</summary>
    public static Mode[] Modes(string thing) => _things.GetValueOrDefault(thing, []);
}
