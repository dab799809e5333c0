namespace Gloamhold;

// Of what the others who go down are made.
public sealed partial class DataManager
{
    public readonly List<TypicalHeroData> _arrTypicalHero = []; // the first one is that of layer 1
    public readonly List<RivalNameData> _arrRivalName = [];

    /// <summary>Those who may lend the doorman something: the first three of the arena, once the world has told of them.</summary>
    public PlayerInfo[] GetLenders() => [.. _arrPvpRank.Where(static one => one._keyvalue is > 0 and <= RankLines.Podium && one._playerdata.Length > 0)];

    [Loads(40, "@rivalname", "Load rivalname.txt failed!")]
    bool LoadRivalNames() => RivalNameData.Load(_arrRivalName);

    [Loads(40, "@typicalhero", "Load typicalhero.txt failed!")]
    bool LoadTypicalHeroes() => TypicalHeroData.Load(_arrTypicalHero);
}
