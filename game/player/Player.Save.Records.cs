using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

// Lists of the save. An empty one is left out.
public sealed partial class Player
{
    const int StoreOfMine = 3; // where a saved mine tells what it holds: before that its level, the end of its upgrade and its workers

    static readonly uint[] _mined = [Resource.Gold, Resource.Iron, Resource.Copper, Resource.Silver];

    static SavedValue[] SavedRecords() =>
    [
        new("mines",
            static hero => new JsonArray([.. _mined.Select(id => new JsonArray("1", "0", "0", hero._purses[id].Held.Digits()))]),
            static (hero, mines) =>
            {
                foreach (var (i, id) in _mined.Index())
                    hero._purses[id].Held = Read<long>((List(mines).ElementAtOrDefault(i) as JsonArray)?.ElementAtOrDefault(StoreOfMine), "mines");
            }, Needed: true),
        new("normalitems", static hero => Filled(hero._itemPackage.PackJsonData()), static (hero, items) => hero._itemPackage.UnpackFromJsonData(List(items))),
        new("tempitems", static hero => Filled(hero._tempPackage.PackJsonData()), static (hero, items) => hero._tempPackage.UnpackFromJsonData(List(items))),
        new("soulOfDust",
            static hero => Filled([.. Dusts().Where(id => hero._purses[id].Held > 0).SelectMany(id => new JsonNode[] { Resource.GradeOf(id), hero._purses[id].Held })]),
            static (hero, dusts) => Pairs(dusts, (order, amount) => hero.AddSoulOfDust(order, amount))),
        new("ArtifactStarGem",
            static hero => new JsonArray([.. StarGems().Select(id => JsonValue.Create(hero._purses[id].Held))]),
            static (hero, gems) =>
            {
                foreach (var (id, held) in StarGems().Zip(List(gems)))
                    hero._purses[id].Held = held.As(0L);
            }),
        new("mcardlist",
            static hero => Filled([.. hero._ListMansterCardStatus.Select(static card => card.PackJsonData())]),
            static (hero, cards) => hero._ListMansterCardStatus.AddRange(List(cards).Select(card => CMonsterCardStatus.UnpackFromJsonData(card, hero)))),
        new("artifacts",
            static hero => Filled([.. hero._dicArtifacts.Values.Select(static artifact => artifact.PackJsonData())]),
            static (hero, artifacts) =>
            {
                foreach (var saved in List(artifacts))
                    if (saved is not null && new Artifact() is var artifact)
                    {
                        artifact.UnpackFromJsonData(saved);
                        hero._dicArtifacts[artifact._insID] = artifact;
                        hero._uArtifactInsIDParam.data = Math.Max(hero._uArtifactInsIDParam.data, artifact._insID + 1);
                    }
            }),
        // After the artifacts, for it is one of them.
        Number<uint>("artifactIns", static hero => hero._Artifact?._insID ?? 0, static (hero, id) => hero._Artifact = hero._dicArtifacts.GetValueOrDefault(id)),
    ];

    /// <summary>A list of numbers.</summary>
    static SavedValue Ids(string key, Func<Player, List<uint>> of) => new(key,
        hero => Filled([.. of(hero).Select(static id => id.Digits())]),
        (hero, ids) => of(hero).AddRange(List(ids).Select(static id => id.As(0u))));

    /// <summary>Numbers by their ids, each after its own.</summary>
    static SavedValue Map(string key, Func<Player, Dictionary<uint, uint>> of) => new(key,
        hero => Filled([.. of(hero).SelectMany(static pair => new[] { pair.Key.Digits(), pair.Value.Digits() })]),
        (hero, pairs) => Pairs(pairs, (id, number) => of(hero)[id] = (uint)number));

    /// <summary>A row of so many numbers. Those that a save doesn't tell stay as they are.</summary>
    static SavedValue Row<TGuard, T>(string key, Func<Player, ArrayTemplate<TGuard, T>> of) where TGuard : struct, IGuarded<T> where T : IParsable<T>, IFormattable => new(key,
        hero => new JsonArray([.. Enumerable.Range(0, of(hero).Length).Select(i => of(hero)[i].Digits())]),
        (hero, numbers) =>
        {
            foreach (var (i, number) in List(numbers).Take(of(hero).Length).Index())
                of(hero)[i] = number.As(of(hero)[i]);
        });

    static SavedValue Flags(string key, Func<Player, bool[]> of) => new(key,
        hero => new JsonArray([.. of(hero).Select(static flag => JsonValue.Create(flag ? 1 : 0))]),
        (hero, flags) => List(flags).Take(of(hero).Length).Select(static flag => flag.As(0) == 1).ToArray().CopyTo(of(hero), 0));

    static JsonArray? Filled(JsonArray list) => list.Count > 0 ? list : null;

    static JsonArray List(JsonNode data) => data as JsonArray ?? [];

    static void Pairs(JsonNode data, Action<uint, long> read)
    {
        foreach (var pair in List(data).Chunk(2))
            if (pair is [var key, var value])
                read(key.As(0u), value.As(0L));
    }
}
