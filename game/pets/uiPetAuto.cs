namespace Gloamhold;

/// <summary>What a pet that trains by itself shall keep, and when it may stop.</summary>
public sealed class uiPetAuto : uiGameWnd
{
    const int Best = 4; // from this quality on a value is worth keeping, unless the player says otherwise
    const int Grades = 6 * Pet.Stars;

    readonly Toggle[] _kinds = null!, _qualities = null!, _goals = null!;
    readonly Toggle _best = null!;
    readonly Widget _gradeLine = null!, _grade = null!;
    readonly Button _less = null!, _more = null!;

    Pet? _pet;
    int _target;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Ask(uiPetTraining.SamplePet())),
        ("grade", () =>
        {
            var pet = uiPetTraining.SamplePet();
            pet.Reset();
            _goals[2].On = true;
            Ask(pet);
        }),
    ];

    public void Ask(Pet pet)
    {
        _pet = pet;
        _target = Math.Min(Grades - 1, pet.Grade + (pet.GetStar() < Pet.Stars - 1 ? 1 : Pet.Stars)); // the next star, or all of the next tier
        if (!Data._oneKeyAttrVaule.Contains(true) && !Data._oneKeyMaxAttr)
            Array.Fill(Data._oneKeyAttrVaule, true, Best, PetData.Qualities - Best);
        if (!Data._oneKeyPetAttr.Contains(true))
            Array.Fill(Data._oneKeyPetAttr, true);
        Windows.Show(this);
    }

    public override void Refresh()
    {
        for (int i = 0; i < _kinds.Length; i++)
        {
            _kinds[i]["on"].Active = _kinds[i].On = Data._oneKeyPetAttr[i];
            _kinds[i]["txt"].Text = RoleAttr.GetAttrName(Pet.Trained[i]);
        }
        for (int i = 0; i < _qualities.Length; i++)
            _qualities[i]["on"].Active = _qualities[i].On = Data._oneKeyAttrVaule[i];
        _best.On = Data._oneKeyMaxAttr;
        _gradeLine.Active = _goals[2].On;
        _grade.Text = Game.Texts.Format("@tierAndStar", _target / Pet.Stars + 1, _target % Pet.Stars);
        (_less.Enabled, _more.Enabled) = (_target > _pet!.Grade + 1, _target < Grades - 1);
    }

    protected override void OnLaidOut()
    {
        Bind(_kinds, Data._oneKeyPetAttr);
        Bind(_qualities, Data._oneKeyAttrVaule);
        _best.Changed = static on => Data._oneKeyMaxAttr = on;
        _goals[0].On = true;

        static void Bind(Toggle[] toggles, bool[] choices)
        {
            foreach (var (i, toggle) in toggles.Index())
                toggle.Changed = on => choices[i] = on;
        }
    }

    void OnClickLess() => _target--;

    void OnClickMore() => _target++;

    void OnClickStart()
    {
        if (!Data._oneKeyPetAttr.Contains(true))
            Windows.HintText("1306", bad: true);
        else if (!Data._oneKeyAttrVaule.Contains(true) && !Data._oneKeyMaxAttr)
            Windows.HintText("1307", bad: true);
        else
        {
            Close();
            Windows.Of<uiPetTraining>().GoOn((PetTraining.Goals)Array.FindIndex(_goals, static goal => goal.On), _target);
        }
    }
}
