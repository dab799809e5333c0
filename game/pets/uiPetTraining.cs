namespace Gloamhold;

/// <summary>Trains a pet: shows its slots, what the next training costs, and how far it is to the next grade.</summary>
public sealed class uiPetTraining : uiGameWnd
{
    const int Most = 4;
    const float LookSeconds = 1.2f, StepSeconds = 1f / 30; // the slow steps show each value, while the player waits for a single good one

    static readonly TipLook _anew = new("@startAnew", "@startAnewReally", TipAnswer.PriceOrNo);
    static readonly TipLook _open = new("@openSlot", "40090011", TipAnswer.YesOrNo, "@yes", "@no", Box: true); // can be switched off: a grown pet has six slots to unlock at each star
    static readonly TipLook _star = new("1191108", "1191109", Yes: "1321013", Box: true); // only for a star: a new tier needs no question

    readonly Widget _food = null!, _pearls = null!, _shards = null!, _name = null!, _tier = null!, _climbLabel = null!, _climbPrice = null!, _powerText = null!;
    readonly Widget _feeding = null!, _choosing = null!, _hint = null!, _feedPrice = null!, _autoLabel = null!, _autoShut = null!;
    readonly Widget[] _stars = null!;
    readonly Button _climb = null!, _feed = null!, _reset = null!, _packs = null!;
    readonly Button[] _slots = null!, _choices = null!;
    readonly ProgressBar _power = null!;
    readonly ListView _gives = null!;
    readonly CameraPicture _view = null!;

    PetTraining? _training;
    int _slot;
    bool _goesOn;
    float _wait;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => Try(0)),
        ("choice", static () => Try(20)),
        ("shut", static () => Try(0, grades: 25)),
        ("hungry", static () => Try(0, food: 10)),
    ];

    /// <summary>Opens the window with a pet that has some grades and was fed some times.</summary>
    static void Try(int meals, int grades = 8, int food = 10_000)
    {
        var pet = SamplePet();
        pet.Reset();
        for (int grade = 0; grade < grades; grade++)
            pet.DoUpgradeStar();
        Hero.GetReward(Resource.PetFood, food - Hero.GetItemAmount(Resource.PetFood), "sample");
        var window = Windows.Of<uiPetTraining>();
        window._training = new(Hero, pet);
        for (int meal = 0; meal < meals; meal++)
        {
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

    /// <summary>True if the next grade begins a new tier.</summary>
    bool IsTierNext => Pet.GetStar() == _stars.Length;

    public void Train(Pet pet)
    {
        if (_training?.Pet != pet)
            (_training, _slot) = (new(Hero, pet), 0);
        Windows.Show(this);
    }

    public void GoOn(PetTraining.Goals goal, int grade)
    {
        (_training!.Goal, _training.GoalGrade, _goesOn, _wait) = (goal, grade, true, 0);
        Windows.Changed();
    }

    public override void Hide()
    {
        base.Hide();
        _goesOn = false;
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
        bool lacksPearls = Pet.CanClimb && _training.PearlsInGems > 0 && _training.FoodInGems == 0;
        _packs.LeadToPack(thing => thing == (lacksPearls ? Resource.PetBalls : Resource.PetFood)); // usually food, because a pet always needs more
        _name.Text = data.getName();
        _tier["txt"].Text = Game.Texts.Format("8028", Pet.GetColorLev() + 1);
        for (int star = 0; star < _stars.Length; star++)
            _stars[star].Alpha = star < Pet.GetStar() ? 1 : .22f;
        _gives.Show(Pet.GetRoleAttr(false));
        _gives.Count = Math.Min(Most, _gives.Count);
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
                if (_training!.Drawn is not null && !_goesOn)
                    Windows.HintText("1321019", bad: true);
                else if (!Pet.IsUnlocked(slot))
                    Windows.HintText(PetTraining.SlotShut, bad: true);
                else
                    _slot = slot;
            };
        for (int i = 0; i < _choices.Length; i++)
        {
            bool takesNew = i == 1;
            _choices[i].Clicked = () => _training!.Decide(takesNew);
        }
    }

    protected override void OnFrame()
    {
        _wait -= Scene.Clock.RealDelta;
        if (!_goesOn || _wait > 0)
            return;
        _wait = _training!.Goal == PetTraining.Goals.One ? LookSeconds : StepSeconds;
        int grade = Pet.Grade;
        string? over = _training.Step(ref _slot);
        Windows.Changed();
        if (Pet.Grade > grade)
            Praise();
        if (over is null)
            return;
        _goesOn = false;
        Windows.HintText(_training.Drawn is null ? over : "@autoFound", bad: over != PetTraining.AllDone);
    }

    void ShowGrowth()
    {
        long power = Pet.GetCurrentStarPower();
        uint needed = Pet.NeededPower;
        bool shut = Pet.GetUnlocked() >= 0;
        _power.Fill = needed == 0 ? 1 : power / (float)needed;
        _powerText.Text = needed == 0 ? Records.Text(80075) : $"{GameApplication.GetWholeTxt(power)}/{GameApplication.GetWholeTxt(needed)}";
        _climb.Enabled = shut || Pet.CanClimb && _training!.Drawn is null;
        _climb.Active = needed != 0 || shut;
        _climbLabel.Say(shut ? "@openSlot" : IsTierNext ? "1321014" : "1321013");
        if (shut)
            _climbPrice.ShowPrice(Resource.PetChips, Pet.PriceOfSlot);
        else
            ShowPrice(_climbPrice, Resource.PetBalls, Pet.GetUpgradeColorConsume(), Pet.CanClimb ? _training!.PearlsInGems : 0);
        _reset.Enabled = Pet.Grade > 0 || Pet._nCostPetFood.data > 0;
    }

    void ShowSlot(int slot)
    {
        var (place, open) = (_slots[slot], Pet.IsUnlocked(slot));
        var (kind, value) = _goesOn && _training!.Drawn is { } drawn && drawn.Slot == slot ? (drawn.Kind, drawn.Value) : Pet.GetTrain(slot);
        Show(place, kind, value);
        place["color"].Active = place["val"].Active = open;
        place["max"].Active = open && Pet.IsMaxVaule(kind, value);
        place["lock"].Active = !open;
        place["select"].Active = slot == (_training!.Drawn?.Slot ?? _slot) && open;
    }

    void ShowFood()
    {
        (_feeding.Active, _choosing.Active) = (_training!.Drawn is null || _goesOn, _training.Drawn is not null && !_goesOn);
        _hint.Say(_goesOn ? "1298"
            : !Pet.IsUnlocked(_slot) ? PetTraining.SlotShut
            : _training.FoodInGems > 0 ? "@petHungry"
            : Pet.GetTrain(_slot).Value == 0 ? "@feedFirst" : "@feedAgain");
        (_feed.Active, _feed.Enabled) = (!_goesOn, Pet.IsUnlocked(_slot));
        ShowPrice(_feedPrice, Resource.PetFood, Pet.GetTrainConsume(), _training.FoodInGems);
        bool alone = _training.CanGoOnAlone;
        (_autoLabel.Alpha, _autoShut.Active, _autoShut["txt"].Text) = (alone ? 1 : .5f, !alone, PetTraining.AloneFrom.ToString());
        _autoLabel.Say(_goesOn ? "@autoStop" : "@autoTraining");
        if (_training.Drawn is not { } drawn)
            return;
        var (kind, value) = Pet.GetTrain(drawn.Slot);
        ShowChoice(_choices[0], kind, value);
        ShowChoice(_choices[1], drawn.Kind, drawn.Value);
        Ink.Compare(_choices, Pet.PowerOf(drawn.Kind, drawn.Value) - Pet.PowerOf(kind, value));
    }

    void ShowChoice(Button choice, uint kind, uint value)
    {
        Show(choice, kind, value);
        choice["power"].Text = $"<icon=swords> {GameApplication.GetWholeTxt(Pet.PowerOf(kind, value))}{(Pet.IsMaxVaule(kind, value) ? Records.Text(1328) : "")}";
    }

    /// <summary>Shows a price, or the gems that replace it if the hero can't pay.</summary>
    static void ShowPrice(Widget row, uint currency, uint price, long gems) => row.ShowPrice(gems > 0 ? Resource.Gems : currency, gems > 0 ? gems : price);

    void Show(Widget place, uint kind, uint value)
    {
        place["color"].Skin = $"color{Pet.GetTrainSlotColor(kind, value)}";
        place["color/icon"].Icon = value > 0 ? AttributeLines.IconOf((eRoleAttr)kind) : "plus";
        place["val"].Text = value > 0 ? $"+{GameApplication.GetKMBTxt(value)}" : "";
    }

    void OnClickFeed()
    {
        if (_training!.Drawn is not null || !Pet.IsUnlocked(_slot))
            return;
        bool hungry = _training.FoodInGems > 0;
        Windows.Of<uiTip>().AskToPay(eCommonTipType.eCommonTipsOnekeyPetTrain, _training.FoodInGems, Feed);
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
        if (_goesOn)
            _goesOn = false;
        else if (!_training!.CanGoOnAlone)
            Windows.HintText(Game.Texts.Format("@trainingOpens", PetTraining.AloneFrom), bad: true);
        else if (_training.Drawn is null)
            Windows.Of<uiPetAuto>().Ask(Pet, _training.GoalGrade); // the same goal again: training may only have run out of food
    }

    void OnClickClimb()
    {
        if (Pet.GetUnlocked() >= 0)
            AskToOpen();
        else if (!Pet.CanClimb || _training!.Drawn is not null)
            return;
        else if (IsTierNext || _training.PearlsInGems > 0)
            Windows.Of<uiTip>().AskToPay(IsTierNext ? eCommonTipType.eCommonTipsOnekeyPetUpgradeColor : eCommonTipType.eCommonTipsOnekeyPetUpgradeStar, _training.PearlsInGems, Climb);
        else
            Windows.Of<uiTip>().Ask(_star, () => Climb(0));
    }

    void AskToOpen()
    {
        if (!Hero.Lacks(Resource.PetChips, Pet.PriceOfSlot))
            Windows.Of<uiTip>().Ask(_open, () => _training!.Unlock(), words: Pet.PriceOfSlot);
    }

    void Climb(long gems)
    {
        if (_training!.Climb(gems))
            Praise();
    }

    void Praise()
    {
        Game.Sound.Interface.Ring("levelupgrade");
        Windows.HintText(Pet.GetStar() == 0 ? "@petNewTier" : "@petClimbed"); // reassures the player, because the slots are empty now
    }

    void OnClickReset()
    {
        _goesOn = false; // automatic training would use up the refunded food
        var (food, pearls) = _training!.Refund;
        Windows.Of<uiTip>().Ask(_anew, () => _training.Reset(), price: PetTraining.PriceOfReset, words: [GameApplication.GetKMBTxt(food), GameApplication.GetKMBTxt(pearls)]);
    }
}
