using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// The hero's fights on a layer, and how he gets up after a fall.
public sealed partial class Expedition
{
    const uint LastBeginnerLevel = 2; // up to this level, the hero celebrates every victory
    const float VictorySeconds = 1.6f, FallenSeconds = .4f, PlainSeconds = .3f; // from the end of a fight until the hero is back on the layer
    internal const uint LastFreeRiseLayer = 9; // getting up is free for a hero who has been no deeper, and up to this layer it counts for no task
    const uint LastCheapRise = 1; // the price doubles once the hero has got up more often than this in one run

    GameMapBlock? _fightBlock;
    Monster[] _foes = []; // all monsters of the fight, the dead ones too
    uint _leader; // the id of the first monster of the fight; 0 once the victory is counted

    public Fight? Fight { get; private set; }

    public event Action? FightChanged;

    /// <summary>Creates the monsters of a block, as they would fight. On deep layers, gatekeepers get stronger after some time.</summary>
    public MonsterGroup CreateMonsters(GameMapBlock block)
    {
        var foes = MonsterGroup.FromRow(block.Monster);
        foes.GetMonsterByIdx(0).IsGilded = MonsterId.RankOf(block.Monster) == MonsterId.Gilded;
        foreach (var (i, monster) in foes.Monsters.Index())
        {
            monster._isCrazyBoss = block.Kind == eBFTypeMonsterDoor && Map.Layer >= Game.Data.GetGameConfig()._crazyMap.data;
            monster.HasLeftLoot = Map.HasLeftLoot(block, i);
        }
        return foes;
    }

    /// <summary>The price in gems of getting up after a fall.</summary>
    public static long PriceOfRising(Player hero)
    {
        if (hero.GetMaxMapLev() <= LastFreeRiseLayer)
            return 0;
        int price = DataManager.Instance().GetGameConfig()._reliveNeedBaseGem.data * (hero.GetReliveTimes() > LastCheapRise ? 2 : 1);
        return hero.GetRoleRight().Price((uint)price, eAddonEffectType.eAETRelife);
    }

    /// <summary>Lets the fallen hero get up for gems. False if he lacks them.</summary>
    public static bool Rise(Player hero)
    {
        if (!hero.Pay(PriceOfRising(hero), nameof(Rise)))
            return false;
        hero.Relive();
        return true;
    }

    /// <summary>Counts a beaten monster, once. The last one clears the block at once: a save must never hold both its loot and the monsters that left it.</summary>
    void CountBeaten(Monster beaten)
    {
        if (_fightBlock is not { } block)
            return;
        if (!beaten.HasLeftLoot)
        {
            _hero.DidKill(block.Cell.Kind, beaten.GetMonsterData());
            Map.RememberLoot(block, Array.IndexOf(_foes, beaten));
        }
        if (beaten.Group?.GetNextMonsterTarget() is not null)
            return;
        CountVictory();
        if (!block.IsCleared)
            Map.OnBeaten(_hero, block);
    }

    /// <summary>Counts a won fight for the hero's tasks, once.</summary>
    void CountVictory()
    {
        if (_leader != 0)
            _hero.DidFight(FightResult.Won, _leader);
        _leader = 0;
    }

    void BeginFight(GameMapBlock block)
    {
        _way.Clear();
        _fightBlock = block;
        _leader = block.Monster;
        var foes = CreateMonsters(block);
        _foes = [.. foes.Monsters];
        var scene = Game.IsWatched ? new FightStage(Node, Game.Library, Map.Config.Biome, foes.Monsters[0].IsBoss) : null;
        var stage = scene?.Node ?? new Node("stage", Node);
        bool plain = _hero.GetLevel() > LastBeginnerLevel && foes.Monsters.All(static monster => monster.GetMonsterData()._uType == 0); // no dance after each common monster: there are too many
        Fight = new(_hero, foes) { IsPlain = plain };
        Fight.Ended += End;
        new Node("fight", stage).Add(Fight);
        FightChanged?.Invoke();

        void End(FightResult result)
        {
            if (result == FightResult.Won)
                CountVictory(); // the last monster's death may not have been credited to the hero
            if (result == FightResult.Won && !plain && _hero.GetTransform() is { } winner)
                scene?.ZoomOnWinner(winner);
            Fight!.Later("end", result != FightResult.Won ? FallenSeconds : plain ? PlainSeconds : VictorySeconds, () => Leave(result));
        }

        void Leave(FightResult result)
        {
            Fight = null;
            stage.Destroy();
            UpdateHeroNode();
            _fightBlock = null;
            if (result == FightResult.Won)
            {
                if (!block.IsCleared) // the last monster's death was not credited to the hero
                    Map.OnBeaten(_hero, block);
                PickUp();
                _hero.FindFirstOffer(Map.Layer);
                PlayIdle();
            }
            else
                PlaceAt(RetreatBlock);
            ClimbOut();
            FightChanged?.Invoke();
            Map.ContinueMeeting(block, result == FightResult.Won);
            Game.Data.SaveUserData();
        }
    }

    /// <summary>Uses what the monsters have guarded on the hero's own block: gold, a rune or the way down.</summary>
    void PickUp()
    {
        if (Map.GetStoppingGuard(At.X, At.Y) is null && Map.GetGameMapBlock(At.X, At.Y) is { Kind: eBFTypeMoneyBag or eBFTypeStatusFlag or eBFTypeSpeedTool or eBFTypeTransformPort } found)
            Map.OnEnter(_hero, found, bRealEnter: true);
    }
}
