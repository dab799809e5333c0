namespace Gloamhold;

/// <summary>The alchemy room: red gear and soul dust become other gear. The chosen bowl decides the chance and the price.</summary>
[Window(eUIGameWndType.eDialogEquipmentAlchemyType, Home = eUIGameWndType.eDialogBlacksmithType)]
public sealed class uiEquipmentAlchemy : Workroom
{
    const float Brewing = .9f;
    const int None = -1;

    static readonly TipLook _question = new("@alchemyRoom", "@brewReally", TipAnswer.YesOrNo, "@brew", "@no", Box: true);
    static readonly TipLook _neededQuestion = new("@alchemyRoom", "@brewFromBuild", TipAnswer.YesOrNo, "@brew", "@no");

    readonly Widget _dust = null!, _name = null!, _hint = null!, _light = null!;
    readonly Slot _slot = null!;
    readonly Slot[] _results = null!;
    readonly Button[] _bowls = null!;
    readonly Button _make = null!;

    Item? _material; // null until the player chooses it, because it will be used up
    int _bowl = None; // the player has to choose this each time too
    bool _brews;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => Windows.Show<uiEquipmentAlchemy>()),
        ("ready", () =>
        {
            uint id = Data._arrItemData.First(static item => item.isEquipment() && item._order == 12 && item._subType == 9)._id;
            if (!Hero.ForAlchemy().Any() && Hero.GetItemPackage().GetEmptySlotIdx() is >= 0 and var place)
                for (int tries = 0; tries < 500 && !Player.IsForAlchemy(Hero.GetItemPackage().GetItemByIdx(place)!); tries++)
                {
                    Hero.GetItemPackage().RemoveItemBySlot((uint)place);
                    Hero.GetItemPackage().CreateNewItem(id, 1, out _, place)!.GenerateRandomAttr(Item.Properties, Hero);
                }
            Hero.AddSoulOfDust(12, 30);
            (_material, _bowl) = (Hero.ForAlchemy().FirstOrDefault(), 1);
            Windows.Show(this);
        }),
    ];

    public override bool CanOnPressBack() => !_brews;

    public override void Hide()
    {
        base.Hide();
        (_material, _bowl) = (null, None);
    }

    public override void Refresh()
    {
        if (_brews)
            return;
        if (!Hero.ForAlchemy().Contains(_material))
            _material = null;
        uint order = _material?._itemData!._order ?? Math.Max(Player.FirstAlchemy, Hero.HighestTier);
        long held = Hero.GetItemAmount(Resource.DustOf(order));
        _slot.Show(_material);
        _slot.Mark("add", _material is null);
        _slot.Mark("better", false);
        _slot.Clicked = PickMaterial;
        _name.ShowName(_material, none: Records.Text(8063));
        _dust.Text = GameApplication.GetKMBTxt(held);
        ((Widget)_dust.Parent!.Children[0]).Icon = $"r{Resource.DustOf(order)}";
        _results.Fill(_material is null ? [] : Player.AlchemyResults(_material._itemData!), static (slot, result) => slot.Show(result, 1));
        for (int bowl = 0; bowl < _bowls.Length; bowl++)
            ShowBowl(bowl, order, held);
        uint? need = _bowl == None ? null : Hero.GetBowl(order, _bowl)?.Dust;
        _hint.Say(_material is null ? Hero.ForAlchemy().Any() ? "@alchemyChoose" : "@noAlchemy" : need is null ? "8060" : held < need ? "8062" : "@alchemyHint");
        _make.Enabled = _material is not null && held >= need;
    }

    protected override void OnLaidOut()
    {
        foreach (var (bowl, button) in _bowls.Index())
            button.Clicked = () => _bowl = bowl;
    }

    static string Percent(float chance) => MathF.Round(chance * 100).ToString();

    void ShowBowl(int bowl, uint order, long held)
    {
        var (button, row) = (_bowls[bowl], Hero.GetBowl(order, bowl));
        button["chance"].Text = Percent(row?.Chance ?? 0) + "%";
        button["need"].Text = (row?.Dust ?? 0).ToString();
        button["need"].Warn(held < row?.Dust);
        button["dust"].Icon = $"r{Resource.DustOf(order)}";
        button["select"].Active = bowl == _bowl;
    }

    void PickMaterial()
    {
        if (!_brews)
            Windows.Of<uiSlotSelectFilter>().Pick(new("8063", "@noAlchemy", Hero.ForAlchemy, Choose) { About = static item => Game.Texts.Format("8028", item._itemData!._order) });
    }

    void Choose(Item material)
    {
        if (material.HaveGem())
            Windows.HintText("1750", bad: true);
        else
            _material = material;
        Windows.Changed();
    }

    void OnClickMake()
    {
        if (_brews || _material is not { _itemData: { } data } material || !Windows.CheckSwitchFunction(GameSwitch._bSwitchAlchemy))
            return;
        string chance = Percent(Hero.GetBowl(data._order, _bowl)?.Chance ?? 0);
        if (Hero.NeederOf(material) is { } needer)
            Windows.Of<uiTip>().Ask(_neededQuestion, Brew, words: [needer, chance]);
        else
            Windows.Of<uiTip>().Ask(_question, Brew, words: [data.getPreTitleAndName(), chance]);
    }

    /// <summary>Makes other gear. The result is certain at once, but shown only after the animation.</summary>
    void Brew()
    {
        if (_material is null || !Hero.Brew(_material, _bowl, out var made))
            return;
        (_brews, _material, _bowl) = (true, null, None);
        _make.Enabled = false;
        Game.Sound.Interface.Play("spellfire");
        Later("glow", Brewing / 2, static () => Game.Sound.Interface.Play("spell_guanghuan"), real: true);
        _slot.ScaleTo(.1f, Brewing).Ease(Ease.OutSine).Real().JumpIfHidden(); // if the window closes, the animation ends at once
        _light.FadeTo(1, Brewing).Real().JumpIfHidden().Then(() => Tell(made));
    }

    void Tell(Item? made)
    {
        _brews = false;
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
