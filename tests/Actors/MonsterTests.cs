using Gloamhold.Bench;

namespace Gloamhold.Tests;

/// <summary>The game's own monsters, each against a typical hero of its layer.</summary>
[Collection("game")]
public sealed class MonsterTests : IDisposable
{
    const float LongestFight = 200;
    const int MaxFights = 12; // against each monster, because a skill may not come up in the first ones
    const uint LastHeroSkill = 5000000; // higher skill ids belong to monsters
    const uint Layers = 600, LayersOfRegion = 60, GreatHiccup = 5053001;

    readonly ProvingGround _ground = new();
    readonly List<string> _faults = [];
    readonly HashSet<uint> _workingSkills = [];

    public MonsterTests() => Log.Written += CollectError;

    public void Dispose()
    {
        Log.Written -= CollectError;
        _ground.Dispose();
    }

    [Fact]
    public void All_monsters_can_strike_and_be_beaten_and_use_their_skills()
    {
        var data = _ground.Game.Data;
        for (uint layer = LayersOfRegion; layer <= Layers; layer += LayersOfRegion)
        {
            var player = _ground.CreatePlayer((int)layer);
            foreach (var monster in data._arrMonsterData.Where(monster => MonsterId.LayerOf(monster._id) == layer).ToArray())
                CheckMonster(player, monster._id, thorough: monster.IsBoss || MonsterId.RankOf(monster._id) == MonsterId.Gatekeeper, tricks: monster._tricks);
        }
        var mountain = data._arrWorldBoss[0];
        CheckMonster(_ground.CreatePlayer(10), mountain._monster, thorough: false, healthShare: .002f, tricks: mountain._tricks); // one hero can only take a small share of the mountain's health
        _workingSkills.Add(GreatHiccup); // ends the fight, so the tests of the mountain's balance cover it
        CheckMonster(_ground.CreatePlayer(10), mountain._weatherMonster, thorough: false, healthShare: .002f, tricks: mountain._elementTricks); // Grandmother Weather, who answers the hero's elements
        foreach (var skill in data._arrSkillData.Where(skill => skill._id > LastHeroSkill && !_workingSkills.Contains(skill._id)).ToArray()) // some skills appear only on a few layers
            if (data._arrMonsterData.Find(monster => monster._arrSkillID.Contains(skill._id)) is { } who && MonsterId.LayerOf(who._id) is <= Layers and var layer)
                CheckMonster(_ground.CreatePlayer((int)layer), who._id, thorough: true, tricks: who._tricks);
        _faults.AddRange(data._arrSkillData.Where(skill => skill._id > LastHeroSkill && !_workingSkills.Contains(skill._id)).Select(static skill => $"Nobody does {skill.getName()}"));
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <param name="thorough">True if the fight is long enough for all skills of the monster.</param>
    /// <param name="healthShare">The share of health with which the monster begins.</param>
    void CheckMonster(TypicalPlayer player, uint id, bool thorough, float healthShare = 1, params ReadOnlySpan<uint> tricks)
    {
        var faults = CheckFight(player, id, thorough, healthShare, tricks);
        for (int fight = 1; fight < MaxFights && faults.Count > 0; fight++)
            faults = CheckFight(player, id, thorough, healthShare, tricks);
        _faults.AddRange(faults);
    }

    /// <summary>Runs one fight, and returns its faults, such as a skill that the monster never used.</summary>
    List<string> CheckFight(TypicalPlayer player, uint id, bool thorough, float healthShare, ReadOnlySpan<uint> tricks)
    {
        List<string> faults = [];
        var hero = player.Hero;
        player.Restore();
        var fight = _ground.StartFight(player, new([id], tricks));
        var monster = fight.Monsters[0];
        monster.ResetHp((long)(monster.GetMaxHp() * healthShare));
        uint[] skills = [.. monster._data._arrSkillID, .. monster.Tricks.Select(static trick => trick.Data!._skill)];
        var done = new HashSet<uint>();
        bool strikes = false;
        for (float seconds = 0; fight.Enabled && seconds < LongestFight; seconds += Clock.FixedStep)
        {
            _ground.Game.Scene.Step(Clock.FixedStep);
            player.Step(Clock.FixedStep);
            done.UnionWith(skills.Where(skill => HasSkillWorked(skill, monster, hero)));
            done.UnionWith(monster.Tricks.Where(trick => HasTrickWorked(trick, monster, hero)).Select(static trick => trick.Data!._id));
            strikes |= hero.GetHp() < hero.GetMaxHp();
            if (hero.GetHp() > 0)
                hero.ResetHp(0);
        }
        _workingSkills.UnionWith(done);
        string name = $"{id} {monster.GetName()}";
        if (fight.Enabled || monster.GetHp() > 0)
            faults.Add($"{name} can't be beaten");
        if (!strikes)
            faults.Add($"{name} can't strike");
        foreach (uint left in thorough ? skills.Concat(tricks.ToArray()).Where(left => left != 0 && !done.Contains(left)) : [])
            faults.Add($"{name} never does {left}");
        fight.Node.DestroyNow();
        return faults;
    }

    /// <summary>True if a skill has worked: its form or status is there, or it was the monster's last skill and the hero is hurt.</summary>
    static bool HasSkillWorked(uint id, Monster monster, Player hero) => DataManager.Instance().GetSkillData(id) switch
    {
        null => false,
        { _uTransformID: not 0 and var form } => monster.GetName() == DataManager.Instance().GetMonsterData(form)!.getName(),
        { _idSelfStatus: { Count: > 0 } own } => own.Keys.Any(monster.GetRoleStatus().HasStatus),
        { _randomStatus: { Length: > 0 } lots } => lots.Any(lot => monster.GetRoleStatus().HasStatus(lot.Status)),
        { _idTargetStatus: { Count: > 0 } left } when left.Keys.Any(hero.GetRoleStatus().HasStatus) => true,
        _ => monster._lastSkill?._id == id && hero.GetHp() < hero.GetMaxHp(),
    };

    static bool HasTrickWorked(AICtrl trick, Monster monster, Player hero) =>
        trick._aiSkill is not null || trick.Data!._selfStatus.Any(monster.GetRoleStatus().HasStatus) || trick.Data._targetStatus.Any(hero.GetRoleStatus().HasStatus);

    void CollectError(LogLine line)
    {
        if (line.Level >= LogLevel.Error)
            _faults.Add(line.Message);
    }
}
