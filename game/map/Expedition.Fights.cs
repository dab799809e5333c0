using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// Whom he runs into, and how he gets up again.
public sealed partial class Expedition
{
    const uint Beginner = 2; // up to this level each victory is one
    const float CheerSeconds = 1.6f, FallenSeconds = .4f, PlainSeconds = .3f;
    internal const uint FreeRise = 9; // down to this layer it is no feat to get up, and who knows no deeper one does it for free
    const uint LastCheapRise = 1;

    GameMapBlock? _foe; // whom he fights

    /// <summary>The fight that is on.</summary>
    public Fight? Fight { get; private set; }

    /// <summary>A fight has begun, or is over.</summary>
    public event Action? Changed;

    /// <summary>Who would fight there. Rare ones shine, and deep down gatekeepers lose their patience after a time.</summary>
    public MonsterGroup FoesOn(GameMapBlock block)
    {
        var foes = MonsterGroup.Around(block.Monster);
        foes.GetMonsterByIdx(0).IsGilded = MonsterId.RankOf(block.Monster) == MonsterId.Gilded;
        foreach (var monster in foes.Monsters)
            monster._isCrazyBoss = block.Kind == eBFTypeMonsterDoor && Map.Layer >= Game.Data.GetGameConfig()._crazyMap.data;
        return foes;
    }

    /// <summary>What it costs him in gems to get up again.</summary>
    public static long PriceOfRising(Player hero)
    {
        if (hero.GetMaxMapLev() <= FreeRise)
            return 0;
        int price = DataManager.Instance().GetGameConfig()._reliveNeedBaseGem.data * (hero.GetReliveTimes() > LastCheapRise ? 2 : 1);
        return hero.GetRoleRight().Price((uint)price, eAddonEffectType.eAETRelife);
    }

    /// <summary>He gets up again, for gems. False if he lacks them.</summary>
    public static bool Rise(Player hero)
    {
        if (!hero.Pay(PriceOfRising(hero), nameof(Rise)))
            return false;
        hero.Relive();
        return true;
    }

    /// <summary>With the last one the block is his at once: no save may hold both his loot and those who left it.</summary>
    void Count(Monster beaten)
    {
        if (_foe is not null)
            _hero.DidKill(_foe.Cell.Kind, beaten.GetMonsterData());
        if (_foe is { IsCleared: false } && beaten.Group?.GetNextMonsterTarget() is null)
            Map.OnBeaten(_hero, _foe);
    }

    void Meet(GameMapBlock block)
    {
        _way.Clear();
        _foe = block;
        uint id = block.Monster;
        var foes = FoesOn(block);
        var scene = Game.IsWatched ? new FightStage(Node, Game.Library, Map.Config.Biome, foes.Monsters[0].IsBoss) : null;
        var stage = scene?.Node ?? new Node("stage", Node);
        bool plain = _hero.GetLevel() > Beginner && foes.Monsters.All(static monster => monster.GetMonsterData()._uType == 0); // he has no time to dance after each of them
        Fight = new(_hero, foes) { IsPlain = plain };
        Fight.Ended += End;
        Fight.Ended += result => _hero.DidFight(result, id);
        new Node("fight", stage).Add(Fight);
        Changed?.Invoke();

        void End(FightResult result)
        {
            if (result == FightResult.Won && !plain && _hero.GetTransform() is { } winner)
                scene?.Admire(winner);
            Fight!.Later("end", result != FightResult.Won ? FallenSeconds : plain ? PlainSeconds : CheerSeconds, () => Leave(result));
        }

        void Leave(FightResult result)
        {
            Fight = null;
            stage.Destroy();
            Stand();
            _foe = null;
            if (result == FightResult.Won)
            {
                if (!block.IsCleared) // the last one fell without him
                    Map.OnBeaten(_hero, block);
                PickUp();
                _hero.LookAround(Map.Layer);
                Rest();
            }
            else
                Put(Safe);
            ClimbOut();
            Changed?.Invoke();
            Map.GoOnTalking(block, result == FightResult.Won);
            Game.Data.SaveUserData();
        }
    }

    /// <summary>Takes what lies at his feet, and was guarded until now; at the way down he is asked.</summary>
    void PickUp()
    {
        if (Map.WhoStops(At.X, At.Y) is null && Map.GetGameMapBlock(At.X, At.Y) is { Kind: eBFTypeMoneyBag or eBFTypeStatusFlag or eBFTypeSpeedTool or eBFTypeTransformPort } found)
            Map.OnEnter(_hero, found, true);
    }
}
