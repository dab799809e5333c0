using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Texts about what heroes have achieved, for the notice line.</summary>
static class Feats
{
    const uint FirstGearPlaceText = 1422, AllGearPlaces = 10;

    /// <summary>For each feat the id of its text, and a function that returns the words for it. A null among them hides the feat.</summary>
    static readonly Dictionary<string, (uint Text, Func<JsonObject, string?[]> Words)> _feats = new()
    {
        ["petupgrade"] = (1042025, static feat => [Data.GetPetData(Id(feat))?.getName(), NumberIn(feat, "lev")]),
        ["wingupgrade"] = (1042023, static feat => [NumberIn(feat, "lev")]),
        ["pvpwin"] = (1042013, static feat => [StringIn(feat, "winwho"), StringIn(feat, "rank")]),
        ["worldpvpwin"] = (9960007, static feat => [StringIn(feat, "winwho"), StringIn(feat, "rank")]),
        ["forging"] = (1042015, static feat => [Item.GetItemColorTxt(StringIn(feat, "what") ?? "", feat["colorlev"].As(0u))]),
        ["forgingid"] = (1042015, GearWords),
        ["bossequip"] = (1042021, GearWords),
        ["shopequip"] = (1042022, GearWords),
        ["strengthenpos"] = (1042014, static feat => [Id(feat) < AllGearPlaces ? Records.Text(FirstGearPlaceText + Id(feat)) : null, NumberIn(feat, "level")]),
        ["getpet"] = (1042024, static feat => [Data.GetPetData(Id(feat))?.getName()]),
        ["getride"] = (1042026, static feat => [Data.GetRideData(Id(feat))?.GetName()]),
        ["maplevel"] = (1042016, static feat => [NumberIn(feat, "level")]),
    };

    /// <summary>Feats that only interest a hero who has such things himself, each with the check for that.</summary>
    static readonly Dictionary<string, Func<Player, bool>> _interestChecks = new()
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
    public static string? TextOf(JsonObject feat)
    {
        if (StringIn(feat, "action") is not { } action || !_feats.TryGetValue(action, out var known))
            return null;
        if (action == "strengthenpos" && Id(feat) == AllGearPlaces)
            known = (1042020, static all => [NumberIn(all, "level")]);
        string?[] words = [StringIn(feat, "who"), .. known.Words(feat)];
        return words.Contains(null) ? null : GameApplication.Instance.Texts.Format(known.Text.ToString(), [.. words]);
    }

    /// <summary>True if a feat of another hero interests this one.</summary>
    public static bool IsInteresting(JsonObject feat, Player hero) => StringIn(feat, "action") is not { } action || !_interestChecks.TryGetValue(action, out var knows) || knows(hero);

    static bool HasPet(Player hero) => hero._listPet.Count > 0;

    static string?[] GearWords(JsonObject feat) =>
        [Data.GetItemData(Id(feat)) is { } thing ? Item.GetItemColorTxt(thing.getPreTitleAndName(), feat["colorlev"].As(0u)) : null];

    static uint Id(JsonObject feat) => feat["what"].As(0u);

    static string? NumberIn(JsonObject feat, string key) => feat[key].TryAs<uint>(out uint number) ? number.ToString() : null;

    static string? StringIn(JsonObject feat, string key) => (feat[key] as JsonValue)?.ToString();
}
