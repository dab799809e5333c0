using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Tests;

/// <summary>The real hero on real layers, led by somebody who always taps the nearest thing.</summary>
[Collection("game")]
public sealed class ExpeditionTests : IDisposable
{
    const float Frame = 1 / 30f;
    const uint Potion = 401001;

    readonly TempFolder _folder = new();
    GameApplication _game;
    readonly Player _hero;
    readonly List<string> _faults = [];

    int _falls;

    public ExpeditionTests()
    {
        DataFolder.Path = _folder.Path;
        _game = new(GameAssets.All, new(_folder.File("preferences.json")));
        _hero = _game.BeginAtOnce();
        _game.Scene.Failed += (error, _) => _faults.Add(error.ToString());
    }

    Expedition Run => _game.Run!;

    public void Dispose()
    {
        _game.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public void A_newcomer_fights_his_way_down_and_comes_home_richer()
    {
        long gold = _hero.GetMoney(), energy = _hero.GetEnergy();
        _game.EnterGame(1);
        for (uint layer = 1; layer <= 3; layer++)
        {
            Assert.Equal(layer, Run.Map.Layer);
            Clear();
            Assert.True(Run.Map.IsWayOpen, $"Nobody can leave layer {layer}.");
            if (layer < 3)
                Assert.True(_game.EnterNextLevel());
        }
        _game.LeaveGame(false);
        Assert.Empty(_faults);
        Assert.Equal((3u, 3L), (_hero.GetMaxMapLev(), energy - _hero.GetEnergy() + _hero.GetLevel() - 1)); // each level gives one back
        Assert.True(_hero.GetMoney() > gold && _hero.GetLevel() > 1);
        Assert.InRange(_falls, 0, 1);
    }

    [Fact]
    public void Who_is_torn_away_goes_on_where_he_was()
    {
        _game.EnterGame(5);
        var goal = Run.Map.Blocks.First(block => block.Kind == eBFTypeMoneyBag && Run.Map.FindPath(Run.At, (block.X, block.Y)) is { Count: > 5 });
        Run.Go(goal.X, goal.Y);
        _game.Scene.Pass(2, Frame);
        _hero.AddHp(-17);
        var (at, foes, health, gold) = (Run.At, Run.Map.Blocks.Sum(static block => block.Monster), _hero.GetHp(), _hero.GetMoney());
        _game.Data.SaveUserData();
        _game.Data.Write(atOnce: true);

        _game = new(GameAssets.All, new(_folder.File("preferences.json"))); // nobody has ended the last one
        var hero = _game.BeginAtOnce();
        Assert.True(_game.ResumeGame());
        Assert.Equal((5u, at, foes, health, gold), (Run.Map.Layer, Run.At, Run.Map.Blocks.Sum(static block => block.Monster), hero.GetHp(), hero.GetMoney()));
        Assert.Equal((true, 1), (hero.IsOut, hero.GetItemPackage().IsOpen(0) ? 1 : 0));
    }

    /// <summary>Does all there is to do on a layer, and ends at the way down.</summary>
    void Clear()
    {
        bool arrived = false;
        Run.Reached += () => arrived = true;
        while (!arrived)
        {
            Prepare();
            var (map, at) = (Run.Map, Run.At);
            var goal = map.Blocks.Where(IsWorthIt)
                .Select(block => (Block: block, Way: map.FindPath(at, (block.X, block.Y)))).Where(static goal => goal.Way is not null)
                .OrderBy(static goal => goal.Block.Kind == eBFTypeTransformPort ? int.MaxValue : goal.Way!.Count).Select(static goal => goal.Block).FirstOrDefault();
            Assert.True(goal is not null, $"He is stuck at {at} on layer {map.Layer}.");
            Assert.True(Run.Go(goal.X, goal.Y));
            for (float passed = 0; Run.IsWalking || Run.Fight is not null; passed += Frame)
            {
                Assert.True(passed < 300, $"He never arrives at {goal.Kind} on layer {map.Layer}. {string.Join(' ', _faults)}");
                Fight();
                _game.Scene.Step(Frame);
            }
            if (_hero.GetHp() > 0)
                continue;
            _falls++;
            Assert.True(_falls < 9, $"He can't go on from layer {map.Layer}.");
            _hero.Relive();
        }
    }

    bool IsWorthIt(GameMapBlock block) => !block.IsCleared && (block.IsGuarded || block.Kind switch
    {
        eBFTypeMoneyBag or eBFTypeDropThing or eBFTypeChest or eBFTypeStatusFlag or eBFTypeOpenHiddenArea or eBFTypeMagicPool or eBFTypeTransformPort => true,
        eBFTypeLockDoor => _hero._uLockDoorKey.data > 0,
        _ => false,
    });

    /// <summary>He casts what he can, and drinks when it gets close.</summary>
    void Fight()
    {
        var skills = _hero.GetPlayerSkill();
        for (uint i = 0; _hero._bFightingStatus && _hero.GetAttackTarget() is { } target && i < skills.GetActiveSkillAmount(); i++)
            if (skills.GetActiveSkillByIdx(i)!.CanCast() && skills.GetCommonCoolTime() == 0)
                skills.UseSkill(skills.GetActiveSkillByIdx(i)!._id, target);
        if (_hero.GetHpRate() < .4f && _hero.GetHp() > 0)
            _hero.GetItemPackage().UseItem(_hero, Potion);
    }

    /// <summary>He puts on what makes him stronger, and learns what he can.</summary>
    void Prepare()
    {
        while (_hero.AssignPoint(_hero._uLeaveAttrPoints.data % 2 == 0 ? eRoleAttr.eRAStrAttrVal : eRoleAttr.eRAVitAttrVal))
        {
        }
        foreach (uint family in new uint[] { 1, 3, 5 })
            _hero.GetPlayerSkill().LearnSkillByGround(family, _hero.GetLevel());
        var bag = _hero.GetItemPackage();
        for (int place = 0; place < bag.Items.Count; place++)
            if (bag.Items[place] is { _itemData: { } data } item && ItemSlots.IsBetter(item))
                _hero.SpawnItem(false, place, true, (int)data._subType);
    }
}
