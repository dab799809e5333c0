namespace Gloamhold.Tests;

/// <summary>The game's own assets, as the build packed them.</summary>
static class GameAssets
{
    static readonly Lazy<Assets> _all = new(() => Assets.Open(Path.Combine(AppContext.BaseDirectory, "../../../../build/gloamhold.bundle")));

    public static Assets All => _all.Value;

    /// <summary>Fonts of a test's own: they are for one thread at a time.</summary>
    public static Fonts Fonts() => Engine.Fonts.Load(name => All.Bytes(name));
}
