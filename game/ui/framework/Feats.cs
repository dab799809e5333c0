using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Texts about what heroes have achieved, for the notice line.</summary>
static class Feats
{
    const uint FirstPlace = 1422, AllPlaces = 10;

    /// <summary>For each feat the id of its text, and a function that returns the words for it. A null among them hides the feat.</summary>
    static readonly Dictionary<string, (uint Text, Func<JsonObject, string?[]> Words)> _feats = new()
    {
        ["petupgrade"] = (1042025, static feat => [Data.GetPetData(Id(feat))?.getName(), Whole(feat, "lev")]),
        ["wingupgrade"] = (1042023, static feat => [Whole(feat, "lev")]),
        ["pvpwin"] = (1042013, static feat => [Word(feat, "winwho"), Word(feat, "rank")]),
        ["worldpvpwin"] = (9960007, static feat => [Word(feat, "winwho"), Word(feat, "rank")]),
        ["forging"] = (1042015, static feat => [Item.GetItemColorTxt(Word(feat, "what") ?? "", feat["colorlev"].As(0u))]),
        ["forgingid"] = (1042015, Thing),
        ["bossequip"] = (1042021, Thing),
        ["shopequip"] = (1042022, Thing),
        ["strengthenpos"] = (1042014, static feat => [Id(feat) < AllPlaces ? Records.Text(FirstPlace + Id(feat)) : null, Whole(feat, "level")]),
        ["getpet"] = (1042024, static feat => [Data.GetPetData(Id(feat))?.getName()]),
        ["getride"] = (1042026, static feat => [Data.GetRideData(Id(feat))?.GetName()]),
        ["maplevel"] = (1042016, static feat => [Whole(feat, "level")]),
    };

    /// <summary>Feats that only interest a hero who has such things himself, each with the check for that.</summary>
    static readonly Dictionary<string, Func<Player, bool>> _concern = new()
    {
        ["petupgrade"] = HasPet,
        ["getpet"] = HasPet,
        ["getride"] = static hero => hero._dicRide.Count > 0,
        ["wingupgrade"] = static hero => hero._uWingLevel > 0,
        ["pvpwin"] = static hero => hero.IsArenaOpen,
        ["worldpvpwin"] = static hero => hero.IsArenaOpen,
    };

    static DataManager Data => DataManager.Instance();

    /// <summary>Returns the text of a feat; null if the game doesn't know it or something is missing.</summary>
    public static string? Tell(JsonObject feat)
    {
        if (Word(feat, "action") is not { } action || !_feats.TryGetValue(action, out var known))
            return null;
        if (action == "strengthenpos" && Id(feat) == AllPlaces)
            known = (1042020, static all => [Whole(all, "level")]);
        string?[] words = [Word(feat, "who"), .. known.Words(feat)];
        return words.Contains(null) ? null : GameApplication.Instance.Texts.Format(known.Text.ToString(), [.. words]);
    }

    /// <summary>True if a feat of another hero interests this one.</summary>
    public static bool Concern(JsonObject feat, Player hero) => Word(feat, "action") is not { } action || !_concern.TryGetValue(action, out var knows) || knows(hero);

    static bool HasPet(Player hero) => hero._listPet.Count > 0;

    static string?[] Thing(JsonObject feat) =>
        [Data.GetItemData(Id(feat)) is { } thing ? Item.GetItemColorTxt(thing.getPreTitleAndName(), feat["colorlev"].As(0u)) : null];

    static uint Id(JsonObject feat) => feat["what"].As(0u);

    static string? Whole(JsonObject feat, string key) => feat[key].TryAs<uint>(out uint number) ? number.ToString() : null;

    static string? Word(JsonObject feat, string key) => (feat[key] as JsonValue)?.ToString();
}
