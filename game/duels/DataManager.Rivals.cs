namespace Gloamhold;

// The tables from which rivals are made.
public sealed partial class DataManager
{
    public readonly List<TypicalHeroData> _arrTypicalHero = []; // by layer, from 1 on
    public readonly List<RivalNameData> _arrRivalName = [];

    /// <summary>Returns the first three heroes of the arena; none until the server has sent the ranking. The doorman on a layer wears the gear of one of them.</summary>
    public PlayerInfo[] GetArenaLeaders() => [.. _arrPvpRank.Where(static one => one._keyvalue is > 0 and <= RankLines.PodiumPlaces && one._playerdata.Length > 0)];

    [Loads(40, "@rivalname", "Load rivalname.txt failed!")]
    bool LoadRivalNames() => RivalNameData.Load(_arrRivalName);

    [Loads(40, "@typicalhero", "Load typicalhero.txt failed!")]
    bool LoadTypicalHeroes() => TypicalHeroData.Load(_arrTypicalHero);
}
