namespace Gloamhold;

/// <summary>Other players for pictures and tests.</summary>
static class SamplePlayers
{
    const uint FirstId = 1000, FaceCount = 11;

    static readonly string[] _names = ["Tilda Teapot", "Bartholomew Marmalade", "Магнус Шнурок", "茶壶阿福", "Ada Overbrook"];

    public static string NameOf(int number) => _names[number % _names.Length];

    /// <param name="setValues">Sets more values of each player. The number counts from 0.</param>
    public static PlayerInfo[] Make(int count, Action<PlayerInfo, uint> setValues) =>
        [.. Enumerable.Range(0, count).Select(i =>
        {
            var one = new PlayerInfo { _idPlayer = FirstId + (uint)i, _uFace = 1 + (uint)i % FaceCount, _level = 38, _name = NameOf(i) };
            (one._uFrame, one._viplev) = i % 4 == 1 ? (206u, 17u) : (IPlayer.FirstFrame, 0);
            setValues(one, (uint)i);
            return one;
        })];

    /// <summary>Returns twelve players by the damage that they have dealt. The hero is the fourth.</summary>
    public static PlayerInfo[] MakeFighters(long maxDamage)
    {
        var fighters = Make(12, (one, i) => one._damage = maxDamage * 30 / (30 + i * 7));
        var hero = RankLines.MakeHeroEntry(GameApplication.Instance.GetPlayer()!);
        (hero._damage, fighters[3]) = (fighters[3]._damage, hero);
        return fighters;
    }
}
