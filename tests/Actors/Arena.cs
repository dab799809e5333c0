using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

/// <summary>A place for fights in tests, not the arena in the town: a game with a hero, a monster, and only those statuses, advantages and skills that a test defines.</summary>
sealed class Arena : IDisposable
{
    public const uint Boss = 2; // the id of the second monster

    readonly BareGame _game = new();

    /// <param name="models">The assets that contain the fighters' models; null for none.</param>
    public Arena(Assets? models = null)
    {
        if (models is not null)
            _game.Restart(() =>
            {
                foreach (string name in models.Names.Where(static name => !name.StartsWith('@')))
                    _game.Assets.Put(name, models.Bytes(name)!);
            });
        _game.Put("@monster", ["head", .. Enumerable.Range(1, 2).Select(static id =>
            Row("monster", ("id", $"{id}"), ("kind", id == Boss ? "2" : "0"), ("level", "1"), ("gain.health", "10000")))]);
        Assert.True(MonsterData.Load(_game.Data._arrMonsterData));
        Hero = new();
        Foe = new(_game.Data.GetMonsterData(1)!);
        foreach (var fighter in new IRole[] { Hero, Foe })
        {
            fighter._roleAttr.Clear();
            Set(fighter, eRoleAttr.eRAHpVal, 10000);
            Set(fighter, eRoleAttr.eRAMpVal, 100);
            Set(fighter, eRoleAttr.eRAAttackMinVal, 100);
            Set(fighter, eRoleAttr.eRAAttackMaxVal, 100);
            Set(fighter, eRoleAttr.eRAHitRatePercent, 1);
            fighter.ResetHp(0); // 0 stands for the maximum
            fighter.ResetMp(0);
        }
        Hero.SetAttackTarget(Foe);
        Foe.SetAttackTarget(Hero);
    }

    public Player Hero { get; }

    public Monster Foe { get; }

    public DataManager Data => _game.Data;

    public GameApplication Game => _game.Game;

    public static void Set(IRole fighter, eRoleAttr kind, float value) => fighter._roleAttr._arrAttrVal[(int)kind] = value;

    /// <summary>Returns a row of the status table with the given cells.</summary>
    public static string StatusRow(int id, eStatusType kind, params (string Column, string Text)[] cells) =>
        Row("status", [("id", $"{id}"), ("red", "1"), ("green", "1"), ("blue", "1"), ("kind", $"{(int)kind}"), .. cells]);

    public static string AdvantageRow(int id, eAddonEffectType type, float value) => FormattableString.Invariant($"{id},{(int)type},{value},0,0,,0"); // the last four cells only describe it

    public void DefineStatuses(params string[] rows)
    {
        _game.Put("@status", ["head", .. rows]);
        Assert.True(StatusData.LoadStatusData(Data._arrStatusData));
    }

    public void DefineAdvantages(params string[] rows)
    {
        _game.Put("@right", ["head", .. rows]);
        Assert.True(RightData.Load(Data._dicRightData));
    }

    public void DefineSkills(params string[] rows)
    {
        _game.Put("@skill", ["head", .. rows]);
        Assert.True(SkillData.Load(Data._arrSkillData));
    }

    /// <summary>Sets values of the config table, and reloads all tables. Values that aren't given keep their defaults.</summary>
    public void SetConfig(params (string Setting, string Text)[] values)
    {
        _game.Put("@config", Cells("config", "", values));
        _game.Load();
    }

    /// <summary>Defines a row that changes a skill, and one that changes a status. Advantages refer to them by their keys.</summary>
    public void DefineChanges(string skill, string status)
    {
        _game.Put("@right_skill", "head", skill);
        _game.Put("@right_status", "head", status);
        Assert.True(SkillData.LoadChanges(Data._dicSkillDataFix) && StatusData.LoadChanges(Data._dicStatusDataFix));
    }

    public void DefineRide(int id, string model)
    {
        _game.Put("@ride", "head", TableRows.RideRow(("id", $"{id}"), ("model1", model), ("model2", model), ("model3", model), ("model4", model), ("most1", "9"), ("most2", "9"), ("most3", "9"), ("most4", "9"), ("sound", "run")));
        Assert.True(RideData.Load(Data._dicRideData));
    }

    public void Put(string table, params string[] rows) => _game.Put(table, ["head", .. rows]);

    /// <summary>Updates a fighter's statuses for some seconds, in fixed steps.</summary>
    public static void Pass(IRole fighter, float seconds)
    {
        for (float passed = 0; passed < seconds - .001f; passed += .05f)
            fighter.GetRoleStatus().Update(.05f);
    }

    public void Dispose() => _game.Dispose();
}
