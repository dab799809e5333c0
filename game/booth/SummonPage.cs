namespace Gloamhold;

/// <summary>The page of the summons. Runes around a gate light up one after the other, faster and faster, until the gate opens.</summary>
sealed class SummonPage(Widget page, BoothShow show) : BoothPage
{
    const float RuneRadius = 228, Glow = .3f, FirstStep = .16f, Faster = .9f, Opens = .35f;
    const int Laps = 2;
    const float Glimmer = .5f;

    static readonly int[] _counts = [1, 10];

    readonly Button _packs = page.Get<Button>("packs");
    readonly Widget _beads = page["beads/txt"], _soulGems = page["soulgems/txt"], _gate = page["gate"], _flash = page["flash"];
    readonly ProgressBar _summoned = page.Get<ProgressBar>("summoned"), _wayToGem = page.Get<ProgressBar>("way");
    readonly Button[] _boxes = [.. page["boxes"].Children.OfType<Button>()], _calls = [.. page["calls"].Children.OfType<Button>()];
    readonly Widget[] _runes = [.. page["runes"].Children.OfType<Widget>()];

    float _idle;

    public override (string Rules, IEnumerable<Prospect> Odds) Luck =>
        ("80189", Data._arrCallData.Select(static row => new Prospect(row._itemID, row._count.data, row._showRate)));

    public override void Refresh()
    {
        _beads.Text = GameApplication.GetKMBTxt(Hero.GetSoulBead());
        _soulGems.Text = GameApplication.GetKMBTxt(Hero.GetSoulGem());
        _packs.LeadToPack(static thing => thing == Resource.SoulBeads);
        _wayToGem.ShowWay("80195", Hero.SummonsToSoulGem, GameSwitch._nCallSlotMustGet);
        foreach (var (i, button) in _calls.Index())
            if (_counts[i] == 1 && Hero.VideosForSummons > 0)
                button.CostFilm(Hero.VideosForSummons, GameSwitch._nCallSlotVideoTime);
            else
                button.Cost(Resource.SoulBeads, Player.GetSummonPrice(_counts[i]), share: DrawButton.ShareNow(eEventType.eEventCallSlot));
        _summoned.Fill = Hero._callTimesLeft.data / (float)Math.Max(1, Data._arrCallBoxData.LastOrDefault()?.id ?? 1);
        _summoned.Text = Game.Texts.Format("90013", Hero._callTimesLeft.data);
        foreach (var (i, view) in _boxes.Index())
        {
            bool ready = Hero.CanOpenCallBox(i), open = i < Hero.NextCallBox;
            view.Active = Data.GetCallBoxData(i) is not null;
            view["txt"].Text = Game.Texts.Format("90017", Data.GetCallBoxData(i)?.id ?? 0);
            (view["glow"].Active, view["new"].Active, view["done"].Active, view["icon"].Alpha) = (ready, ready, open, open ? .4f : 1);
        }
    }

    protected override void OnCreated()
    {
        foreach (var (i, rune) in _runes.Index())
            rune.Position = Around(i, _runes.Length, RuneRadius);
        page["gatelight"].TurnBy(new(0, 0, 360), AuraTurns).Times(0).Real();
        page["circle"].Clicked = show.Finish;
        foreach (var (i, button) in _calls.Index())
            button.Clicked = () => Summon(_counts[i]);
        foreach (var (i, box) in _boxes.Index())
            box.Clicked = () => OpenBox(i);
    }

    protected override void OnFrame()
    {
        if (show.GoesOn || (_idle += Scene.Clock.RealDelta) < Glimmer)
            return;
        _idle = 0;
        _runes[Scene.Dice.Whole(0, _runes.Length)]["light"].FadeTo(.6f, Glow).PingPong(2).Real().JumpIfHidden();
    }

    void Summon(int times)
    {
        if (times == 1 && Hero.VideosForSummons > 0)
            show.BeginForFilm(static () => Hero.WhyNotCall(1), () => Come(Hero.SummonForVideo()));
        else
            show.Begin("OnClickCall", () => BoothShow.Can(Hero.WhyNotSummon(times)), () => Come(BoothShow.Can(Hero.WhyNotSummon(times)) ? Hero.Summon(times) : null));
    }

    /// <summary>Opens the gate and shows the summoned items.</summary>
    public void Come(List<Item>? came)
    {
        if (came is null)
            return;
        show.Play(() =>
        {
            Cancel("opens");
            foreach (var rune in _runes)
                rune["light"].Flash(.5f);
            _flash.Flash(.6f);
            Windows.Of<uiGetTips>().ShowItems(came);
        });
        if (show.IsSkipped)
        {
            show.Finish();
            return;
        }
        Game.Sound.Interface.Play("callsolt");
        float at = 0, step = FirstStep;
        for (int flash = 0; flash < Laps * _runes.Length; flash++, at += step, step *= Faster)
            _runes[flash % _runes.Length]["light"].FadeTo(1, Glow).Delay(at).Ease(Ease.OutCubic).PingPong(2).Real().JumpIfHidden();
        _gate.ScaleTo(1.25f, at + Opens).Ease(Ease.InCubic).Real().JumpIfHidden().Then(() => _gate.ScaleTo(1, Opens).Ease(Ease.OutBack).Real().JumpIfHidden());
        Later("opens", at + Opens, show.Finish, real: true);
    }

    /// <summary>Opens a chest, or shows its contents if it is still locked.</summary>
    public void OpenBox(int box)
    {
        if (show.GoesOn)
            show.Finish();
        else if (Hero.OpenCallBox(box) is { } gifts)
            Windows.Of<uiGetTips>().ShowRewards(gifts);
        else if (!Hero.CanOpenCallBox(box) && Data.GetCallBoxData(box) is { } data)
            Windows.Of<uiOdds>().Tell(Game.Texts.Format("@boxHoldsThis", data.id),
                data._items.Where(static gift => gift._uItemID != 0).Select(static gift => new Prospect(gift._uItemID, gift._nItemNum, "")), "@boxHolds");
    }
}
