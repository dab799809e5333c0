namespace Gloamhold;

/// <summary>How somebody fights, for eyes and ears.</summary>
/// <param name="Attack">The sound with which it attacks.</param>
/// <param name="Dead">The sound with which it dies.</param>
/// <param name="Struck">How a blow on it sounds.</param>
/// <param name="Sparks">The effect that its own blows leave on others.</param>
public sealed record Manners(string Attack, string Dead, string Struck, string Sparks)
{
    const string Cut = "hit-cut", Blunt = "hit-blunt", Bite = "hit-bite";

    static readonly Manners _hero = new("", "", "hit", Cut), _stranger = new("", "monsterdead02", "hit", Blunt);

    /// <summary>A voice, what a blow on its owners hits, what they strike with, and who they are.</summary>
    static readonly Dictionary<string, Manners> _creatures = Read(
    [
        ("bones", "hit-bone", Cut, "boneguard skeleton"),
        ("bones", "hit-bone", Blunt, "bonewarden"),
        ("slime", "hit-slime", Blunt, "dewblob snailsquire inkblot bubblepuffer countesssuds slime"),
        ("shroom", "hit-slime", Blunt, "mumblecap mothermorel shroom"),
        ("bat", "hit", Bite, "wickbat maskmoth bat"),
        ("bird", "hit", Bite, "queuepenguin paperowl cuckoo"),
        ("bug", "hit-bone", Bite, "scarfspider pancrab suitcasescarab bookworm starhermit spider"),
        ("imp", "hit", Blunt, "corkgoblin littleodo goblin"),
        ("imp", "hit", Cut, "shardimp skatehare"),
        ("imp", "hit", Bite, "pepperimp"),
        ("beast", "hit", Bite, "coalpup wrapcat bathshark cometcarp"),
        ("beast", "hit", Blunt, "bogprince plumbereel nightlamb"),
        ("brute", "hit", Blunt, "bullbutler chefflambe kingodo minotaur"),
        ("brute", "hit", Cut, "baronbrr"),
        ("ghost", "hit", Blunt, "shiverling footnotemage dustbroom bulbjelly gloamling queenlater librarianhush grandmotherweather ghost warlock"),
        ("clock", "hit-metal", Cut, "windupguard dancingarmour lordencore"),
        ("clock", "hit-metal", Blunt, "cogmouse professoroverwound mainspring"),
        ("golem", "hit-metal", Blunt, "lardergolem mounthiccup golem"),
        ("mimic", "hit-bone", Bite, "snapchest winkingclam mimic"),
        ("mimic", "hit-bone", Blunt, "trainingdummy"),
        ("dragon", "hit", Bite, "stovedrake dragon"),
    ]);

    public static Manners Of(IRole role) => role is Monster monster ? _creatures.GetValueOrDefault(monster._data._prefab, _stranger) : _hero;

    static Dictionary<string, Manners> Read((string Voice, string Struck, string Sparks, string Models)[] rows)
    {
        var all = new Dictionary<string, Manners>();
        foreach (var (voice, struck, sparks, models) in rows)
            foreach (string model in models.Split(' '))
                all.Add(model, new($"{voice}-attack", $"{voice}-dead", struck, sparks));
        return all;
    }
}
