/*
 * Draws a property of the gear on the bench anew and lets the player keep the old one or take the
 * new one. OnClickRandom either recasts once, by way of the payment question, or sets _isRunning;
 * OnFrame then takes a step every tenth of a second until Hero.StepAutoRecast returns a reason to
 * stop. A draw waits in Hero.PendingRecast; outside a run it fixes the gear and the property and
 * blocks other choices until ChooseProperty decides. _message holds the last status text until
 * IsOutdated rejects it.
 */
namespace Gloamhold;

/// <summary>The recasting bench: a property of gear is drawn anew, and the player keeps the old one or takes the new one. It can be repeated automatically until a marked kind comes.</summary>
[Window(eUIGameWndType.eDialogEquipmentRecastType, Home = eUIGameWndType.eDialogBlacksmithType)]
public sealed class uiEquipmentRecast : GearBench
{
    const float StepSeconds = .1f;

    readonly Widget _eyes = null!, _gems = null!, _feeding = null!, _choosing = null!, _status = null!, _price = null!, _label = null!, _autoShut = null!;
    readonly Widget[] _lines = null!;
    readonly Button[] _choices = null!;
    readonly Button _recast = null!, _settings = null!, _packs = null!;
    readonly Toggle _auto = null!;

    /// <summary>
    /// Index of the chosen property, counted from 0 like the lines on the bench.
    /// </summary>
    int _property;
    bool _isRunning;
    float _secondsToStep;
    string _message = "1364";

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () =>
        {
            UnlockSampleProperties();
            Windows.Show<uiEquipmentRecast>();
        }),
        ("choice", static () =>
        {
            UnlockSampleProperties();
            Hero.GetReward(Player.RecastItem, 12, "sample", shows: false);
            var window = Windows.Of<uiEquipmentRecast>();
            window.Refresh(); // puts gear on the bench
            window.RecastOnce();
            Windows.Show(window);
        }),
    ];

    static void UnlockSampleProperties()
    {
        foreach (var gear in Hero.GetEquipPackage().Items)
            for (int property = 0; property < 3; property++)
                gear.UnlockEquipmentRandomProperty(property);
    }

    protected override (string, string) Explanation => ("1156", "1157");

    /// <summary>The player first has to decide about the last recast. During an automatic recast he can choose other gear at any time.</summary>
    protected override string? WhyNotSwitch => Hero.PendingRecast is not null && !_isRunning ? "@decideFirst" : null;

    public override void Refresh()
    {
        // A draw that still waits for a decision brings back its own gear and property, so that
        // the choice on display belongs to them. During a run the bench keeps the player's
        // selection.
        if (!_isRunning && Hero.PendingRecast is var (pendingGear, pending))
        {
            Choose(pendingGear);
            // Has to follow Choose, because OnGearChosen sets the property back to 0.
            _property = pending.Property;
        }
        base.Refresh();
        _eyes.Text = Hero.GetItemAmount(Player.RecastItem).ToString();
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        for (int property = 0; property < _lines.Length; property++)
            ShowProperty(property);
        (_feeding.Active, _choosing.Active) = (Hero.PendingRecast is null || _isRunning, Hero.PendingRecast is not null && !_isRunning);
        // The check for missing gear comes first, because IsOutdated relies on Gear when it looks
        // at the marked kinds.
        _status.Say(Gear is null ? "@nothingToRecast" : _isRunning ? "1671" : IsOutdated(_message) ? "@recastHint" : _message);
        long gems = Hero.RecastGemPrice;
        // A gem price of 0 means that a Gold Eye pays for the recast, so one eye is shown as the
        // price.
        bool hasEye = gems == 0;
        _packs.LeadToPack(static thing => thing == Player.RecastItem);
        _price.ShowPrice(hasEye ? Player.RecastItem : Resource.Gems, hasEye ? 1 : gems);
        _price.Active = !_isRunning;
        // Stays enabled during a run, because the same button then stops it.
        _recast.Enabled = _isRunning || Hero.PendingRecast is null && Gear is not null && Player.CanRecast(Gear, _property);
        bool canAutoRecast = Hero.CanAutoRecast;
        (_auto.On, _settings.Active, _autoShut.Active) = (Data._bAutoRecast && canAutoRecast, canAutoRecast, !canAutoRecast);
        _autoShut["txt"].Text = Data.GetGameConfig()._autoRecastMapLayer.data.ToString();
        _label.Say(_isRunning ? "1670" : _auto.On && hasEye ? "1664" : "1151000");
        if (_choosing.Active)
            ShowChoice();
    }

    public override void Hide()
    {
        base.Hide();
        // Closing the window ends the run. If a draw is still pending, the next Refresh puts it up
        // for decision.
        _isRunning = false;
    }

    protected override Func<Item, string> Describe { get; } = static gear => Game.Texts.Format("@openProperties", CountRecastable(gear), gear.GetItemColorLev());

    protected override bool CanWorkOn(Item gear) => gear.GetItemColorLev() > 0;

    /// <summary>
    /// Prefers gear with at least one property that can be recast; otherwise the first piece is
    /// taken, or null if there is none.
    /// </summary>
    protected override Item? GetDefaultGear(IEnumerable<Item> fitting) => fitting.FirstOrDefault(static gear => CountRecastable(gear) > 0) ?? fitting.FirstOrDefault();

    /// <summary>True if the last message no longer applies: the hero has Gold Eyes again, or the player has marked other kinds.</summary>
    bool IsOutdated(string message) => message switch
    {
        Player.NoGoldEyeText => Hero.RecastGemPrice == 0,
        Player.NoMarkedKindText => Gear!.CanRecastToAny(Data._arrAutoRecastSettings ?? []),
        _ => false,
    };

    static int CountRecastable(Item gear) => Enumerable.Range(0, Item.MaxProperties).Count(property => Player.CanRecast(gear, property));

    protected override void OnGearChosen()
    {
        _property = 0;
        _message = Gear is not null && CountRecastable(Gear) == 0 ? "@nothingOpen" : "1364";
    }

    protected override void OnLaidOut()
    {
        foreach (var (property, line) in _lines.Index())
            ((Button)line).Clicked = () => Select(property);
        for (int i = 0; i < _choices.Length; i++)
        {
            // Choice 0 keeps the old property and choice 1 takes the new one. The value is stored
            // per pass, because the handlers would share the loop variable i and see it after its
            // last increase.
            bool takesNew = i == 1;
            _choices[i].Clicked = () => ChooseProperty(takesNew);
        }
        _auto.Changed = SwitchAuto;
    }

    protected override void OnFrame()
    {
        // Counts down without a run too, so a run that starts after a pause takes its first step
        // in the next frame.
        _secondsToStep -= Scene.Clock.RealDelta;
        if (!_isRunning || _secondsToStep > 0)
            return;
        // Sets the full wait instead of adding it, so a slow frame of .35 seconds causes one step
        // and not three.
        _secondsToStep = StepSeconds;
        Windows.Changed();
        // Null means that the run goes on; any other result is the text that says why it ends.
        string? stopReason = Hero.StepAutoRecast(Gear!, _property);
        if (stopReason is not null)
            StopRunning(stopReason);
        if (stopReason == Player.RecastFoundText)
            Windows.HintText(stopReason);
        Game.Sound.Interface.Ring(stopReason == Player.RecastFoundText ? "uigetreward" : "uiRecast");
    }

    void ShowProperty(int property)
    {
        var line = _lines[property];
        // The colour level of the gear is also the number of its lines: at level 2, properties 0
        // and 1 are shown.
        line.Active = Gear is not null && property < Gear.GetItemColorLev();
        if (!line.Active)
            return;
        line.ShowProperty(Gear!, property);
        line.Skin = property == _property ? "card" : "carddim";
        line["select"].Active = property == _property;
    }

    void ShowChoice()
    {
        var (gear, drawn) = Hero.PendingRecast!.Value;
        _choices[0].ShowProperty(gear._arrRandomType[drawn.Property], gear._arrRandomVal[drawn.Property], gear._arrRandomPercent[drawn.Property]);
        _choices[1].ShowProperty(drawn.Kind, drawn.Value, drawn.Percent);
        // The draw is tried on a copy, so the real gear stays as it is until the player decides.
        var trial = gear.Clone(Hero);
        trial.ApplyRecast(drawn, Hero);
        // Calculated as long, so that a loss comes out negative: from 1200 to 1150 gives -50, and
        // the sign and the amount are then written separately.
        long gain = (long)IPlayer.CalaculateFightValue(trial._itemAttr, bEquipment: true) - IPlayer.CalaculateFightValue(gear._itemAttr, bEquipment: true);
        SignalColours.Compare(_choices, gain);
        _choices[0]["gain"].Text = "";
        _choices[1]["gain"].Text = gain == 0 ? "" : $"<icon=swords> {(gain > 0 ? "+" : "-")}{GameApplication.GetWholeTxt(Math.Abs(gain))}";
    }

    void Select(int property)
    {
        if (!CanSwitch())
            return;
        (_property, _message) = (property, Player.CanRecast(Gear!, property) ? "@recastHint" : "1668");
        Game.Sound.Interface.Play("uiChangeResCount");
    }

    void ChooseProperty(bool takesNew)
    {
        // Read before the decision, because taking the new property can change the power that
        // ShowSuccess compares.
        long before = Hero.GetFightVaule();
        Hero.DecideRecast(takesNew);
        _message = "@recastHint";
        if (takesNew)
            ShowSuccess("uiRecast", before);
    }

    /// <summary>Recasts the chosen property. Without a Gold Eye the player is asked to pay in gems each time, so an automatic recast stops.</summary>
    void RecastOnce()
    {
        if (Gear is null)
            return;
        if (!Player.CanRecast(Gear, _property))
        {
            // Also used outside a run, where it only sets the status text and refreshes.
            StopRunning(Player.PropertyLockedText);
            return;
        }
        if (Hero.RecastGemPrice > 0)
            StopRunning(Player.NoGoldEyeText);
        Windows.Of<uiTip>().AskToPay(eCommonTipType.eCommonTipsOnekeyRecast, Hero.RecastGemPrice, RecastOnce);
    }

    void RecastOnce(long gems)
    {
        // The gear is checked again, because it may have changed while the payment question was
        // open.
        if (Gear is null || !Hero.DrawRecast(Gear, _property, out bool free, gems))
            return;
        Game.Sound.Interface.Play("uiRecast");
        if (free)
            Windows.HintText("42000");
        Windows.Changed();
    }

    void StopRunning(string message)
    {
        (_isRunning, _message) = (false, message);
        Windows.Changed();
    }

    void SwitchAuto(bool on)
    {
        if (on == Data._bAutoRecast)
            return;
        if (_isRunning)
            Windows.HintText("1672", bad: true);
        else if (on && !Hero.CanAutoRecast)
            Windows.HintText(Game.Texts.Format("@recastAloneFrom", Data.GetGameConfig()._autoRecastMapLayer.data), bad: true);
        else
        {
            Data._bAutoRecast = on;
            Data.SaveCacheData();
            // Null, unlike an empty list, opens the settings right away. An empty list is caught
            // in OnClickRandom, before a run starts.
            if (on && Data._arrAutoRecastSettings is null)
                Windows.Show<uiRecastAuto>();
        }
        // Also needed after a refusal, so that Refresh puts the toggle back to the stored setting.
        Windows.Changed();
    }

    void OnClickRandom()
    {
        if (!Windows.CheckSwitchFunction(GameSwitch._bSwitchRecast))
            return;
        // The order matters: a click during a run only stops it. Without Gold Eyes a single recast
        // follows even in automatic mode, so that gems are asked for each time, and a run starts
        // only once a kind is marked.
        if (_isRunning)
            StopRunning("@recastHint");
        else if (!_auto.On || Hero.GetItemAmount(Player.RecastItem) == 0)
            RecastOnce();
        else if (Data._arrAutoRecastSettings is not { Count: > 0 })
            Windows.Show<uiRecastAuto>();
        else
            _isRunning = true;
    }

    void OnClickOpenAutoRecastSetting() => Windows.Show<uiRecastAuto>();
}
