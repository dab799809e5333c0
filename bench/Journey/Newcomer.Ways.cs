using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Bench;

// How the simulated player walks, fights and talks on a layer.
public sealed partial class Newcomer
{
    const float Look = .9f, Glance = .45f; // seconds
    const double Patience = 1;
    const float Whole = .9f, Careful = .6f, Close = .35f; // the hero drinks below these shares of his health
    const int LongTalk = 5;
    const int LastFall = 3; // defeats by the same foe before the hero goes home for help

    static readonly Dictionary<uint, string> _ranks = new() { [MonsterId.Elite] = "elite", [MonsterId.Gilded] = "gilded", [MonsterId.KeyBearer] = "key", [MonsterId.Gatekeeper] = "door" };

    Explorer _explorer = new(ground.Game);

    readonly HashSet<uint> _read = []; // ids of tricks that have beaten the hero

    bool _wary = !hasty;

    /// <summary>Goes to a block, fights if necessary, and takes what is there. Returns true if the hero stands there at the end.</summary>
    bool Reach(GameMapBlock goal)
    {
        Wait(hasty ? Glance : Look);
        var run = _game.Run!;
        bool fights = GameMapBlock.IsMonster(goal.Kind);
        if (fights)
            Prepare(strong: goal.Kind is not (eBFTypeMonsterNormal or eBFTypeMonsterKey));
        Gain(fights ? "fights" : goal.Kind == eBFTypeMoneyBag ? "purses" : "chests", () => Go(run, goal));
        if (goal.Kind == eBFTypeEvent && Hero.GetHp() > 0)
            Gain("meetings", () => Talk(run));
        _explorer.Leave(goal);
        Dismiss();
        return run.At == (goal.X, goal.Y);
    }

    void Go(Expedition run, GameMapBlock goal)
    {
        run.Go(goal.X, goal.Y);
        for (double until = Now + Patience; Hero.GetHp() > 0 && (run.IsWalking || run.Fight is not null) && Now < until;)
            if (run.Fight is { } fight)
                Fight(run, fight);
            else
                Wait(Walk);
    }

    void Prepare(bool strong)
    {
        while (Hero.GetHpRate() < (!_wary ? Close : strong ? Whole : Careful) && Drink())
            Wait(1);
        if (Hero.GetMp() < Hero.GetMaxMp() * Close)
            foreach (uint potion in _manaPotions)
                Hero.UseAtHand(potion);
        if (strong && _explorer.WorstFoe > 0)
            foreach (uint soup in _soups)
                Hero.UseAtHand(soup);
    }

    /// <summary>Gives random answers in a conversation, because a new player doesn't know what follows.</summary>
    void Talk(Expedition run)
    {
        for (int pages = 0; pages < LongTalk && Hero.GetHp() > 0 && run.Map.LayerEventPage is { } page; pages++)
        {
            Wait(Window);
            run.Map.OnLayerEventSelect(_game.GetRandom().Whole(0, page.select.Count));
            Dismiss();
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
        _story.Fights++;
        while (run.Fight is not null)
        {
            Wait(Combat);
            if (Hero.GetHp() == 0 || Hero.GetAttackTarget() is null || !Hero.IsFighting())
                continue;
            if (_wary && Hero.GetHpRate() < (_explorer.Fears(foe) ? Careful : Close))
                Drink();
            TypicalPlayer.Cast(Hero, plain, tricks.Any(_read.Contains));
        }
        string rank = _ranks.GetValueOrDefault(MonsterId.RankOf(foe), leader.IsBoss ? "boss" : "common");
        if (Hero.GetHp() > 0)
        {
            _story.Lowest = Math.Min(_story.Lowest, Hero.GetHpRate());
            _story.Hurt.TryAdd(rank, []);
            _story.Hurt[rank].Add(TypicalPlayer.HurtOf(Hero));
            return;
        }
        _explorer.Fear(foe);
        _read.UnionWith(tricks);
        _story.FellTo.Add(rank);
    }

    /// <summary>Revives the hero on the spot if he can pay and this foe hasn't beaten him too often, or else goes home. No time may pass before, or the game would ask the player.</summary>
    void GetUp()
    {
        _story.Falls++;
        _wary = true;
        _explorer.IsThorough = !hasty || _story.Falls > 1;
        if (_explorer.WorstFoe % LastFall != 0 && Expedition.PriceOfRising(Hero) is var price && price <= Hero.GetGem() && Hero.Pay(price, nameof(GetUp)))
        {
            Hero.Relive();
            Wait(Window);
        }
        else
            GoHome(fallen: true);
    }
}
