namespace Gloamhold.Tests;

/// <summary>The game's own assets from the last build.</summary>
static class GameAssets
{
    static readonly Lazy<Assets> _all = new(Open);

    public static Assets All => _all.Value;

    /// <summary>Opens the assets for a single test, which can add its own.</summary>
    public static Assets Open() => Assets.Open(Path.Combine(AppContext.BaseDirectory, "../../../../build/gloamhold.bundle"));

    /// <summary>Loads the fonts for a single test, because only one thread can use them.</summary>
    public static Fonts Fonts() => Engine.Fonts.Load(name => All.Bytes(name));
}
