using Gloamhold.Desktop;

namespace Gloamhold.Bench;

/// <summary>A simulated player who starts a new game and plays it like a sensible person. He explores and fights, and goes home when the hero can't go on.</summary>
/// <param name="hasty">True for a player who heads for the way down, takes only what is near, and is careless until the first defeat.</param>
public sealed partial class Newcomer(ProvingGround ground, bool hasty)
{
    const float Walk = .1f, Combat = 1 / 30f; // seconds
    const float Window = 3, Portal = 4;
    const double Lost = 90;

    readonly GameApplication _game = ground.Game;

    /// <summary>The ids of all currencies and items except gold, experience and gear.</summary>
    readonly uint[] _things = [.. DataManager.Instance()._arrItemData.Where(static data => data._id > Resource.Gold && data._id != Resource.Exp && !data.isEquipment()).Select(static data => data._id)];

    LayerStory _story = new();
    double _begun, _rose;
    uint _level;

    /// <summary>Raised when some time has passed in the game.</summary>
    public event Action? Passed;

    Player Hero => _game.GetPlayer()!;

    double Now => _game.Scene.Clock.RealNow / 60;

    /// <summary>Plays some layers, and returns the statistics of each when it is done. Ends early if the hero can't go on.</summary>
    /// <param name="from">The first layer. Below layer 1 the hero begins as the balance expects him there.</param>
    public IEnumerable<LayerStory> Play(int layers, int from = 1)
    {
        if (from > 1 || _game.GetPlayer() is not { HasName: false }) // otherwise the game already has a new hero
        {
            _game.Data.Hero = from > 1 ? TypicalHero.Make(from) : null;
            if (_game.Data.Hero is { } veteran)
                TypicalHero.Dig(veteran, from, ground.Model);
            _game.Welcome();
        }
        (_gotUp, _rose, _level) = (Now, Now, Hero.GetLevel());
        Wait(1); // the game tells its story
        Dismiss();
        Wait(1);
        _game.EnterGame((uint)from);
        for (uint layer = (uint)from; layer < from + layers; layer++)
        {
            (_story, _begun) = (new() { Layer = layer, Hasty = hasty }, Now);
            _explorer = new(_game) { IsThorough = !hasty, WantsMetal = _wantsMetal };
            if (!Cross())
                break;
            var story = ground.Think(Count);
            GoDown();
            yield return story;
        }
        Wait(Tap); // until the player sees the layer
        _game.LeaveGame(false);
        _game.Scene.Root["hero's time"].DestroyNow();
        _game.Data.Hero = null; // so that the next player begins with a new hero
    }

    /// <summary>Plays on with the current hero until the process ends.</summary>
    public void GoOn()
    {
        for (_level = Hero.GetLevel(); ;)
        {
            (_story, _begun, _explorer) = (new(), Now, new(_game) { IsThorough = !hasty, WantsMetal = _wantsMetal });
            if (Cross())
                GoDown();
            else
                GoHome(fallen: false);
        }
    }

    /// <summary>Plays a layer until the hero stands at its open way down. Returns false if he doesn't get there.</summary>
    bool Cross()
    {
        Wait(Tap); // until the player sees the layer
        while (Now - _begun - _story.Waited < Lost)
        {
            Tidy();
            if (Hero.GetHp() == 0)
                GetUp();
            else if (Hero.GetHpRate() < Close && Flasks == 0 && _wary)
                GoHome(fallen: false);
            else if (ground.Think(_explorer.Choose) is not { } goal)
                return false;
            else if (Reach(goal) && goal.Kind == eBlockFuncType.eBFTypeTransformPort)
                return true;
        }
        return false;
    }

    void WaitForEnergy()
    {
        for (double since = Now; Hero.GetEnergy() == 0; _story.Waited = _story.Waited + Now - since, since = Now)
            Wait(60);
    }

    /// <summary>Lets time pass without any input.</summary>
    void Wait(float seconds)
    {
        ground.Pass(seconds);
        Passed?.Invoke();
    }

    /// <summary>Closes all dialogs. If the layer offers a choice of advantages, takes the first one.</summary>
    void Dismiss()
    {
        if (_game.Windows.IsOpen<uiLayerAddon>())
            Choice(_game.Windows.Of<uiLayerAddon>().Node)?.Click();
        _game.CloseDialogs();
    }

    /// <summary>Returns the first button with the name "confirm" below a node; null if there is none.</summary>
    static Button? Choice(Node below) => below.Children.Select(static child => child.Name == "confirm" ? (Button)child : Choice(child)).FirstOrDefault(static button => button is not null);

    /// <summary>Does something, and records the gold that it brought.</summary>
    void Gain(string from, Action happens)
    {
        long gold = Hero.GetMoney();
        happens();
        if (Hero.GetMoney() > gold)
            _story.Earned[from] = _story.Earned.GetValueOrDefault(from) + Hero.GetMoney() - gold;
    }

    LayerStory Count()
    {
        var attr = Hero.GetAttr();
        double attack = (attr.GetVal(eRoleAttr.eRAAttackMinVal) + attr.GetVal(eRoleAttr.eRAAttackMaxVal)) / 2;
        (_story.Minutes, _story.Level, _story.Flasks) = (Now - _begun - _story.Waited, Hero.GetLevel(), Flasks);
        (_story.Attack, _story.Health) = (attack / ground.Model["heroAttack", _story.Layer], Hero.GetMaxHp() / ground.Model["heroHealth", _story.Layer]);
        (_story.Gold, _story.Gems, _story.Energy) = (Hero.GetMoney(), Hero.GetGem(), Hero.GetEnergy());
        _story.GemsSpent = Hero.GetPurse(Resource.Gems)!.Spent;
        _story.Steps = Enumerable.Range(0, (int)UIEquipmentType.eEquipMax).Average(slot => Hero.GetEquipmentStrengthen((uint)slot));
        _story.Piles = _things.Select(id => (id, Count: Hero.GetItemAmount(id))).Where(static pile => pile.Count > 0)
            .GroupBy(static pile => DataManager.Instance().GetItemData(pile.id)!.getName()).ToDictionary(static kind => kind.Key, static kind => kind.Sum(static pile => pile.Count));
        _story.Bag = (double)Hero.GetItemPackage().GetFillItemSlotAmount(true, true) / Hero.GetPackageSize();
        return _story;
    }
}
