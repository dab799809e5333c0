namespace Gloamhold;

// What the world has told him, for whoever shows it.
public sealed partial class GameApplication
{
    /// <summary>The world has something to say in place of news.</summary>
    public Action<WorldNotice>? Noticed { get; set; }

    /// <summary>The sealed land has given him something.</summary>
    public Action<CItemInfo[]>? LandGave { get; set; }
}
