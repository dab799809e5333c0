/*
 * Gathers the rules for automatic training: which attributes and qualities are worth keeping,
 * which goal ends it, and the grade to reach. Ask must run first, because it sets the pet and the
 * target grade that the other methods read. The toggles write straight into the choices in Data,
 * from which Refresh redraws them and which Hide saves. Start checks the choices, closes the
 * window and hands goal and grade to uiPetTraining, which does the training.
 */
namespace Gloamhold;

/// <summary>Asks which values automatic pet training keeps, and when it stops.</summary>
public sealed class uiPetAuto : uiGameWnd
{
    const int DefaultQuality = 4; // the lowest quality that is kept, unless the player has chosen others
    const int HighestGrade = 6 * Pet.StarsPerTier - 1;

    readonly Toggle[] _kinds = null!, _qualities = null!, _goals = null!; // the goals are a good value, good values in all slots, and a grade
    readonly Toggle _best = null!;
    readonly Widget _inTurn = null!, _gradeLine = null!;
    readonly Widget[] _steps = null!; // the rows that change the target by a tier and by a star

    Pet? _pet;
    int _targetGrade;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Ask(uiPetTraining.SamplePet())),
        ("all", () =>
        {
            _goals[1].On = true;
            Ask(uiPetTraining.SamplePet());
        }),
        ("grade", () =>
        {
            var pet = uiPetTraining.SamplePet();
            pet.Reset();
            _goals[2].On = true;
            Ask(pet);
        }),
    ];

    /// <param name="previousGoal">The grade chosen for the last training; 0 for none.</param>
    public void Ask(Pet pet, int previousGoal = 0)
    {
        _pet = pet;
        // Suppose StarsPerTier is 6: a pet at star 3 of grade 3 gets the target 4, but at star 5
        // of grade 5 it gets 11, the last star of the next tier.
        int next = Math.Min(HighestGrade, pet.Grade + (pet.GetStar() < Pet.StarsPerTier - 1 ? 1 : Pet.StarsPerTier)); // the next star; from a full tier, all stars of the next one
        // An earlier goal is offered again while the pet is still below it; 0 or a grade already
        // reached gives way to the suggestion.
        _targetGrade = previousGoal > pet.Grade ? previousGoal : next;
        // Keeping the best values is a choice in itself, so the defaults come in when neither it
        // nor a quality is on. The arrays are filled in place, because the toggles write to these
        // same objects.
        if (!Data._oneKeyAttrVaule.Contains(true) && !Data._oneKeyMaxAttr)
            Array.Fill(Data._oneKeyAttrVaule, true, DefaultQuality, PetData.QualityCount - DefaultQuality);
        if (!Data._oneKeyPetAttr.Contains(true))
            Array.Fill(Data._oneKeyPetAttr, true);
        Windows.Show(this);
    }

    public override void Hide()
    {
        base.Hide();
        Data.SaveCacheData(); // saves the choices of the player
    }

    public override void Refresh()
    {
        for (int i = 0; i < _kinds.Length; i++)
        {
            _kinds[i]["on"].Active = _kinds[i].On = Data._oneKeyPetAttr[i];
            _kinds[i]["txt"].Text = RoleAttr.GetAttrName(Pet.TrainableAttributes[i]);
        }
        for (int i = 0; i < _qualities.Length; i++)
            _qualities[i]["on"].Active = _qualities[i].On = Data._oneKeyAttrVaule[i];
        _best.On = Data._oneKeyMaxAttr;
        (_inTurn.Active, _gradeLine.Active) = (_goals[1].On, _goals[2].On);
        var (tier, star) = (_targetGrade / Pet.StarsPerTier, _targetGrade % Pet.StarsPerTier);
        // A step down may aim below NextGrade and is then clamped. With 6 stars to a tier, target
        // 14 and NextGrade 10, tier 2 is above tier 1, so the button works, and 14 - 6 = 8 becomes
        // 10.
        ShowStep(_steps[0], Game.Texts.Format("8028", tier + 1), tier > NextGrade / Pet.StarsPerTier, tier < HighestGrade / Pet.StarsPerTier);
        ShowStep(_steps[1], Game.Texts.Format("8083", star), star > 0 && _targetGrade > NextGrade, star < Pet.StarsPerTier - 1);
    }

    protected override void OnLaidOut()
    {
        Bind(_kinds, Data._oneKeyPetAttr);
        Bind(_qualities, Data._oneKeyAttrVaule);
        _best.Changed = static on => Data._oneKeyMaxAttr = on;
        _goals[0].On = true;
        foreach (var (line, by) in _steps.Zip([Pet.StarsPerTier, 1]))
        {
            line.Get<Button>("less").Clicked = () => ChangeTarget(-by);
            line.Get<Button>("more").Clicked = () => ChangeTarget(by);
        }

        static void Bind(Toggle[] toggles, bool[] choices)
        {
            foreach (var (i, toggle) in toggles.Index())
                toggle.Changed = on => choices[i] = on;
        }
    }

    /// <summary>
    /// The lowest target that can be chosen. Without the cap, a pet at HighestGrade would make the
    /// minimum in ChangeTarget exceed the maximum, and Math.Clamp would throw.
    /// </summary>
    int NextGrade => Math.Min(HighestGrade, _pet!.Grade + 1);

    static void ShowStep(Widget line, string text, bool less, bool more) =>
        (line["txt"].Text, line.Get<Button>("less").Enabled, line.Get<Button>("more").Enabled) = (text, less, more);

    void ChangeTarget(int by)
    {
        _targetGrade = Math.Clamp(_targetGrade + by, NextGrade, HighestGrade);
        Game.Sound.Interface.Play("uiChangeResCount");
    }

    void OnClickStart()
    {
        if (!Data._oneKeyPetAttr.Contains(true))
            Windows.HintText("1306", bad: true);
        else if (!Data._oneKeyAttrVaule.Contains(true) && !Data._oneKeyMaxAttr)
            Windows.HintText("1307", bad: true);
        else
        {
            Close();
            // The position of the first goal that is on becomes the AutoGoal, so the toggles must
            // stand in the order of that enum.
            Windows.Of<uiPetTraining>().StartAutoTraining((PetTraining.AutoGoal)Array.FindIndex(_goals, static goal => goal.On), _targetGrade);
        }
    }
}
