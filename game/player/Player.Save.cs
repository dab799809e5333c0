using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

// The save holds his build, which others may see too, and below it what only concerns himself.
public sealed partial class Player
{
    const string Build = "basedata", Own = "extdata";

    static readonly SavedValue[] _saved;

    static Player() => _saved = [.. SavedCurrencies(), .. SavedProgress(), .. SavedTimes(), .. SavedRecords(), .. SavedItems()];

    delegate ref T Place<T>(Player hero);

    public override void ToJson(JsonObject data, bool bSynch)
    {
        var build = new JsonObject();
        base.ToJson(build, bSynch);
        data[Build] = build;
        if (bSynch)
            return;
        var own = new JsonObject();
        foreach (var value in _saved)
            if (value.Write(this) is { } written)
                own[value.Key] = written;
        data[Own] = own;
    }

    public override void FromJson(JsonNode data)
    {
        base.FromJson(data[Build] ?? throw new JsonException("The save has no hero."));
        var own = data[Own] ?? throw new JsonException("The save has only what others see.");
        foreach (var value in _saved)
            if (own[value.Key] is { } written)
                value.Read(this, written);
            else if (value.Needed)
                throw new JsonException($"The save has no {value.Key}.");
        CheckPoints();
        ResetPackageOpenFlag(false);
    }

    // A line for each value: its key, and where it lies. Without those that are needed the save isn't whole.
    static SavedValue[] SavedProgress() =>
    [
        Number<long>("_nHp", static hero => hero.GetHp(), static (hero, health) => hero.ResetHp(health, true), needed: true),
        Number<int>("_nMp", static hero => hero.GetMp(), static (hero, mana) => hero.ResetMp(mana, true), needed: true),
        Number("_uExp", static hero => ref hero._uExp, needed: true),
        Number("_uLeaveAttrPoints", static hero => ref hero._uLeaveAttrPoints, needed: true),
        Number<int>("_FTRAP", static hero => hero._firstTimeResetAttrPoints ? 1 : 0, static (hero, flag) => hero._firstTimeResetAttrPoints = flag == 1),
        Number("_uPackageCnt", static hero => ref hero._uPackageCnt, needed: true),
        Number("_uStoreCnt", static hero => ref hero._uStoreCnt, needed: true),
        Number("_uNewFlag", static hero => ref hero._uNewFlag, needed: true),
        Number("_uMaxMapLevel", static hero => ref hero._uMaxMapLevel, needed: true),
        Number("_uMaxFightValue", static hero => ref hero._uMaxFightValue),
        Number("_uReliveTimes", static hero => ref hero._uReliveTimes),
        Number("_uTowerPVELevMax", static hero => ref hero._uTowerPVELevMax),
        Number("_uTowerPVELev", static hero => ref hero._uTowerPVELev),
        Number("_uTowerPVEHP", static hero => ref hero._uTowerPVEHP),
        Number("_uTowerPVEMP", static hero => ref hero._uTowerPVEMP),
    ];

    static SavedValue[] SavedTimes() =>
    [
        Number("_uLastEngeryAddTime", static hero => ref hero._uLastEngeryAddTime),
        Number("_uVIPExpiryDate", static hero => ref hero._uVIPExpiryDate),
        Number<float>("_uDoubleEXPTime", static hero => hero._uDoubleEXPTime.data, static (hero, seconds) => hero._uDoubleEXPTime.data = seconds),
    ];

    static IEnumerable<SavedValue> SavedCurrencies()
    {
        foreach (var (id, held, gained, spent) in _currencies)
        {
            if (held is not null)
                yield return Number<long>(held, hero => hero._purses[id].Held, (hero, amount) => hero._purses[id].Held = amount, needed: id == Resource.Gems);
            if (gained is not null)
                yield return Number<long>(gained, hero => hero._purses[id].Gained, (hero, amount) => hero._purses[id].Gained = amount);
            if (spent is not null)
                yield return Number<long>(spent, hero => hero._purses[id].Spent, (hero, amount) => hero._purses[id].Spent = amount);
        }
    }

    static SavedValue Number(string key, Place<RandomData._UINT> place, bool needed = false) =>
        Number(key, hero => place(hero).data, (hero, number) => place(hero).data = number, needed);

    static SavedValue Number(string key, Place<RandomData._INT64> place, bool needed = false) =>
        Number(key, hero => place(hero).data, (hero, number) => place(hero).data = number, needed);

    /// <summary>A number. If it is damaged, so is the save.</summary>
    static SavedValue Number<T>(string key, Func<Player, T> get, Action<Player, T> set, bool needed = false) where T : struct, IParsable<T> =>
        new(key, hero => JsonValue.Create(get(hero)), (hero, written) => set(hero, written.TryAs(out T number) ? number : throw new JsonException($"{key} is no number.")), needed);

    static JsonValue Digits(IFormattable number) => JsonValue.Create(number.ToString(null, CultureInfo.InvariantCulture));

    /// <summary>A value of the save. One that writes null is left out.</summary>
    sealed record SavedValue(string Key, Func<Player, JsonNode?> Write, Action<Player, JsonNode> Read, bool Needed = false);
}
