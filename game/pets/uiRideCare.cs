/*
 * Lets the player temper a ride, which changes its values, and turn it into another ride once it
 * can step up. Care(Ride) opens the window with a new RideCare, which does the tempering and keeps
 * the changes that await a decision. Temper asks before gems are spent and passes on to
 * Care(bool), which does the work; the two choice buttons then settle pending changes. Methods
 * that can raise the ride's step note it beforehand, so that Celebrate can tell growth from an
 * ordinary success.
 */
namespace Gloamhold;

/// <summary>Tempers a ride: shows how good its values are, how far it has grown, and what it can become.</summary>
public sealed class uiRideCare : uiGameWnd
{
    static readonly TipLook _becomeQuestion = new("@become", "@becomeReally", TipAnswer.YesOrNo, "@yes", "@no");

    readonly Widget _coins = null!, _shoes = null!, _gems = null!, _name = null!, _step = null!, _power = null!, _gain = null!;
    readonly Widget _caring = null!, _choosing = null!, _becomePrice = null!;
    readonly Widget[] _lines = null!;
    readonly Button[] _ways = null!, _choices = null!; // tempering in the ordinary or the better way; then the old or the new values
    readonly Button _become = null!;
    readonly ProgressBar _growth = null!;
    readonly CameraPicture _view = null!;

    RideCare? _care;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", static () => ShowSample(times: 0)), ("choice", static () => ShowSample(times: 40))];

    Ride Ride => _care!.Ride;

    public void Care(Ride ride)
    {
        _care = new(Hero, ride); // forgets the changes of the last visit
        Windows.Show(this);
    }

    public override void Refresh()
    {
        // Replaces a ride that the hero no longer has, for instance after it became another one.
        // The hero must own at least one ride here.
        if (_care is null || !Hero._dicRide.ContainsValue(Ride))
            _care = new(Hero, Hero._dicRide.Values.First());
        var data = Ride._data;
        _view.Stand(data._prefab[Ride.GetCurStep()]);
        _coins.Text = GameApplication.GetKMBTxt(Hero.GetItemAmount(Resource.RideCoins));
        _shoes.Text = GameApplication.GetKMBTxt(Hero.GetItemAmount(Resource.RideGems));
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        _name.Text = data.GetName();
        _step.Text = DenEntry.StepName(Ride.GetCurStep());
        _power.Text = GameApplication.GetWholeTxt(Ride.GetFightVal());
        // Pending changes show what accepting them would bring; without any, the result of the
        // last tempering stays visible.
        ShowChange(_gain, _care.PendingChanges is { } drawn ? Ride.GetGain(drawn) : _care.LastChanges.Gain);
        _growth.Fill = Ride.Growth;
        for (int i = 0; i < _lines.Length; i++)
            ShowLine(i);
        ShowWays();
    }

    protected override void OnLaidOut()
    {
        for (int i = 0; i < _ways.Length; i++)
        {
            // A copy for the closure; the loop variable itself would have moved on by the time of
            // a click.
            bool pro = i == 1;
            _ways[i].Clicked = () => Temper(pro);
        }
        _choices[0].Clicked = () => _care!.Decide(takesNew: false);
        _choices[1].Clicked = AcceptChanges;
    }

    static void ShowSample(int times)
    {
        if (Hero._dicRide.Count == 0)
            Hero.OnGetRide(Data._dicRideData.Keys.First());
        foreach (uint price in new[] { Resource.RideCoins, Resource.RideGems })
            Hero.GetReward(price, 1_000_000, "sample");
        var window = Windows.Of<uiRideCare>();
        window._care = new(Hero, Hero._dicRide.Values.First());
        // Stops at the first tempering that leaves changes to decide on, so the 40 of the
        // \"choice\" sample is an upper limit.
        for (int i = 0; i < times && window._care.PendingChanges is null; i++)
            window._care.Temper(pro: false);
        window.Care(window.Ride);
    }

    void ShowLine(int i)
    {
        // The same index reads the kind, the value, its maximum and its change, so these arrays
        // must keep the same order. A value of 150 with a maximum of 200 fills the bar to .75.
        var (line, (kind, _, _)) = (_lines[i], Ride._data._init[i]);
        int value = Ride._attr[i].data, most = Ride._data._nAttrMax[i], change = (_care!.PendingChanges ?? _care.LastChanges.Values)[i];
        line["icon"].Icon = AttributeLines.IconOf((eRoleAttr)kind);
        line["name"].Text = RoleAttr.GetAttrName((eRoleAttr)kind);
        line["val"].Text = $"{value}/{most}";
        line["fill"].Fill = value / (float)most;
        ShowChange(line["delta"], change);
    }

    /// <summary>
    /// A negative number brings its own sign, while a gain needs the plus added. For 0 the text is
    /// empty, so its colour doesn't show.
    /// </summary>
    static void ShowChange(Widget text, long change) =>
        (text.Text, text.TextColour) = (change switch { 0 => "", > 0 => $"+{change}", _ => $"{change}" }, change > 0 ? SignalColours.Good : SignalColours.Bad);

    void ShowWays()
    {
        (_caring.Active, _choosing.Active) = (_care!.PendingChanges is null, _care.PendingChanges is not null);
        if (_care.PendingChanges is { } drawn)
            SignalColours.Compare(_choices, Ride.GetGain(drawn));
        for (int i = 0; i < _ways.Length; i++)
        {
            // An id of 0 means that this way has no further price: the button is disabled and
            // shows the mark for the maximum instead.
            var (id, price) = Ride.GetUpgradeCost(pro: i == 1);
            var way = _ways[i];
            way.Enabled = id != 0;
            (way["price"].Active, way["max"].Active) = (id != 0, id == 0);
            way["price"].ShowPrice(id, price);
        }
        _become.Active = Ride.CanStepUp();
        _becomePrice.ShowPrice(Ride._data._uStepItem, Ride._data._nStepItemCount);
    }

    void Temper(bool pro)
    {
        if (_care!.PendingChanges is not null)
            return; // the button repeats while it is held
        var (id, price) = Ride.GetUpgradeCost(pro);
        // Spending gems needs the player's consent, so the tempering becomes the callback of a
        // question. Other currencies are used at once, which lets a held button go on tempering.
        if (id == Resource.Gems && price > 0)
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsOnekeyRideUpgrade, () => Care(pro), price: price);
        else
            Care(pro);
    }

    void Care(bool pro)
    {
        int step = Ride.GetCurStep();
        if (_care!.Temper(pro))
            Celebrate(step);
    }

    void AcceptChanges()
    {
        // Read before Decide, because accepting the new values can lift the ride to its next step.
        int step = Ride.GetCurStep();
        _care!.Decide(takesNew: true);
        Celebrate(step);
    }

    /// <summary>
    /// Expects the step from before the change. The sound rings in either case, but a new step
    /// brings 40 sparks instead of 10 and a message with its name.
    /// </summary>
    void Celebrate(int before)
    {
        bool grown = Ride.GetCurStep() > before;
        Game.Sound.Interface.Ring("levelupgrade");
        if (_care!.PendingChanges is null) // not while the changes wait for a decision
            Sparks.Fly(_view, grown ? 40 : 10, 0xFFFFFF, 0xFFE27A, 0xFFB040);
        if (grown)
            Windows.HintText(Game.Texts.Format("@rideGrown", Ride._data.GetName(), DenEntry.StepName(Ride.GetCurStep())));
    }

    void OnClickBecome()
    {
        var data = Ride._data;
        // Nothing is asked if the hero lacks the items. The question names the item, its number
        // and the future ride, so both ids must exist in Data.
        if (!Hero.Lacks(data._uStepItem, data._nStepItemCount))
            Windows.Of<uiTip>().Ask(_becomeQuestion, Become, words: [Data.GetItemData(data._uStepItem)!.getName(), data._nStepItemCount, Data.GetRideData(data._uStepUpID)!.GetName()]);
    }

    void Become()
    {
        // Read before StepUp, which puts another ride in place of this one. If it succeeds, the
        // new ride must be in _dicRide under this id, and the window goes on with it.
        uint next = Ride._data._uStepUpID;
        if (_care!.StepUp())
            Care(Hero._dicRide[next]);
    }
}
