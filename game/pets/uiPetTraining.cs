/*
 * Lets the player feed a pet for new slot values, raise its grade, unlock slots and reset it, by
 * hand or automatically. Train opens the window and ties it to a PetTraining, which carries out
 * the actions and holds a drawn value until it is decided on; Refresh redraws everything from
 * there. While such a value is pending, feeding and climbing by hand are blocked.
 * StartAutoTraining sets a flag, after which OnFrame calls Step at intervals until it returns a
 * reason to stop, or until a click, a reset or Hide clears the flag.
 */
namespace Gloamhold;

/// <summary>Trains a pet: shows its slots, what the next training costs, and how far it is to the next grade.</summary>
public sealed class uiPetTraining : uiGameWnd
{
    const int MaxAttributeLines = 4;
    const float SlowStepSeconds = 1.2f, StepSeconds = 1f / 30; // the slow steps show each value, while the player waits for a single good one

    static readonly TipLook _resetQuestion = new("@startAnew", "@startAnewReally", TipAnswer.PriceOrNo);
    static readonly TipLook _unlockQuestion = new("@openSlot", "40090011", TipAnswer.YesOrNo, "@yes", "@no", HasCheckBox: true); // the player can switch the question off, because a grown pet has six slots to unlock at each star
    static readonly TipLook _starQuestion = new("1191108", "1191109", Yes: "1321013", HasCheckBox: true); // asked before a new star, but not before a new tier

    readonly Widget _food = null!, _pearls = null!, _shards = null!, _name = null!, _tier = null!, _climbLabel = null!, _climbPrice = null!, _powerText = null!;
    readonly Widget _feeding = null!, _choosing = null!, _hint = null!, _feedPrice = null!, _autoLabel = null!, _autoShut = null!;
    readonly Widget[] _stars = null!;
    readonly Button _climb = null!, _feed = null!, _reset = null!, _packs = null!;
    readonly Button[] _slots = null!, _choices = null!;
    readonly ProgressBar _power = null!;
    readonly ListView _gives = null!;
    readonly CameraPicture _view = null!;

    PetTraining? _training;
    /// <summary>
    /// The slot to feed. A click chooses it, and automatic training may move it, because Step
    /// receives it by reference.
    /// </summary>
    int _slot;
    bool _isAutoTraining;
    float _untilNextStep;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => ShowSample(meals: 0)),
        ("choice", static () => ShowSample(meals: 20)),
        ("shut", static () => ShowSample(meals: 0, grades: 25)),
        ("hungry", static () => ShowSample(meals: 0, food: 10)),
    ];

    static void ShowSample(int meals, int grades = 8, int food = 10_000)
    {
        var pet = SamplePet();
        pet.Reset();
        for (int grade = 0; grade < grades; grade++)
            pet.DoUpgradeStar();
        // The difference is handed over, not the amount, to bring the stock to the wanted level:
        // with 12,000 in stock and 10 wanted, it is -11,990.
        Hero.GetReward(Resource.PetFood, food - Hero.GetItemAmount(Resource.PetFood), "sample");
        var window = Windows.Of<uiPetTraining>();
        // Set here so that the meals below leave their result in the window's own training. Train
        // then finds the same pet and keeps this object, including the value that waits for a
        // choice.
        window._training = new(Hero, pet);
        for (int meal = 0; meal < meals; meal++)
        {
            // Settles the value of the meal before, so that the next one can be fed. The last meal
            // has no Decide after it, which leaves its value open for the \"choice\" sample.
            window._training.Decide(keepsNew: true);
            window._training.Feed(meal % PetData.TRAIN_MAX_SLOT);
        }
        window.Train(pet);
    }

    /// <summary>Returns the hero's first pet. If he has none, he gets one.</summary>
    internal static Pet SamplePet()
    {
        if (Hero._listPet.Count == 0)
            Hero.OnGetPet(Data._arrPetData.First()._id);
        return Hero._listPet[0];
    }

    Pet Pet => _training!.Pet;

    bool IsTierNext => Pet.GetStar() == _stars.Length;

    public void Train(Pet pet)
    {
        // Opening the window again for the same pet keeps its pending value, its goal and the
        // chosen slot; another pet starts afresh at slot 0.
        if (_training?.Pet != pet)
            (_training, _slot) = (new(Hero, pet), 0);
        Windows.Show(this);
    }

    /// <summary>
    /// Needs a training that Train or Refresh has set up. The waiting time of 0 lets the first step
    /// happen in the next frame.
    /// </summary>
    public void StartAutoTraining(PetTraining.AutoGoal goal, int grade)
    {
        (_training!.Goal, _training.GoalGrade, _isAutoTraining, _untilNextStep) = (goal, grade, true, 0);
        Windows.Changed();
    }

    public override void Hide()
    {
        base.Hide();
        _isAutoTraining = false;
    }

    public override void Refresh()
    {
        if (_training is null || !Hero._listPet.Contains(Pet))
            _training = new(Hero, Hero._listPet[0]);
        var data = Pet._data!;
        _view.Stand(data._strPrefab);
        _food.Text = GameApplication.GetKMBTxt(Hero.GetItemAmount(Resource.PetFood));
        _pearls.Text = GameApplication.GetKMBTxt(Hero.GetItemAmount(Resource.PetBalls));
        _shards.Text = GameApplication.GetKMBTxt(Hero.GetItemAmount(Resource.PetChips));
        // Pearls are suggested when they are the one thing in the way: the pet could climb, pearls
        // are short and food is not.
        bool lacksPearls = Pet.CanClimb && _training.MissingPearlsInGems > 0 && _training.MissingFoodInGems == 0;
        _packs.LeadToPack(thing => thing == (lacksPearls ? Resource.PetBalls : Resource.PetFood)); // usually food, because a pet always needs more
        _name.Text = data.getName();
        _tier["txt"].Text = Game.Texts.Format("8028", Pet.GetColorLev() + 1);
        for (int star = 0; star < _stars.Length; star++)
            _stars[star].Alpha = star < Pet.GetStar() ? 1 : .22f;
        _gives.Show(Pet.GetRoleAttr(JustCurrentStar: false));
        // Must follow Show, which sets the full number of lines; this can lower that number but
        // not raise it.
        _gives.Count = Math.Min(MaxAttributeLines, _gives.Count);
        ShowGrowth();
        for (int slot = 0; slot < _slots.Length; slot++)
            ShowSlot(slot);
        ShowFood();
    }

    protected override void OnLaidOut()
    {
        foreach (var (slot, button) in _slots.Index())
            button.Clicked = () =>
            {
                // A pending value belongs to the slot that was fed, so the player must decide
                // before moving on. During automatic training a click is accepted, and the next
                // step starts from the slot clicked.
                if (_training!.PendingValue is not null && !_isAutoTraining)
                    Windows.HintText("1321019", bad: true);
                else if (!Pet.IsUnlocked(slot))
                    Windows.HintText(PetTraining.SlotLockedText, bad: true);
                else
                    _slot = slot;
            };
        for (int i = 0; i < _choices.Length; i++)
        {
            // Copied for each button, because the closures share the loop variable, which equals
            // _choices.Length by the time of a click.
            bool takesNew = i == 1;
            _choices[i].Clicked = () => _training!.Decide(takesNew);
        }
    }

    protected override void OnFrame()
    {
        _untilNextStep -= Scene.Clock.RealDelta;
        if (!_isAutoTraining || _untilNextStep > 0)
            return;
        // At most one step runs in a frame, and lost time is not made up: with 1/30 s between
        // steps, a game at 60 frames a second trains in about every second frame, but one at 10
        // frames takes just 10 steps a second.
        _untilNextStep = _training!.Goal == PetTraining.AutoGoal.One ? SlowStepSeconds : StepSeconds;
        // Noted before the step, since Step may raise the grade itself and does not report it
        // separately.
        int grade = Pet.Grade;
        string? stopReason = _training.Step(ref _slot);
        Windows.Changed();
        if (Pet.Grade > grade)
            Celebrate();
        if (stopReason is null)
            return;
        _isAutoTraining = false;
        // A value still pending means that training stopped for the player to decide, so that
        // message replaces the reason. The colour depends on the reason in both cases.
        Windows.HintText(_training.PendingValue is null ? stopReason : "@autoFound", bad: stopReason != PetTraining.DoneText);
    }

    void ShowGrowth()
    {
        long power = Pet.GetCurrentStarPower();
        uint needed = Pet.NeededPower;
        bool hasLockedSlot = Pet.GetUnlocked() >= 0;
        // A needed power of 0 means that there is no further grade to fill up for; it counts as
        // full, which also avoids dividing by zero.
        _power.Fill = needed == 0 ? 1 : power / (float)needed;
        _powerText.Text = needed == 0 ? Records.Text(80075) : $"{GameApplication.GetWholeTxt(power)}/{GameApplication.GetWholeTxt(needed)}";
        // One button serves two purposes, and unlocking comes first. Because && binds tighter than
        // ||, a pending value blocks climbing but not unlocking, just as in OnClickClimb.
        _climb.Enabled = hasLockedSlot || Pet.CanClimb && _training!.PendingValue is null;
        _climb.Active = needed != 0 || hasLockedSlot;
        _climbLabel.Say(hasLockedSlot ? "@openSlot" : IsTierNext ? "1321014" : "1321013");
        if (hasLockedSlot)
            _climbPrice.ShowPrice(Resource.PetChips, Pet.NextSlotPrice);
        else
            ShowPrice(_climbPrice, Resource.PetBalls, Pet.GetUpgradeColorConsume(), Pet.CanClimb ? _training!.MissingPearlsInGems : 0);
        _reset.Enabled = Pet.Grade > 0 || Pet._nCostPetFood.data > 0;
    }

    void ShowSlot(int slot)
    {
        var (place, open) = (_slots[slot], Pet.IsUnlocked(slot));
        // During automatic training the drawn value appears in its slot before it is decided on.
        // By hand the slot keeps showing the old value, and the two are compared on the choice
        // buttons.
        var (kind, value) = _isAutoTraining && _training!.PendingValue is { } drawn && drawn.Slot == slot ? (drawn.Kind, drawn.Value) : Pet.GetTrain(slot);
        Show(place, kind, value);
        place["color"].Active = place["val"].Active = open;
        place["max"].Active = open && Pet.IsMaxVaule(kind, value);
        place["lock"].Active = !open;
        place["select"].Active = slot == (_training!.PendingValue?.Slot ?? _slot) && open;
    }

    /// <summary>
    /// Swaps the feeding controls for the two choices while a value is pending, except during
    /// automatic training, which decides by itself. The hint names the first obstacle in this
    /// order: a locked slot, too little food, then whether the slot is still empty.
    /// </summary>
    void ShowFood()
    {
        (_feeding.Active, _choosing.Active) = (_training!.PendingValue is null || _isAutoTraining, _training.PendingValue is not null && !_isAutoTraining);
        _hint.Say(_isAutoTraining ? "1298"
            : !Pet.IsUnlocked(_slot) ? PetTraining.SlotLockedText
            : _training.MissingFoodInGems > 0 ? "@petHungry"
            : Pet.GetTrain(_slot).Value == 0 ? "@feedFirst" : "@feedAgain");
        (_feed.Active, _feed.Enabled) = (!_isAutoTraining, Pet.IsUnlocked(_slot));
        ShowPrice(_feedPrice, Resource.PetFood, Pet.GetTrainConsume(), _training.MissingFoodInGems);
        bool canAutoTrain = _training.CanAutoTrain;
        (_autoLabel.Alpha, _autoShut.Active, _autoShut["txt"].Text) = (canAutoTrain ? 1 : .5f, !canAutoTrain, PetTraining.AutoTrainingLayer.ToString());
        _autoLabel.Say(_isAutoTraining ? "@autoStop" : "@autoTraining");
        if (_training.PendingValue is not { } drawn)
            return;
        var (kind, value) = Pet.GetTrain(drawn.Slot);
        ShowChoice(_choices[0], kind, value);
        ShowChoice(_choices[1], drawn.Kind, drawn.Value);
        // The difference is new minus old: 120 against 100 gives 20 in favour of the new value.
        SignalColours.Compare(_choices, Pet.PowerOf(drawn.Kind, drawn.Value) - Pet.PowerOf(kind, value));
    }

    void ShowChoice(Button choice, uint kind, uint value)
    {
        Show(choice, kind, value);
        choice["power"].Text = $"<icon=swords> {GameApplication.GetWholeTxt(Pet.PowerOf(kind, value))}{(Pet.IsMaxVaule(kind, value) ? Records.Text(1328) : "")}";
    }

    /// <summary>Shows a price, or the gems that replace it if the hero can't pay.</summary>
    static void ShowPrice(Widget row, uint currency, uint price, long gems) => row.ShowPrice(gems > 0 ? Resource.Gems : currency, gems > 0 ? gems : price);

    /// <summary>
    /// A value of 0 stands for an empty slot, which shows a plus sign and no number.
    /// </summary>
    void Show(Widget place, uint kind, uint value)
    {
        place["color"].Skin = $"color{Pet.GetTrainSlotColor(kind, value)}";
        place["color/icon"].Icon = value > 0 ? AttributeLines.IconOf((eRoleAttr)kind) : "plus";
        place["val"].Text = value > 0 ? $"+{GameApplication.GetKMBTxt(value)}" : "";
    }

    void OnClickFeed()
    {
        if (_training!.PendingValue is not null || !Pet.IsUnlocked(_slot))
            return;
        // Noted before AskToPay receives Feed, so that the pack offer depends on the food at the
        // time of the click.
        bool hungry = _training.MissingFoodInGems > 0;
        Windows.Of<uiTip>().AskToPay(eCommonTipType.eCommonTipsOnekeyPetTrain, _training.MissingFoodInGems, Feed);
        if (hungry && Hero.GetPackWith(static thing => thing == Resource.PetFood) is { } pack)
            Windows.Of<uiTip>().OfferPack(pack);
    }

    void Feed(long gems)
    {
        if (_training!.Feed(_slot, gems))
            Game.Sound.Interface.Play("uiLearnSkill");
    }

    void OnClickAuto()
    {
        if (_isAutoTraining)
            _isAutoTraining = false;
        else if (!_training!.CanAutoTrain)
            Windows.HintText(Game.Texts.Format("@trainingOpens", PetTraining.AutoTrainingLayer), bad: true);
        else if (_training.PendingValue is null)
            Windows.Of<uiPetAuto>().Ask(Pet, _training.GoalGrade); // the same goal again: training may only have run out of food
    }

    /// <summary>
    /// Goes from the most urgent to the plainest case. A locked slot must be opened before the pet
    /// can climb again. A new tier, or a star for which pearls are missing, goes through the
    /// payment question with the gems that make up the gap. A star that the hero can pay for asks
    /// the simple question and climbs with 0 gems.
    /// </summary>
    void OnClickClimb()
    {
        if (Pet.GetUnlocked() >= 0)
            AskToUnlock();
        else if (!Pet.CanClimb || _training!.PendingValue is not null)
            return;
        else if (IsTierNext || _training.MissingPearlsInGems > 0)
            Windows.Of<uiTip>().AskToPay(IsTierNext ? eCommonTipType.eCommonTipsOnekeyPetUpgradeColor : eCommonTipType.eCommonTipsOnekeyPetUpgradeStar, _training.MissingPearlsInGems, Climb);
        else
            Windows.Of<uiTip>().Ask(_starQuestion, () => Climb(gems: 0));
    }

    void AskToUnlock()
    {
        if (!Hero.Lacks(Resource.PetChips, Pet.NextSlotPrice))
            Windows.Of<uiTip>().Ask(_unlockQuestion, () => _training!.Unlock(), words: Pet.NextSlotPrice);
    }

    void Climb(long gems)
    {
        if (_training!.Climb(gems))
            Celebrate();
    }

    /// <summary>
    /// Runs after the grade has risen, so star 0 means that a new tier has begun.
    /// </summary>
    void Celebrate()
    {
        Game.Sound.Interface.Ring("levelupgrade");
        Windows.HintText(Pet.GetStar() == 0 ? "@petNewTier" : "@petClimbed"); // reassures the player, because the slots are empty now
    }

    /// <summary>
    /// Automatic training stays off even if the player then answers no.
    /// </summary>
    void OnClickReset()
    {
        _isAutoTraining = false; // automatic training would use up the refunded food
        var (food, pearls) = _training!.Refund;
        Windows.Of<uiTip>().Ask(_resetQuestion, () => _training.Reset(), price: PetTraining.PriceOfReset, words: [GameApplication.GetKMBTxt(food), GameApplication.GetKMBTxt(pearls)]);
    }
}
