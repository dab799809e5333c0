namespace Gloamhold;

// Of what the others who go down are made.
public sealed partial class DataManager
{
    public readonly List<TypicalHeroData> _arrTypicalHero = []; // the first one is that of layer 1
    public readonly List<RivalNameData> _arrRivalName = [];

    [Loads(40, "@rivalname", "Load rivalname.txt failed!")]
    bool LoadRivalNames() => RivalNameData.Load(_arrRivalName);

    [Loads(40, "@typicalhero", "Load typicalhero.txt failed!")]
    bool LoadTypicalHeroes() => TypicalHeroData.Load(_arrTypicalHero);
}
