/*
 * Writes the hero to JSON and restores him with one table, _saved, whose entries pair a key with a
 * writer and a reader. The static constructor fills it once, partly from fixed entries and partly
 * by reflection from the fields with a SavedAttribute. ToJson and FromJson walk it in the same
 * order, so an entry can rely on those read before it. When a run goes on, WakeUp has to follow
 * FromJson, because it uses the health and mana that loading put aside in _savedVitals.
 */
using System.Numerics;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold;

// The save consists of the hero's build, which rivals get too, and of private data.
public sealed partial class Player
{
    /// <summary>
    /// These names are part of the save format. If both of the first two were renamed, FromJson
    /// would take existing saves for undivided ones.
    /// </summary>
    const string BuildKey = "basedata", PrivateKey = "extdata", SpecialKey = "specialdata", SpecialRecordsKey = "specialrecord";

    static readonly SavedValue[] _saved;

    (long Health, int Mana) _savedVitals;

    /// <summary>
    /// A static constructor runs after the static field initializers of all partial declarations,
    /// whose order across files is undefined. So _currencies and _treasures are ready here. The
    /// records come last because the carried artifact is looked up among artifacts already read.
    /// </summary>
    static Player() => _saved = [.. SavedBody(), .. SavedFields(), .. SavedCurrencies(), .. SavedTreasures(), .. SavedRecords()];

    public override void ToJson(JsonObject data, bool bSynch)
    {
        var build = new JsonObject();
        base.ToJson(build, bSynch);
        data[BuildKey] = build;
        // Such a copy can't be loaded again: FromJson throws when the build is there without the
        // private data.
        if (bSynch)
            return; // other players get only the build
        var own = new JsonObject();
        // Keys must be unique across all sources of _saved, because Add throws on a second value
        // with the same key.
        foreach (var value in _saved)
            if (value.Write(this) is { } written)
                own.Add(value.Key, written);
        data[PrivateKey] = own;
        data[SpecialKey] = new JsonObject { [SpecialRecordsKey] = new JsonArray([.. _dicSpecicalRecord.Values.Select(static record => record.PackJsonData())]) };
    }

    /// <summary>
    /// Throws a JsonException if a part or a needed value is missing or a number is damaged. The
    /// hero may be partly filled by then, so he is of no use after a failure.
    /// </summary>
    public override void FromJson(JsonNode data)
    {
        // Both parts must be missing. If only one is, the save is a divided one with a gap, and
        // one of the next two lines refuses it.
        bool flat = data[BuildKey] is null && data[PrivateKey] is null; // the oldest saves aren't divided into parts
        base.FromJson(flat ? data : data[BuildKey] ?? throw new JsonException("The save has no hero."));
        var own = (flat ? data : data[PrivateKey]) as JsonObject ?? throw new JsonException("The save has only what others see.");
        // This has to come before the loop, which reads from the same object, and after
        // base.FromJson, which has filled the hero whose level is asked for.
        OldHero.Convert(own, GetLevel());
        // A missing key and a JSON null are treated alike: the hero keeps his default unless the
        // value is needed. So a new entry that isn't needed still lets older saves load.
        foreach (var value in _saved)
            if (own[value.Key] is { } written)
                value.Read(this, written);
            else if (value.Needed)
                throw new JsonException($"The save has no {value.Key}.");
        foreach (var saved in data[SpecialKey]?[SpecialRecordsKey] as JsonArray ?? [])
        {
            var record = new SpecialLevelRecordInfo();
            record.UnpackFromJsonData(saved);
            UpdateSpecialRecordInfo(record);
        }
        // Lifts the counter above all ids in use: with 5 saved and artifacts 3 and 9, it becomes
        // 10. Without artifacts it is at least 1, which keeps 0 free, since "artifactIns" uses 0
        // for no artifact.
        _uArtifactInsIDParam.data = Math.Max(_uArtifactInsIDParam.data, _dicArtifacts.Keys.DefaultIfEmpty().Max() + 1);
        // From here on the calls work on the loaded hero, so they must not run before the entries
        // and special records are read.
        AddVipLevelRight();
        InitCountData();
        CheckPoints();
        _task.CheckMineTask();
        ResetPackageOpenFlag(false);
    }

    /// <summary>Restores the saved health and mana when a run goes on. Loading cuts them, because some bonuses to the maximum are still missing then.</summary>
    public void WakeUp()
    {
        CheckServices();
        CalaculatePlayerAttr();
        // The maximum must be up to date first. If 900 was saved, loading cut it to 700 and the
        // maximum is now 850, he gets 850. The outer Max keeps this from ever lowering his health;
        // mana works the same way.
        ResetHp(Math.Max(GetHp(), Math.Min(_savedVitals.Health, GetMaxHp())), dontcheck: true);
        ResetMp(Math.Max(GetMp(), Math.Min(_savedVitals.Mana, GetMaxMp())), dontcheck: true);
    }

    /// <summary>
    /// The readers put the saved number aside in _savedVitals before ResetHp or ResetMp can cut it,
    /// so that WakeUp can still restore it.
    /// </summary>
    static IEnumerable<SavedValue> SavedBody() =>
    [
        Number<long>("_nHp", static hero => hero.GetHp(), static (hero, health) => hero.ResetHp(hero._savedVitals.Health = health, dontcheck: true), needed: true),
        Number<int>("_nMp", static hero => hero.GetMp(), static (hero, mana) => hero.ResetMp(hero._savedVitals.Mana = mana, dontcheck: true), needed: true),
    ];

    /// <summary>The fields with a <see cref="SavedAttribute"/>.</summary>
    static IEnumerable<SavedValue> SavedFields() =>
        from field in typeof(Player).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        let saved = field.GetCustomAttribute<SavedAttribute>()
        where saved is not null
        select SavedField(saved.Key ?? field.Name, field, saved.Needed);

    /// <summary>
    /// Picks the entry by the declared type of the field, with SavedNumber as the last resort.
    /// Records is generic and its type is known only at run time, so it is called by reflection;
    /// the lookup finds it only while it is static, not public and without overloads.
    /// </summary>
    static SavedValue SavedField(string key, FieldInfo field, bool needed)
    {
        var type = field.FieldType;
        return type == typeof(string) ? new(key, hero => Of<string>(hero) is { Length: > 0 } text ? text : null, (hero, written) => field.SetValue(hero, written.Text()), needed)
            : type == typeof(List<uint>) ? Ids(key, Of<List<uint>>)
            : type == typeof(Dictionary<uint, uint>) ? Map(key, Of<Dictionary<uint, uint>>)
            : type == typeof(Dictionary<uint, BigInteger>) ? Marks(key, Of<Dictionary<uint, BigInteger>>)
            : type == typeof(bool[]) ? Flags(key, Of<bool[]>)
            : type == typeof(ArrayTemplate_INT) ? Row(key, Of<ArrayTemplate_INT>)
            : type == typeof(ArrayTemplate_UINT) ? Row(key, Of<ArrayTemplate_UINT>)
            : type == typeof(ArrayTemplate_FLOAT) ? Row(key, Of<ArrayTemplate_FLOAT>)
            : type.IsAssignableTo(typeof(ISavedPart<JsonNode>)) ? Part(key, Of<ISavedPart<JsonNode>>, needed)
            : RecordOf(type) is { } record ? (SavedValue)typeof(Player).GetMethod(nameof(Records), BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(record).Invoke(null, [key, field])!
            : SavedNumber(key, field, needed);

        // Reads the field anew from the hero it is given, so one entry serves all heroes.
        T Of<T>(Player hero) => (T)field.GetValue(hero)!;
    }

    /// <summary>Returns the record type that a field holds, directly, in a list, or in a map by number; null if it holds none.</summary>
    static Type? RecordOf(Type type)
    {
        // List<X> and Dictionary<uint, X> yield X; any other type, such as a map with another key,
        // is tested itself.
        var record = type.GetGenericArguments() switch
        {
            [var one] when type == typeof(List<>).MakeGenericType(one) => one,
            [var key, var one] when key == typeof(uint) && type == typeof(Dictionary<,>).MakeGenericType(key, one) => one,
            _ => type,
        };
        return Array.Exists(record.GetInterfaces(), static known => known.IsGenericType && known.GetGenericTypeDefinition() == typeof(ISavedRecord<>)) ? record : null;
    }

    /// <summary>
    /// A default value is made only to switch on its type, which also finds the guarded structs by
    /// their interface. An unsupported field type throws while the static constructor runs, so
    /// Player can't be used at all until the type is handled here or in SavedField.
    /// </summary>
    static SavedValue SavedNumber(string key, FieldInfo field, bool needed) => (field.FieldType.IsValueType ? Activator.CreateInstance(field.FieldType) : null) switch
    {
        IGuarded<int> => Guarded<int>(key, field, needed),
        IGuarded<uint> => Guarded<uint>(key, field, needed),
        IGuarded<long> => Guarded<long>(key, field, needed),
        IGuarded<float> => Guarded<float>(key, field, needed),
        IGuarded<double> => Guarded<double>(key, field, needed),
        int => Number(key, hero => (int)field.GetValue(hero)!, (hero, number) => field.SetValue(hero, number), needed),
        uint => Number(key, hero => (uint)field.GetValue(hero)!, (hero, number) => field.SetValue(hero, number), needed),
        long => Number(key, hero => (long)field.GetValue(hero)!, (hero, number) => field.SetValue(hero, number), needed),
        ulong => new(key, hero => ((ulong)field.GetValue(hero)!).ToJsonText(), (hero, written) => field.SetValue(hero, Read<ulong>(written, key)), needed), // as text, because other JSON readers would round it
        float => Number(key, hero => (float)field.GetValue(hero)!, (hero, number) => field.SetValue(hero, number), needed),
        double => Number(key, hero => (double)field.GetValue(hero)!, (hero, number) => field.SetValue(hero, number), needed),
        bool => Number(key, hero => (bool)field.GetValue(hero)! ? 1 : 0, (hero, number) => field.SetValue(hero, number == 1), needed),
        _ => throw new NotSupportedException($"The save can't hold {field.Name}."),
    };

    static SavedValue Guarded<T>(string key, FieldInfo field, bool needed) where T : struct, IParsable<T> =>
        Number(key, hero => ((IGuarded<T>)field.GetValue(hero)!).data, (hero, number) =>
        {
            var guarded = (IGuarded<T>)field.GetValue(hero)!; // a boxed copy
            guarded.data = number;
            // The number was set only in the box. Without writing it back, the hero would keep his
            // old one.
            field.SetValue(hero, guarded);
        }, needed);

    static IEnumerable<SavedValue> SavedCurrencies()
    {
        // Each currency has up to four totals, and a null key means that this one isn't saved.
        // Only the held gems are needed: a save without them is refused.
        foreach (var (id, held, gained, bought, spent) in _currencies)
        {
            if (held is not null)
                yield return Number<long>(held, hero => hero._purses[id].Held, (hero, amount) => hero._purses[id].Held = amount, needed: id == Resource.Gems);
            if (gained is not null)
                yield return Number<long>(gained, hero => hero._purses[id].Gained, (hero, amount) => hero._purses[id].Gained = amount);
            if (bought is not null)
                yield return Number<long>(bought, hero => hero._purses[id].Bought, (hero, amount) => hero._purses[id].Bought = amount);
            if (spent is not null)
                yield return Number<long>(spent, hero => hero._purses[id].Spent, (hero, amount) => hero._purses[id].Spent = amount);
        }
    }

    /// <summary>
    /// The needed flag matters only for a missing key. A number that is there but unreadable makes
    /// Read throw either way.
    /// </summary>
    static SavedValue Number<T>(string key, Func<Player, T> get, Action<Player, T> set, bool needed = false) where T : struct, IParsable<T> =>
        new(key, hero => Json.Number(get(hero)), (hero, written) => set(hero, Read<T>(written, key)), needed);

    /// <summary>Reads a number. If it is damaged, the whole save is refused: going on with 0 would take things away from the hero.</summary>
    static T Read<T>(JsonNode? written, string key) where T : struct, IParsable<T> => written.TryAs(out T number) ? number : throw new JsonException($"{key} is no number.");

    /// <summary>A value of the save. It is left out if writing returns null.</summary>
    sealed record SavedValue(string Key, Func<Player, JsonNode?> Write, Action<Player, JsonNode> Read, bool Needed = false);
}
