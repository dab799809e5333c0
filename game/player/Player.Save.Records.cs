/*
 * Builds the save entries for records, id lists, maps, bit sets, fixed arrays and the treasure
 * totals. SavedRecords and SavedTreasures go straight into the table _saved, while SavedField
 * picks Records, Part, Ids, Map, Marks, Row or Flags by the type of a field. ToJson and FromJson
 * later run the two functions of each entry. Collections are filled in place, so the hero must
 * already hold them, and lists must be empty, or loading would add to what is there.
 */
using System.Numerics;
using System.Reflection;
using System.Text.Json.Nodes;

namespace Gloamhold;

// Saved values that are more than a single number. Empty lists are left out.
public sealed partial class Player
{
    /// <summary>
    /// The star signs are cloned on writing because a JsonNode can have just one parent, and the
    /// node that the reader kept still belongs to the loaded document. Signs marked as exchanged
    /// are dropped on reading.
    /// </summary>
    static SavedValue[] SavedRecords() =>
    [
        SavedMines(),
        new("RD", static hero => hero._oldStarSigns?.DeepClone(), static (hero, signs) => hero._oldStarSigns = signs["exchanged"] is null ? signs as JsonObject : null),
        new("soulOfDust",
            static hero => NullIfEmpty([.. Dusts().Where(id => hero._purses[id].Held > 0).SelectMany(id => new JsonNode[] { Resource.GradeOf(id), hero._purses[id].Held })]),
            static (hero, dusts) => Pairs(dusts, (order, amount) => hero.AddSoulOfDust(order, amount))),
        new("ArtifactStarGem",
            static hero => new JsonArray([.. StarGems().Select(id => JsonValue.Create(hero._purses[id].Held))]),
            static (hero, gems) =>
            {
                // The gems are saved by position, without ids, so another order of StarGems would
                // give the amounts to the wrong gems. Zip stops at the shorter side: gems beyond
                // the saved list keep what they have.
                foreach (var (id, held) in StarGems().Zip(List(gems)))
                    hero._purses[id].Held = held.As(0L);
            }),
        new("mcardlist",
            static hero => NullIfEmpty([.. hero._ListMansterCardStatus.Select(static card => card.PackJsonData())]),
            static (hero, cards) => hero._ListMansterCardStatus.AddRange(List(cards).Select(card => CMonsterCardStatus.UnpackFromJsonData(card, hero)).OfType<CMonsterCardStatus>())),
        // The carried artifact is read last, because it is one of the artifacts read before.
        Number<uint>("artifactIns", static hero => hero._Artifact?._insID ?? 0, static (hero, id) => hero._Artifact = hero._dicArtifacts.GetValueOrDefault(id)),
    ];

    /// <summary>The totals of rare items found and bought.</summary>
    static IEnumerable<SavedValue> SavedTreasures()
    {
        // The index finds a treasure's place in both arrays, but the save knows it by its key
        // alone.
        foreach (var (i, (key, _)) in _treasures.Index())
        {
            yield return Number<uint>($"_uTotal{key}", hero => hero._treasuresFound[i], (hero, count) => hero._treasuresFound[i] = count);
            yield return Number<uint>($"_uIAPTotal{key}", hero => hero._treasuresBought[i], (hero, count) => hero._treasuresBought[i] = count);
        }
    }

    /// <summary>Saves a record, or a list or map of records.</summary>
    static SavedValue Records<T>(string key, FieldInfo field) where T : ISavedRecord<T>
    {
        // Both functions go by what the field holds when they run. A field that is null is left
        // out of the save.
        return new(key, hero => field.GetValue(hero) switch
        {
            T record => record.PackJsonData(),
            List<T> list => NullIfEmpty([.. list.Select(static record => record.PackJsonData())]),
            Dictionary<uint, T> map => NullIfEmpty([.. map.Values.Select(static record => record.PackJsonData())]),
            _ => null,
        }, (hero, saved) =>
        {
            switch (field.GetValue(hero))
            {
                case List<T> list:
                    list.AddRange(SkipDamaged(List(saved)).Select(static record => record.Made));
                    break;
                case Dictionary<uint, T> map:
                    // A map is saved without its keys. The key is read from the first element of
                    // the packed record, so PackJsonData has to put it there. If two records share
                    // a key, the later one wins.
                    foreach (var (record, made) in SkipDamaged(List(saved)))
                        map[record[0].As(0u)] = made;
                    break;
                default:
                    // A lone record is passed as a list of one, so a damaged one leaves the field
                    // as it was. A null field ends up here too, which is why lists and maps must
                    // exist before loading.
                    foreach (var (_, made) in SkipDamaged([saved]))
                        field.SetValue(hero, made);
                    break;
            }
        });

        IEnumerable<(JsonNode Saved, T Made)> SkipDamaged(IEnumerable<JsonNode?> records)
        {
            // A damaged number refuses the whole save, but a record that Unpack turns down is only
            // skipped. The next save lacks it, because writing packs what the hero holds.
            foreach (var record in records)
                if (T.Unpack(record) is { } made)
                    yield return (record!, made);
                else
                    Log.Warn($"A damaged record of {key} is left out: {record.Write()}");
        }
    }

    static SavedValue Part(string key, Func<Player, ISavedPart<JsonNode>> of, bool needed) => new(key,
        hero => of(hero).PackJsonData() is var part && part is JsonArray { Count: 0 } or JsonObject { Count: 0 } ? null : part,
        (hero, saved) => of(hero).UnpackFromJsonData(saved), needed);

    static SavedValue Ids(string key, Func<Player, List<uint>> of) => new(key,
        hero => NullIfEmpty([.. of(hero).Select(static id => id.ToJsonText())]),
        (hero, ids) => of(hero).AddRange(List(ids).Select(static id => id.As(0u))));

    /// <summary>Saves a map of numbers as one list: each id, then its number.</summary>
    static SavedValue Map(string key, Func<Player, Dictionary<uint, uint>> of) => new(key,
        hero => NullIfEmpty([.. of(hero).SelectMany(static pair => new[] { pair.Key.ToJsonText(), pair.Value.ToJsonText() })]),
        (hero, pairs) => Pairs(pairs, (id, number) => of(hero)[id] = (uint)number));

    /// <summary>Saves sets of bits by id. A set can have any size.</summary>
    static SavedValue Marks(string key, Func<Player, Dictionary<uint, BigInteger>> of) => new(key,
        hero => NullIfEmpty([.. of(hero).SelectMany(static pair => new[] { pair.Key.ToJsonText(), pair.Value.ToJsonText() })]),
        (hero, pairs) =>
        {
            // A lone last value has no partner and is skipped: from 7, 5, 9, id 7 gets the bits 0
            // and 2 (5 is binary 101), and 9 is ignored.
            foreach (var pair in List(pairs).Chunk(2))
                if (pair is [var id, var marks])
                    of(hero)[id.As(0u)] = marks.As(BigInteger.Zero);
        });

    /// <summary>Saves an array of fixed length. Numbers that the save lacks keep their defaults.</summary>
    static SavedValue Row<TGuard, T>(string key, Func<Player, ArrayTemplate<TGuard, T>> of) where TGuard : struct, IGuarded<T> where T : IParsable<T>, IFormattable => new(key,
        hero => new JsonArray([.. of(hero).Select(static number => number.ToJsonText())]),
        (hero, numbers) =>
        {
            // Take keeps a longer list from running past the array. With a length of 4, six saved
            // numbers fill four places, and three leave the fourth untouched.
            foreach (var (i, number) in List(numbers).Take(of(hero).Length).Index())
                of(hero)[i] = number.As(of(hero)[i]);
        });

    /// <summary>
    /// Flags are saved by position, so all are written, even if none is set. Without Take, CopyTo
    /// would throw on a list longer than the hero's array.
    /// </summary>
    static SavedValue Flags(string key, Func<Player, bool[]> of) => new(key,
        hero => new JsonArray([.. of(hero).Select(static flag => JsonValue.Create(flag ? 1 : 0))]),
        (hero, flags) => List(flags).Take(of(hero).Length).Select(static flag => flag.As(0) == 1).ToArray().CopyTo(of(hero), 0));

    /// <summary>
    /// ToJson leaves out a key whose value is null; on loading, the collection then stays as the
    /// new hero has it.
    /// </summary>
    static JsonArray? NullIfEmpty(JsonArray list) => list.Count > 0 ? list : null;

    /// <summary>
    /// Anything but an array counts as an empty list, so the readers do nothing instead of
    /// throwing.
    /// </summary>
    static JsonArray List(JsonNode? data) => data as JsonArray ?? [];

    static void Pairs(JsonNode data, Action<uint, long> read)
    {
        foreach (var pair in List(data).Chunk(2))
            if (pair is [var key, var value])
                read(key.As(0u), value.As(0L));
    }
}
