namespace Gloamhold;

// The current hero, and the experience that levels need.
public sealed partial class DataManager
{
    const int MaxLevels = 200;
    const uint UnreachableExp = uint.MaxValue;

    public readonly ArrayTemplate_UINT _arrExp = new(MaxLevels); // index 0: from level 1 to 2
    public readonly GiftPointData _giftPointData = new();

    /// <summary>The hero who is played and saved; null before the first one is created.</summary>
    public Player? Hero
    {
        get => _userdata?.Hero;
        set => (_userdata ??= new()).Hero = value;
    }

    /// <summary>Returns the experience that leads from a level to the next one; uint.MaxValue if there is no next one.</summary>
    public uint GetUpgradeNeedExp(uint lev) =>
        lev >= 1 && lev < GetGameConfig()._maxPlayerLevel && lev <= _arrExp.Length && _arrExp[lev - 1] is not 0 and var need ? need : UnreachableExp;

    public GiftPointData GetGiftPointData() => _giftPointData;

    [Loads(3, "@exp", "LoadExpData failed!")]
    bool LoadExpData() => GameApplication.Instance.LoadCsv("@exp").Read(row =>
    {
        for (int level = 0; level < Math.Min(GetGameConfig()._maxPlayerLevel, MaxLevels); level++)
            _arrExp[level] = row.Uint(level);
    });

    [Loads(28, "@skill_point", "Load skill_point.txt failed!")]
    bool LoadGiftPoints() => _giftPointData.Load();
}
