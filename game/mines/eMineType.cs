namespace Gloamhold;

/// <summary>The kinds of mines. Tables, layers and saves use these numbers.</summary>
public enum eMineType
{
    eMineGold,
    eMineIron,
    eMineTong,
    eMineSilver,

    /// <summary>No mine.</summary>
    eMineTypeMax,
}
