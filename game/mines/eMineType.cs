namespace Gloamhold;

/// <summary>What a mine yields. The table of mines, layers and saves know these numbers.</summary>
public enum eMineType
{
    eMineGold,
    eMineIron,
    eMineTong,
    eMineSilver,

    /// <summary>There is no mine.</summary>
    eMineTypeMax,
}
