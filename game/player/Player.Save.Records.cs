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
            static hero => new JsonArray([.. _mined.Select(id => new JsonArray("1", "0", "0", Digits(hero._purses[id].Held)))]),
            static (hero, mines) =>
            {
                foreach (var (i, id) in _mined.Index())
                    hero._purses[id].Held = ((mines as JsonArray)?.ElementAtOrDefault(i) as JsonArray)?.ElementAtOrDefault(StoreOfMine).As(0L) ?? 0;
            }, Needed: true),
        new("normalitems", static hero => Filled(hero._itemPackage.PackJsonData()), static (hero, items) => hero._itemPackage.UnpackFromJsonData(List(items))),
        new("tempitems", static hero => Filled(hero._tempPackage.PackJsonData()), static (hero, items) => hero._tempPackage.UnpackFromJsonData(List(items))),
        new("soulOfDust",
            static hero => Filled([.. Dusts().Where(id => hero._purses[id].Held > 0).SelectMany(id => new JsonNode[] { id - DustBefore, hero._purses[id].Held })]),
            static (hero, dusts) => Pairs(dusts, (order, amount) => hero.AddSoulOfDust(order, amount))),
        new("ArtifactStarGem",
            static hero => new JsonArray([.. StarGems().Select(id => JsonValue.Create(hero._purses[id].Held))]),
            static (hero, gems) =>
            {
                foreach (var (id, held) in StarGems().Zip(List(gems)))
                    hero._purses[id].Held = held.As(0L);
            }),
        new("killMonster",
            static hero => Filled([.. hero._killTimes.SelectMany(static kill => new[] { Digits(kill.Key), Digits(kill.Value) })]),
            static (hero, kills) => Pairs(kills, (monster, time) => hero._killTimes[monster] = (uint)time)),
        new("maillist",
            static hero => Filled([.. hero._ListMailStatus.Select(static mail => mail.PackJsonData())]),
            static (hero, mails) => hero._ListMailStatus.AddRange(List(mails).Select(CMailStatus.UnpackFromJsonData))),
        new("ROHD2",
            static hero => new JsonArray([.. Enumerable.Range(0, hero._arrRoadOfHeroData2.Length).Select(i => Digits(hero._arrRoadOfHeroData2[i]))]),
            static (hero, offers) =>
            {
                foreach (var (i, offer) in List(offers).Take(hero._arrRoadOfHeroData2.Length).Index())
                    hero._arrRoadOfHeroData2[i] = offer.As(Unset);
            }),
        new("popular",
            static hero => Filled([.. hero._arrPopular.Select(static reward => Digits(reward))]),
            static (hero, rewards) => hero._arrPopular.AddRange(List(rewards).Select(static reward => reward.As(0u)))),
        new("mcardlist",
            static hero => Filled([.. hero._ListMansterCardStatus.Select(static card => card.PackJsonData())]),
            static (hero, cards) => hero._ListMansterCardStatus.AddRange(List(cards).Select(card => CMonsterCardStatus.UnpackFromJsonData(card, hero)))),
        new("_listheaderboard",
            static hero => Filled([.. hero._ListHaveHeaderBoard.Select(static id => Digits(id))]),
            static (hero, boards) => hero._ListHaveHeaderBoard.AddRange(List(boards).Select(static id => id.As(0u)).Distinct())),
        new("artifacts",
            static hero => Filled([.. hero._dicArtifacts.Values.Select(static artifact => artifact.PackJsonData())]),
            static (hero, artifacts) =>
            {
                foreach (var saved in List(artifacts))
                    if (saved is not null && new Artifact() is var artifact)
                    {
                        artifact.UnpackFromJsonData(saved);
                        hero._dicArtifacts[artifact._insID] = artifact;
                    }
            }),
        // After the artifacts, for it is one of them.
        Number<uint>("artifactIns", static hero => hero._Artifact?._insID ?? 0, static (hero, id) => hero._Artifact = hero._dicArtifacts.GetValueOrDefault(id)),
    ];

    static JsonArray? Filled(JsonArray list) => list.Count > 0 ? list : null;

    static JsonArray List(JsonNode data) => data as JsonArray ?? [];

    static void Pairs(JsonNode data, Action<uint, long> read)
    {
        foreach (var pair in List(data).Chunk(2))
            if (pair is [var key, var value])
                read(key.As(0u), value.As(0L));
    }
}
