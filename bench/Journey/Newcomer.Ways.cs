using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Bench;

// How the simulated player walks, fights and talks on a layer.
public sealed partial class Newcomer
{
    const float CarefulTapDelay = .9f, HastyTapDelay = .45f; // seconds
    const double MaxWayMinutes = 1;
    const float MinHealthForStrongFoe = .9f, MinHealthForFoe = .6f, MinHealthInFight = .35f; // the hero drinks below these shares of his health
    const int MaxTalkPages = 5;
    const int DefeatsBeforeHelp = 3; // defeats by the same foe before the hero goes home for help

    static readonly Dictionary<uint, string> _ranks = new() { [MonsterId.Elite] = "elite", [MonsterId.Gilded] = "gilded", [MonsterId.KeyBearer] = "key", [MonsterId.Gatekeeper] = "door" };

    Explorer _explorer = new(ground.Game);

    readonly HashSet<uint> _knownTricks = []; // ids of tricks that have beaten the hero

    bool _isCareful = !hasty;

    /// <summary>Goes to a block, fights if necessary, and takes what is there. Returns true if the hero stands there at the end.</summary>
    bool GoAndTake(GameMapBlock goal)
    {
        Wait(hasty ? HastyTapDelay : CarefulTapDelay);
        var run = _game.Run!;
        bool fights = GameMapBlock.IsMonster(goal.Kind);
        if (fights)
            Prepare(strong: goal.Kind is not (eBFTypeMonsterNormal or eBFTypeMonsterKey));
        RecordGold(fights ? "fights" : goal.Kind == eBFTypeMoneyBag ? "purses" : "chests", () => Go(run, goal));
        if (goal.Kind == eBFTypeEvent && Hero.GetHp() > 0)
            RecordGold("meetings", () => Talk(run));
        _explorer.EndWay(goal);
        DismissDialogs();
        return run.At == (goal.X, goal.Y);
    }

    void Go(Expedition run, GameMapBlock goal)
    {
        run.Go(goal.X, goal.Y);
        for (double until = Now + MaxWayMinutes; Hero.GetHp() > 0 && (run.IsWalking || run.Fight is not null) && Now < until;)
            if (run.Fight is { } fight)
                Fight(run, fight);
            else
                Wait(WalkFrame);
    }

    void Prepare(bool strong)
    {
        while (Hero.GetHpRate() < (!_isCareful ? MinHealthInFight : strong ? MinHealthForStrongFoe : MinHealthForFoe) && Drink())
            Wait(1);
        if (Hero.GetMp() < Hero.GetMaxMp() * MinHealthInFight)
            foreach (uint potion in _manaPotions)
                Hero.UseReachable(potion);
        if (strong && _explorer.MostDefeats > 0)
            foreach (uint soup in _soups)
                Hero.UseReachable(soup);
    }

    /// <summary>Gives random answers in a conversation, because a new player doesn't know what follows.</summary>
    void Talk(Expedition run)
    {
        for (int pages = 0; pages < MaxTalkPages && Hero.GetHp() > 0 && run.Map.LayerEventPage is { } page; pages++)
        {
            Wait(WindowSeconds);
            run.Map.OnLayerEventSelect(_game.GetRandom().Whole(0, page.select.Count));
            DismissDialogs();
            if (run.Fight is { } fight)
                Fight(run, fight);
        }
    }

    void Fight(Expedition run, Fight fight)
    {
        var leader = fight.Monsters[0].GetMonsterData();
        uint foe = leader._id;
        bool plain = fight.Monsters.All(static monster => monster.GetMonsterData()._uType == 0);
        uint[] tricks = [.. fight.Monsters[0].Tricks.Select(static trick => trick.Data?._id ?? 0)];
        _statistics.Fights++;
        while (run.Fight is not null)
        {
            Wait(FightFrame);
            if (Hero.GetHp() == 0 || Hero.GetAttackTarget() is null || !Hero.IsFighting())
                continue;
            if (_isCareful && Hero.GetHpRate() < (_explorer.HasLostTo(foe) ? MinHealthForFoe : MinHealthInFight))
                Drink();
            TypicalPlayer.Cast(Hero, plain, tricks.Any(_knownTricks.Contains));
        }
        string rank = _ranks.GetValueOrDefault(MonsterId.RankOf(foe), leader.IsBoss ? "boss" : "common");
        if (Hero.GetHp() > 0)
        {
            _statistics.Lowest = Math.Min(_statistics.Lowest, Hero.GetHpRate());
            _statistics.Hurt.TryAdd(rank, []);
            _statistics.Hurt[rank].Add(TypicalPlayer.GetHealthLoss(Hero));
            return;
        }
        _explorer.CountDefeat(foe);
        _knownTricks.UnionWith(tricks);
        _statistics.FellTo.Add(rank);
    }

    /// <summary>Revives the hero on the spot if he can pay and this foe hasn't beaten him too often, or else goes home. No time may pass before, or the game would ask the player.</summary>
    void GetUp()
    {
        _statistics.Falls++;
        _isCareful = true;
        _explorer.IsThorough = !hasty || _statistics.Falls > 1;
        if (_explorer.MostDefeats % DefeatsBeforeHelp != 0 && Expedition.PriceOfRising(Hero) is var price && price <= Hero.GetGem() && Hero.Pay(price, nameof(GetUp)))
        {
            Hero.Relive();
            Wait(WindowSeconds);
        }
        else
            GoHome(fallen: true);
    }
}
