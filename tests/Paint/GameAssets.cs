namespace Gloamhold.Tests;

/// <summary>The game's own assets, as the build packed them.</summary>
static class GameAssets
{
    static readonly Lazy<Assets> _all = new(Open);

    public static Assets All => _all.Value;

    /// <summary>Assets of a test's own, which can lay others over them.</summary>
    public static Assets Open() => Assets.Open(Path.Combine(AppContext.BaseDirectory, "../../../../build/gloamhold.bundle"));

    /// <summary>Fonts of a test's own: they are for one thread at a time.</summary>
    public static Fonts Fonts() => Engine.Fonts.Load(name => All.Bytes(name));
}
