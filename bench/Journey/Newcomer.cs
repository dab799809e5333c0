using Gloamhold.Desktop;

namespace Gloamhold.Bench;

/// <summary>A simulated player who starts a new game and plays it like a sensible person. He explores and fights, and goes home when the hero can't go on.</summary>
/// <param name="hasty">True for a player who heads for the way down, takes only what is near, and is careless until the first defeat.</param>
public sealed partial class Newcomer(ProvingGround ground, bool hasty)
{
    const float WalkFrame = .1f, FightFrame = 1 / 30f; // seconds
    const float WindowSeconds = 3, PortalSeconds = 4;
    const double MaxLayerMinutes = 90;

    readonly GameApplication _game = ground.Game;

    /// <summary>The ids of all currencies and items except gold, experience and gear.</summary>
    readonly uint[] _countedItems = [.. DataManager.Instance()._arrItemData.Where(static data => data._id > Resource.Gold && data._id != Resource.Exp && !data.isEquipment()).Select(static data => data._id)];

    LayerStatistics _statistics = new();
    double _layerStart, _levelStart;
    uint _level;

    /// <summary>Raised when some time has passed in the game.</summary>
    public event Action? Passed;

    Player Hero => _game.GetPlayer()!;

    double Now => _game.Scene.Clock.RealNow / 60;

    /// <summary>Plays some layers, and returns the statistics of each when it is done. Ends early if the hero can't go on.</summary>
    /// <param name="from">The first layer. Below layer 1 the hero begins as the balance expects him there.</param>
    public IEnumerable<LayerStatistics> Play(int layers, int from = 1)
    {
        if (from > 1 || _game.GetPlayer() is not { HasName: false }) // otherwise the game already has a new hero
        {
            _game.Data.Hero = from > 1 ? TypicalHero.Create(from) : null;
            if (_game.Data.Hero is { } veteran)
                TypicalHero.GiveMines(veteran, from, ground.Model);
            _game.StartPlaying();
        }
        (_morning, _levelStart, _level) = (Now, Now, Hero.GetLevel());
        Wait(1); // the game tells its story
        DismissDialogs();
        Wait(1);
        _game.EnterGame((uint)from);
        for (uint layer = (uint)from; layer < from + layers; layer++)
        {
            (_statistics, _layerStart) = (new() { Layer = layer, Hasty = hasty }, Now);
            _explorer = new(_game) { IsThorough = !hasty, WantsMetal = _lacksMetal };
            if (!CrossLayer())
                break;
            var statistics = ground.Think(CompleteStatistics);
            GoDown();
            yield return statistics;
        }
        Wait(TapSeconds); // until the player sees the layer
        _game.LeaveGame(bDead: false);
        _game.Scene.Root["hero's time"].DestroyNow();
        _game.Data.Hero = null; // so that the next player begins with a new hero
    }

    /// <summary>Plays on with the current hero until the process ends.</summary>
    public void PlayOn()
    {
        for (_level = Hero.GetLevel(); ;)
        {
            (_statistics, _layerStart, _explorer) = (new(), Now, new(_game) { IsThorough = !hasty, WantsMetal = _lacksMetal });
            if (CrossLayer())
                GoDown();
            else
                GoHome(fallen: false);
        }
    }

    /// <summary>Plays a layer until the hero stands at its open way down. Returns false if he doesn't get there.</summary>
    bool CrossLayer()
    {
        Wait(TapSeconds); // until the player sees the layer
        while (Now - _layerStart - _statistics.Waited < MaxLayerMinutes)
        {
            TakeOffers();
            if (Hero.GetHp() == 0)
                GetUp();
            else if (Hero.GetHpRate() < MinHealthInFight && CarriedPotions == 0 && _isCareful)
                GoHome(fallen: false);
            else if (ground.Think(_explorer.ChooseGoal) is not { } goal)
                return false;
            else if (GoAndTake(goal) && goal.Kind == eBlockFuncType.eBFTypeTransformPort)
                return true;
        }
        return false;
    }

    void WaitForEnergy()
    {
        for (double since = Now; Hero.GetEnergy() == 0; _statistics.Waited = _statistics.Waited + Now - since, since = Now)
            Wait(60);
    }

    void Wait(float seconds)
    {
        ground.Pass(seconds);
        Passed?.Invoke();
    }

    /// <summary>Closes all dialogs. If the layer offers a choice of advantages, takes the first one.</summary>
    void DismissDialogs()
    {
        if (_game.Windows.IsOpen<uiLayerAddon>())
            FindConfirmButton(_game.Windows.Of<uiLayerAddon>().Node)?.Click();
        _game.CloseDialogs();
    }

    static Button? FindConfirmButton(Node below) => below.Children.Select(static child => child.Name == "confirm" ? (Button)child : FindConfirmButton(child)).FirstOrDefault(static button => button is not null);

    void RecordGold(string from, Action happens)
    {
        long gold = Hero.GetMoney();
        happens();
        if (Hero.GetMoney() > gold)
            _statistics.Earned[from] = _statistics.Earned.GetValueOrDefault(from) + Hero.GetMoney() - gold;
    }

    LayerStatistics CompleteStatistics()
    {
        var attr = Hero.GetAttr();
        double attack = (attr.GetVal(eRoleAttr.eRAAttackMinVal) + attr.GetVal(eRoleAttr.eRAAttackMaxVal)) / 2;
        (_statistics.Minutes, _statistics.Level, _statistics.Flasks) = (Now - _layerStart - _statistics.Waited, Hero.GetLevel(), CarriedPotions);
        (_statistics.Attack, _statistics.Health) = (attack / ground.Model["heroAttack", _statistics.Layer], Hero.GetMaxHp() / ground.Model["heroHealth", _statistics.Layer]);
        (_statistics.Gold, _statistics.Gems, _statistics.Energy) = (Hero.GetMoney(), Hero.GetGem(), Hero.GetEnergy());
        _statistics.GemsSpent = Hero.GetPurse(Resource.Gems)!.Spent;
        _statistics.Steps = Enumerable.Range(0, (int)UIEquipmentType.eEquipMax).Average(slot => Hero.GetEquipmentStrengthen((uint)slot));
        _statistics.Piles = _countedItems.Select(id => (id, Count: Hero.GetItemAmount(id))).Where(static pile => pile.Count > 0)
            .GroupBy(static pile => DataManager.Instance().GetItemData(pile.id)!.getName()).ToDictionary(static kind => kind.Key, static kind => kind.Sum(static pile => pile.Count));
        _statistics.Bag = (double)Hero.GetItemPackage().GetFillItemSlotAmount(bItemPackage: true, bIncludeConsumeType: true) / Hero.GetPackageSize();
        return _statistics;
    }
}
