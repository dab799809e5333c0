/*
 * Uses up chosen gear and soul dust for a chance of new gear. PickMaterial and the bowl buttons
 * set _material and _bowl; Refresh checks them against the hero's stock and enables the button,
 * and OnClickMake asks before it calls Brew. Brew learns the outcome at once and clears both
 * choices. Until ShowResult reveals it, _isBrewing holds back the refresh, the picking of material
 * and the back button.
 */
namespace Gloamhold;

/// <summary>The alchemy room: red gear and soul dust become other gear. The chosen bowl decides the chance and the price.</summary>
[Window(eUIGameWndType.eDialogEquipmentAlchemyType, Home = eUIGameWndType.eDialogBlacksmithType)]
public sealed class uiEquipmentAlchemy : Workroom
{
    const float BrewSeconds = .9f;
    /// <summary>
    /// Lies outside the indices of _bowls, so that no bowl is marked as selected.
    /// </summary>
    const int NoBowl = -1;

    static readonly TipLook _question = new("@alchemyRoom", "@brewReally", TipAnswer.YesOrNo, "@brew", "@no", HasCheckBox: true);
    static readonly TipLook _buildQuestion = new("@alchemyRoom", "@brewFromBuild", TipAnswer.YesOrNo, "@brew", "@no");

    readonly Widget _dust = null!, _name = null!, _hint = null!, _light = null!;
    readonly Slot _slot = null!;
    readonly Slot[] _results = null!;
    readonly Button[] _bowls = null!;
    readonly Button _make = null!;

    Item? _material; // null until the player chooses it, because it will be used up
    int _bowl = NoBowl; // chosen anew each time, like the material
    bool _isBrewing;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => Windows.Show<uiEquipmentAlchemy>()),
        ("ready", () =>
        {
            uint id = Data._arrItemData.First(static item => item.isEquipment() && item._order == 12 && item._subType == 9)._id; // a weapon of grade 12
            if (!Hero.GetAlchemyGear().Any() && Hero.GetItemPackage().GetEmptySlotIdx() is >= 0 and var place)
                for (int tries = 0; tries < 500 && !Player.CanUseForAlchemy(Hero.GetItemPackage().GetItemByIdx(place)!); tries++) // until a random one is red
                {
                    // Empties the place first, because the new item goes into the same one.
                    Hero.GetItemPackage().RemoveItemBySlot((uint)place);
                    Hero.GetItemPackage().CreateNewItem(id, 1, out _, place)!.GenerateRandomAttr(Item.MaxProperties, Hero);
                }
            Hero.AddSoulOfDust(12, 30);
            (_material, _bowl) = (Hero.GetAlchemyGear().FirstOrDefault(), 1);
            Windows.Show(this);
        }),
    ];

    public override bool CanOnPressBack() => !_isBrewing;

    public override void Hide()
    {
        base.Hide();
        (_material, _bowl) = (null, NoBowl);
    }

    public override void Refresh()
    {
        // Brew has already cleared the material, so a refresh now would empty the slot in the
        // middle of the animation.
        if (_isBrewing)
            return;
        // The gear may have left the hero's stock or become unfit since it was chosen.
        if (!Hero.GetAlchemyGear().Contains(_material))
            _material = null;
        // Without material, the room previews the grade of the hero's best gear, but not less than
        // the lowest grade that has dust. If dust began at grade 5 and the best gear had grade 3,
        // the preview would use 5.
        uint grade = _material?._itemData!._order ?? Math.Max(Player.LowestDustGrade, Hero.HighestGearGrade);
        long held = Hero.GetItemAmount(Resource.DustOf(grade));
        _slot.Show(_material);
        _slot.Mark("add", _material is null);
        _slot.Mark("better", false);
        _slot.Clicked = PickMaterial;
        _name.ShowName(_material, none: Records.Text(8063));
        _dust.Text = GameApplication.GetKMBTxt(held);
        ((Widget)_dust.Parent!.Children[0]).Icon = $"r{Resource.DustOf(grade)}";
        _results.Fill(_material is null ? [] : Player.AlchemyResults(_material._itemData!), static (slot, result) => slot.Show(result, 1));
        for (int bowl = 0; bowl < _bowls.Length; bowl++)
            ShowBowl(bowl, grade, held);
        uint? need = _bowl == NoBowl ? null : Hero.GetBowl(grade, _bowl)?.Dust;
        // Names the first thing that is missing, in the order material, bowl, dust.
        _hint.Say(_material is null ? Hero.GetAlchemyGear().Any() ? "@alchemyChoose" : "@noAlchemy" : need is null ? "8060" : held < need ? "8062" : "@alchemyHint");
        // A comparison with a null need is false, so the button also stays off without a bowl or
        // without a record for it.
        _make.Enabled = _material is not null && held >= need;
    }

    protected override void OnLaidOut()
    {
        foreach (var (bowl, button) in _bowls.Index())
            button.Clicked = () => _bowl = bowl;
    }

    /// <summary>
    /// Halves are rounded to the even number, so .125 becomes 12.5 and is shown as 12.
    /// </summary>
    static string Percent(float chance) => MathF.Round(chance * 100).ToString();

    void ShowBowl(int bowl, uint grade, long held)
    {
        var (button, row) = (_bowls[bowl], Hero.GetBowl(grade, bowl));
        button["chance"].Text = Percent(row?.Chance ?? 0) + "%";
        button["need"].Text = (row?.Dust ?? 0).ToString();
        // Without a record the comparison is false, and the 0 isn't marked red.
        button["need"].RedIf(held < row?.Dust);
        button["dust"].Icon = $"r{Resource.DustOf(grade)}";
        button["select"].Active = bowl == _bowl;
    }

    void PickMaterial()
    {
        if (!_isBrewing)
            Windows.Of<uiSlotSelectFilter>().ShowChoice(new("8063", "@noAlchemy", Hero.GetAlchemyGear, Choose) { Describe = static item => Game.Texts.Format("8028", item._itemData!._order) });
    }

    void Choose(Item material)
    {
        // Gear that holds a gem is refused, and an earlier choice stays in place.
        if (material.HaveGem())
            Windows.HintText("1750", bad: true);
        else
            _material = material;
        Windows.Changed();
    }

    void OnClickMake()
    {
        if (_isBrewing || _material is not { _itemData: { } data } material || !Windows.CheckSwitchFunction(GameSwitch._bSwitchAlchemy))
            return;
        string chance = Percent(Hero.GetBowl(data._order, _bowl)?.Chance ?? 0);
        // Gear that is still needed gets a question that names what needs it. Unlike the usual
        // question, this one has no check box.
        if (Hero.GetNeededBy(material) is { } needer)
            Windows.Of<uiTip>().Ask(_buildQuestion, Brew, words: [needer, chance]);
        else
            Windows.Of<uiTip>().Ask(_question, Brew, words: [data.getPreTitleAndName(), chance]);
    }

    /// <summary>Makes other gear. The result is certain at once, but shown only after the animation.</summary>
    void Brew()
    {
        // The material is checked again, because a refresh can clear it while the question is
        // open. A true result with made still null means that the brew took place but brought
        // nothing.
        if (_material is null || !Hero.Brew(_material, _bowl, out var made))
            return;
        (_isBrewing, _material, _bowl) = (true, null, NoBowl);
        // Refresh normally sets this, but it returns early while _isBrewing is set.
        _make.Enabled = false;
        Game.Sound.Interface.Play("spellfire");
        Later("glow", BrewSeconds / 2, static () => Game.Sound.Interface.Play("spell_guanghuan"), real: true);
        _slot.ScaleTo(.1f, BrewSeconds).Ease(Ease.OutSine).Real().JumpIfHidden(); // if the window closes, the animation ends at once
        // ShowResult hangs on this fade and is the only place that clears _isBrewing; without it
        // the room would stay locked.
        _light.FadeTo(1, BrewSeconds).Real().JumpIfHidden().Then(() => ShowResult(made));
    }

    void ShowResult(Item? made)
    {
        // Has to come before Windows.Changed, or Refresh would return early and leave the old
        // display.
        _isBrewing = false;
        (_slot.Scale, _light.Alpha) = (new(1), 0);
        Windows.Changed();
        if (made is null)
        {
            Game.Sound.Interface.Play("uiclosewindow");
            Windows.HintText("8032", bad: true);
            return;
        }
        Windows.HintText("8031");
        Windows.Of<uiGetTips>().ShowItems([made]);
    }

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("1156", "1173");
}
