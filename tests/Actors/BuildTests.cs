/*
 * Checks how the hero of another player is read from JSON text, written again and used in a fight.
 * GetBuild packs a hero and takes out the part under "basedata", ChangeBuild alters single values
 * in it, and ReadBuild wraps the result again and hands it to PvpPlayer.Read. The tests cover
 * faithful copies, damaged and extreme values, pets, and the older form of the data.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Tests;

/// <summary>Builds: the heroes of other players, as the server sends them.</summary>
[Collection("game")]
public sealed class BuildTests : IDisposable
{
    readonly RealGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_build_is_read_and_written_again_without_a_difference()
    {
        var hero = _game.CreateFullHero();
        hero._lastBuildVersion--; // as if an older version of the game had saved the hero; reading the build must keep that
        string build = GetBuild(hero);
        var stranger = ReadBuild(build);
        // A stranger packs to the bare build, without the "basedata" around it that the player's
        // own hero has.
        Assert.Equal(build, stranger.PackToJsonData(bSynch: true));
        // Equal text doesn't show that the attributes were calculated after reading, so values
        // derived from them are compared too.
        Assert.Equal((hero.GetFightVaule(), hero.GetMaxHp(), hero.GetAttackSpeedMS()), (stranger.GetFightVaule(), stranger.GetMaxHp(), stranger.GetAttackSpeedMS()));
    }

    /// <summary>The game reads rivals on another thread while the hero fights. The fight's random numbers must not be used there.</summary>
    [Fact]
    public void Reading_a_build_draws_no_random_numbers()
    {
        // The hero is created and packed before anything is measured, so numbers drawn for that
        // don't count.
        string build = GetBuild(_game.CreateFullHero());
        Assert.Equal(DrawAfter(static () => { }), DrawAfter(() => ReadBuild(build)));

        (int, int) DrawAfter(Action action)
        {
            // Both generators start from the same seed each time. If the action drew even one
            // number from either, the next number from it would be another one than after the
            // empty action.
            _game.Game.Seed(1);
            action();
            return (_game.Game.GetRandom().Whole(0, int.MaxValue), _game.Game.Chance.Whole(0, int.MaxValue));
        }
    }

    /// <summary>In each case one value is missing or wrong. The whole build must be refused, and the player's own hero must not change.</summary>
    [Fact]
    public void A_damaged_build_is_refused()
    {
        var hero = _game.CreateFullHero();
        // The player's hero is packed before the first attempt and compared at the end, which
        // would reveal a change made by any of them.
        string own = hero.PackToJsonData(bSynch: false), build = GetBuild(hero);
        (string Key, string? Value)[] faults =
        [
            ("LEV", null), ("LEV", "0"), ("LEV", "-1"), ("LEV", "\"high\""), ("LEV", "1e99"), ("STR", null), ("VIT", "{}"), ("SK", null),
            ("_idPlayer", "[7]"), ("FACE", "\"x\""), ("WLEV", "\"\""), ("WSTARS", null), ("WVIEW", "true"),
        ];
        foreach (var (key, value) in faults)
            AssertRefused(ChangeBuild(build, (key, value)), $"{key}: {value ?? "missing"}");
        // Empty text, values that aren't objects, an object without content, a build that is cut
        // off, one with a surplus brace, and 100,000 nested arrays. Read has to return null for
        // them; an exception would fail the test.
        foreach (string text in new[] { "", " ", "null", "7", "[]", "[[]]", "{}", build[..^9], build + "}", new('[', 100_000) })
            AssertRefused(text, text);
        Assert.Equal(own, hero.PackToJsonData(bSynch: false));

        // The message is cut to 60 characters, since one of the texts has 100,000.
        static void AssertRefused(string text, string why) =>
            Assert.True(PvpPlayer.Read(text) is null, $"It was taken although it is damaged: {why[..Math.Min(60, why.Length)]}");
    }

    /// <summary>Impossible values are left out or limited, and the remaining hero can be fought.</summary>
    [Fact]
    public void A_hostile_build_breaks_no_fight()
    {
        var hero = _game.CreateFullHero();
        // These are pieces of JSON text for the build below: a learned skill, the id of a real
        // piece of gear, and the greatest uint.
        string skill = $"[\"{_game.Data._arrSkillData[0]._id}\"]", item = $"{_game.Data._arrItemData.First(static item => item.isEquipment())._id}", most = $"{uint.MaxValue}";
        // Every status of the table gets values such as NaN, Infinity and the least long. The
        // build contains this list twice, so each status is also a duplicate.
        string every = string.Join(',', _game.Data._arrStatusData.Select(static status => $"""["{status._id}","NaN","-1","{long.MinValue}","77","NaN","Infinity"]"""));
        string build = ChangeBuild(GetBuild(hero),
            ("LEV", most), ("AGI", most), ("VIT", "150000000"), ("WLEV", most), ("WSTARS", most), ("WCORNER", most), ("curRide", most), ("curskin", most),
            ("strengthen", $"[{most},{most},null,[],-1]"), ("demon", $"[{most},{most},0,99,1]"), ("status", $"[7,[],{every},{every}]"),
            ("SK", $"[{string.Join(',', Enumerable.Repeat(skill, 20_000))}]"), ("right", $"[{string.Join(',', _game.Data._dicRightData.Keys)}]"),
            ("equipment", $"""[["99",2,"{item}"],["0",2,"{item}","1","0","9","1","2","{item}","4000000000","NaN","Infinity","1","1e38","1e38"],["1",2,"{item}","-4"]]"""),
            ("pets", "[null,[],{},[[]]]"), ("dicRide", """[["1","-9","99999999","x"],7]"""), ("skin", """["2","2","x",null]"""), ("artifact", "{}"),
            ("artifactstar", $"""["1",{int.MaxValue},"1"]"""), ("artifactlevel", "7"));
        var stranger = ReadBuild(build);
        // The build lists one skill 20,000 times, and it must be learned once.
        Assert.Single(stranger.GetPlayerSkill().Learned);

        _game.Game.Mode = FightMode.Duel;
        stranger.ResetHp(0);
        hero.OnEnterFighting();
        stranger.OnEnterFighting();
        hero.SetAttackTarget(stranger);
        stranger.SetAttackTarget(hero);
        // 500 steps of .02 make ten seconds, in which the stranger strikes once a second,
        // beginning with the first step.
        for (int step = 0; step < 500; step++)
        {
            hero.Update(.02f);
            stranger.Update(.02f);
            if (step % 50 == 0)
                stranger.OnAttack();
            // Restores full health after each step, so that the hero outlives even a stranger with
            // extreme values and the fight goes on to the end.
            hero.ResetHp(0);
        }
        // The stranger gets full health again before the hero strikes back. The health left after
        // that blow must lie between 0 and the maximum.
        stranger.ResetHp(0);
        hero.OnAttack();
        Assert.InRange(stranger.GetHp(), 0, stranger.GetMaxHp());
    }

    /// <summary>Of each pet family only the most developed pet that the tables know is used. Unknown pets stay in the data.</summary>
    [Fact]
    public void Only_one_pet_of_a_family_is_read_and_its_training_is_limited()
    {
        // The numbers come in groups of three that begin with an attribute and its amount: 2 and 3
        // come back as 3 points of attack. The 4000000000 must shrink to the limit for health.
        const string Trained = """["5","4000000000","1","28","9","1","2","3","1","0","0","0","0","0","0","0","0","0"]""";
        string build = ChangeBuild(GetBuild(new()), ("pets", $"""[["1000003"],["1000099"],["1000007"],["1010000","0","0","0","0","1","0","0",{Trained},"0"]]"""));
        var stranger = ReadBuild(build);
        // 1000007 wins over 1000003 of the same family, and the pets that remain keep the order of
        // the data.
        Assert.Equal([1000007u, 1010000u], stranger._listPet.Select(static pet => pet._idPetData));
        Assert.Contains("\"1000099\"", stranger.PackToJsonData(bSynch: true));
        var training = stranger._listPet[1].GetRoleAttr(JustCurrentStar: true);
        Assert.Equal((stranger._listPet[1]._data!._uTrainBaseHP * PetData.QualityCount, 0, 3), (training.GetVal(eRoleAttr.eRAHpVal), training.GetVal(eRoleAttr.eRAHitRatePercent), training.GetVal(eRoleAttr.eRAAttackVal)));
        // The limit expected above comes from the tables too, so this makes sure that it is itself
        // a moderate number.
        Assert.InRange(training.GetVal(eRoleAttr.eRAHpVal), 1, 10_000);
    }

    [Fact]
    public void The_oldest_builds_are_read_too()
    {
        uint blade = _game.Data._arrItemData.First(static item => item is { _subType: (uint)UIEquipmentType.eEquipWeapon } && item.isEquipment())._id;
        // Removing "equipment" and "pets" leaves only the older keys, which have one entry for
        // each slot and each pet. The number in EQ_9 is the slot, and "FF" marks the pet that
        // follows the hero.
        var stranger = ReadBuild(ChangeBuild(GetBuild(new()), ("equipment", null), ("pets", null), ("EQ_9", $$"""{"id":{{blade}},"Cnt":1}"""), ("PETCNT", "2"),
            ("PET0", """{"ID":1000003,"HP":1,"MP":2,"ATK":3,"DEF":4,"FF":0,"ST0":5,"SV0":7,"TT0":1}"""), ("PET1", """{"ID":1010000,"FF":1}""")));
        Assert.Equal((blade, 1010000u), (stranger.GetEquipPackage().GetItemByIdx(9)!._idData, stranger.GetCurrentFollowPet()!._idPetData));
        // A pet read from the older form is written in the newer one: ST0, SV0 and TT0 become the
        // first group of three in its training.
        Assert.StartsWith("""["1000003","1","2","3","4","0","1","1",["5","7","1",""", stranger._listPet[0].PackJsonData().Write());
    }

    /// <summary>Returns a hero's build, as other players get it.</summary>
    static string GetBuild(Player hero) => JsonNode.Parse(hero.PackToJsonData(bSynch: true))!["basedata"]!.Write();

    /// <summary>
    /// A refused build comes back as null in spite of the exclamation mark, and the test then fails
    /// where it first uses the hero.
    /// </summary>
    static PvpPlayer ReadBuild(string build) => PvpPlayer.Read($$"""{"basedata":{{build}}}""")!;

    /// <summary>Returns a build with some values changed. Null removes a value.</summary>
    static string ChangeBuild(string build, params (string Key, string? Value)[] changes)
    {
        // Values are JSON text, so "0" becomes a number and "\"high\"" a string. Parsing makes a
        // separate tree, and the text passed in stays as it is. A key that doesn't exist yet is
        // added.
        var changed = JsonNode.Parse(build)!.AsObject();
        foreach (var (key, value) in changes)
            if (value is null)
                changed.Remove(key);
            else
                changed[key] = JsonNode.Parse(value);
        return changed.ToJsonString();
    }
}
