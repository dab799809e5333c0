namespace Gloamhold;

/// <summary>Everything around the picture of a layer or a fight. Parts that work by themselves, such as <see cref="SkillBar"/>, have files of their own.</summary>
[Window(eUIGameWndType.eUIGameType)]
public sealed partial class uiGame : uiGameWnd
{
    const float AboutSeconds = 6, AboutOnLayer = -380, AboutInFight = 246; // an explanation: its seconds, and its height in units, from the top on a layer and from the bottom in a fight
    const uint FewFreeSlots = 2;
    const uint DoubleExperiencePotion = 402005;
    const float NameWidthBesideTime = 166, NameWidth = 276; // units: the width of the hero's name, beside the time of double experience and alone
    const float AtRim = 10, AbovePotions = 246, AbovePads = 380; // units: the lowest height that the card of a foe may cover
    const int LookDistance = 2; // blocks; when keys move the hero, he looks at a foe who is so near

    readonly Widget _mission = null!, _right = null!, _scratches = null!;
    readonly Widget _ground = null!, _danger = null!, _heads = null!, _numbers = null!, _map = null!, _mapPart = null!, _foe = null!, _boss = null!, _card = null!;
    readonly Widget _level = null!, _rank = null!, _name = null!, _face = null!, _layer = null!, _key = null!, _study = null!, _studyTime = null!, _energy = null!, _gold = null!, _gems = null!;
    readonly Widget _flee = null!, _home = null!, _bag = null!, _room = null!, _points = null!, _learn = null!, _talents = null!, _gift = null!, _giftWhen = null!, _gatekeeper = null!, _rooms = null!, _bounty = null!, _spoils = null!;
    readonly Widget _states = null!, _skills = null!, _quick = null!, _about = null!, _aboutName = null!, _aboutText = null!, _hint = null!, _cheer = null!, _veil = null!;
    readonly Slot _giftSlot = null!;
    readonly ProgressBar _hp = null!, _mp = null!, _exp = null!;

    HeroGuide _guide = null!;
    SkillBar _skillBar = null!;
    QuickBar _quickBar = null!;
    StatusRow _ownStatuses = null!;
    FoePanel _foePanel = null!, _bossPanel = null!;
    FoeCard _foeCard = null!;
    BountyBadge _bountyBadge = null!;
    (long, long, int, int) _health;
    (long, long, long, long, int, uint) _lastAmounts;
    GameMapBlock? _lookedAtFoe;
    uint? _announcedLevel;
    GameMap? _layerShown;
    float _lookSeconds, _aboutSecondsLeft;
    uint _doubleExperienceLeft;
    bool _isPointerInside;

    public bool ShowsFoeCard => _card.Active;

    /// <summary>What a hint must not cover: a boss's statuses, or on a layer the card of a foe or an explanation; null if there is none.</summary>
    public Widget? HintObstacle => _boss.Active ? _boss["states"] : ShowsFoeCard ? _card : _about.Active && !IsFighting ? _about : null;

    public override bool IsDialog => false;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => Game.EnterGame(1)),
        ("laden", static () =>
        {
            Game.EnterGame(12);
            Hero._uMaxMapLevel.data = 12;
            (Hero._uLeaveAttrPoints.data, Hero._uLockDoorKey.data, Hero._uDoubleEXPTime.data) = (8, 1, 900);
            Data._dicLevelPlayInfo[12] = [new() { _name = "Tilda Teapot" }];
            for (uint rune = 0; rune < 2 * MapLevelConfig.RuneKinds; rune++)
                Hero.GetRoleStatus().AddStatus(MapLevelConfig.FirstRune + rune / 2, durationOverride: 0, unsaved: false, skillOwner: null);
            Windows.Of<uiGame>().Refresh();
            Windows.Of<uiGame>().Explain(Data.GetStatusData(MapLevelConfig.FirstRune)!, copies: 2);
            Windows.Show<uiNotify>().AddNotifyTips(new() { ["action"] = "maplevel", ["who"] = "Marigold Thimble", ["level"] = 60 }, isOwnFeat: true);
            Hero.TakeOffGear(slot: 0);
            if (Hero.GetItemPackage().CreateNewItem(101001, 1, out _) is { } hat)
                Windows.Of<uiNotify>().AddNewItem(hat);
        }),
        ("feast", () =>
        {
            Game.SetServerTime((uint)new DateTimeOffset(2026, 12, 24, 12, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds());
            Game.EnterGame(1);
            _bounty.Clicked!();
        }),
    ];

    static bool IsFighting => Game.Fight is not null;

    /// <summary>The seconds of double experience that are left; 0 during a fight, in which they aren't shown.</summary>
    static uint DoubleExperienceLeft => IsFighting ? 0 : (uint)Math.Ceiling(Hero._uDoubleEXPTime.data);

    public override void Refresh()
    {
        ShowLevel();
        _name.Text = Hero.GetName();
        _face.ShowRoundFace(Hero);
        _layer.Text = Game.GetGameMap()?.Config.FullName ?? Phrases.Layer(Hero.GetMaxMapLev());
        _energy.Text = $"{Hero.GetEnergy()}/{Hero.GetEnergyMax()}";
        _gold.Text = GameApplication.GetWholeTxt(Hero.GetMoney()); // not shortened: each coin counts
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        var right = Data.GetRightData(Game.GetGameMap()?.RichAddonRight ?? 0); // a right is an advantage; the hero has chosen this one for the layer
        _right["icon"].Icon = right?._icon;
        ShowBagSpace(Hero.GetPackageSize());
        _key.Active = Hero._uLockDoorKey.data > 0;
        _gatekeeper.Active = !IsFighting && uiGatekeeper.HasNews;
        _learn.Active = !IsFighting && Hero.CanLearnSkill;
        _points.Active = !IsFighting && !_learn.Active && Hero._uLeaveAttrPoints.data > 0; // one reminder at a time
        _talents.Active = !IsFighting && !_learn.Active && !_points.Active && Hero.CanLearnTalent;
        ShowDepthGift();
        ShowOfferButtons();
        ShowMission();
        _skillBar.Refresh();
        _quickBar.Refresh();
        _ownStatuses.Refresh();
        _bountyBadge.Refresh();
        ShowHealth();
        ShowDoubleExperience();
        ArrangeButtons();
    }

    protected override void OnShown() =>
        (Game.Numbers, _shownCountdown, _shownTime) = (_numbers.Get<FloatingTexts>(), 0, -1); // a race sets its own floating numbers, and the hero may have fled from the last duel during its countdown

    protected override void OnLaidOut()
    {
        _numbers.Add(new FloatingTexts());
        _map.Add(new MiniMap());
        _danger.Add(new LowHealthWarning(_scratches));
        _bountyBadge = _rooms.Add(new BountyBadge(_bounty));
        _heads.Add(new HeadBars());
        _skillBar = _skills.Add(new SkillBar(_skills));
        _quickBar = _quick.Add(new QuickBar(_quick));
        Root.Add(new QuickKeys(_skillBar, _quickBar));
        _ownStatuses = _states.Add(new StatusRow(_states, static () => Hero) { StatusClicked = Explain });
        _foe["states"].Add(new StatusRow(_foe["states"], CurrentFoe) { StatusClicked = Explain });
        _boss["states"].Add(new StatusRow(_boss["states"], CurrentFoe) { StatusClicked = Explain });
        (_foePanel, _bossPanel) = (new(_foe) { TrickClicked = Explain }, new(_boss) { TrickClicked = Explain });
        _foeCard = new(_card);
        _unlockReveal = _opened.Parent!.Add(new UnlockReveal(_opened, _home, _cards));
        _spoils.Add(new FlyingLoot(_gold, _gems, _energy, _bag));
        _about.Clicked = () => _about.Active = false;
        _study.Clicked = () => Explain(Data.GetItemData(DoubleExperiencePotion)!.getName(), Data.GetItemData(DoubleExperiencePotion)!.getDesc());
        _bounty.Clicked = () =>
        {
            if (Hero.BountyEvent is { } bountyEvent)
                Explain(bountyEvent.GetTitleStr(), bountyEvent.GetAbout());
        };
        (_ground.Entered, _ground.Left) = (() => _isPointerInside = true, () => _isPointerInside = false);
        _guide = _ground.Add(new HeroGuide { IsOnFoe = static () => Game.Run is { } run && FoeUnderPointer(run) is not null });
    }

    /// <summary>Shows the hero's level. A new one is announced as soon as no dialog is open.</summary>
    void ShowLevel()
    {
        uint level = Hero.GetLevel();
        _level.Text = level.ToString();
        if (_announcedLevel == level || _announcedLevel is not null && Windows.HasDialog() || Game.IsAtTitle) // at the title the game plays with a stand-in
            return;
        if (_announcedLevel is not null && _rank.Shown)
        {
            _rank.Scale = new(1.6f);
            _rank.ScaleTo(1, .5f).Ease(Ease.OutBack);
            _call.Announce(Game.Texts.Format("@nowLevel", level));
        }
        _announcedLevel = level;
    }

    void ShowBagSpace(uint size)
    {
        uint filled = Hero.GetItemPackage().GetFillItemSlotAmount(bItemPackage: true, bIncludeConsumeType: true);
        _room.Text = filled >= size ? Game.Texts["@bagFull"] : $"{filled}/{size}";
        _room.RedIf(filled + FewFreeSlots >= size);
    }

    void ShowMission()
    {
        var mission = Hero.GetTask().Next;
        _mission.Active = !IsFighting && mission is not null;
        if (mission is null)
            return;
        _mission["txt"].Text = mission.Data.getShortDesc();
        bool canClaim = Hero.GetTask().CanFinishTask(mission.Data._id);
        _mission.Skin = canClaim ? "pill-gold" : "pill-dark";
        _mission["done"].Text = canClaim ? Game.Texts["@claimTask"] : $"{mission.ShownProgress}/{mission.Target}";
    }

    protected override void OnFrame()
    {
        if (Game.Run is { } run)
        {
            if (run.Map != _layerShown)
                AnnounceLayer(run.Map);
            UpdateFoeCard(run);
        }
        if (_about.Active && !Game.IsHeldByLesson && (_aboutSecondsLeft -= Scene.Clock.RealDelta) <= 0) // a lesson covers the explanation
            _about.Active = false;
        ReturnArrowKeys();
        ShowClock();
        var amounts = (Hero.GetExp(), Hero.GetMoney(), Hero.GetGem(), (long)Hero.GetEnergy(), Hero.GetRoleStatus().GetStatusAmount(), Hero.GetPlayerSkill().GetActiveSkillAmount());
        if (amounts != _lastAmounts)
        {
            _lastAmounts = amounts;
            Windows.Changed(); // other windows and the dots on buttons show these numbers too
        }
        if (_health != (Hero.GetHp(), Hero.GetMaxHp(), Hero.GetMp(), Hero.GetMaxMp()))
            ShowHealth();
        if (_doubleExperienceLeft != DoubleExperienceLeft)
            ShowDoubleExperience();
    }

    /// <summary>Runs last in a frame: if a fight ends in it, the mask must come at once, or the layer flashes up.</summary>
    protected override void OnLateFrame() => UpdateFight(Game.Fight);

    public override void GoBack()
    {
        if (!IsFighting)
            OnClickHome();
        else if (_flee.Active)
            OnClickFlee();
    }

    void OnClickRight() => Windows.Of<uiLayerAddonDesc>().ShowRichAddonRight();

    /// <summary>Opens the card of a foe on whom the pointer rests, or beside whom the hero stands if keys move him.</summary>
    void UpdateFoeCard(Expedition run)
    {
        var foe = run.Fight is not null || run.IsWalking || Hero.GetHp() == 0 || Windows.HasDialog() ? null : _guide.IsSteered ? FoeBesideHero(run) : _isPointerInside && !_guide.IsPointerResting ? FoeUnderPointer(run) : null;
        _lookSeconds = foe == _lookedAtFoe ? _lookSeconds + Scene.Clock.RealDelta : 0;
        _lookedAtFoe = foe;
        _foeCard.Show(_lookSeconds > HeroGuide.LookSeconds ? foe : null, !_guide.IsSteered ? AtRim : Hero.Control == HeroControl.Touch ? AbovePotions : AbovePads);
        _card.Solid = !_guide.IsSteered; // a click that closes the card isn't meant for what lies below
        _about.Active &= !ShowsFoeCard; // the card takes the place of an explanation
    }

    /// <summary>Returns the foe below the pointer, or the one who lets nobody pass there; null if there is none.</summary>
    static GameMapBlock? FoeUnderPointer(Expedition run)
    {
        if (run.View?.GetClickedBlock(Game.Canvas.Pointer) is not var (x, y) || run.Map.IsBlockMask(x, y))
            return null;
        var foe = run.Map.IsBlockOpen(x, y) ? run.Map.GetStoppingGuard(x, y) : run.Map.GetGameMapBlock(x, y);
        return foe is null ? null : GuardAt(run.Map, foe.X, foe.Y);
    }

    static GameMapBlock? FoeBesideHero(Expedition run)
    {
        for (int distance = 1; distance <= LookDistance; distance++)
            for (int x = -distance; x <= distance; x++)
                for (int y = -distance; y <= distance; y++)
                    if (GuardAt(run.Map, run.At.X + x, run.At.Y + y) is { } foe)
                        return foe;
        return null;
    }

    static GameMapBlock? GuardAt(GameMap map, int x, int y) => map.GetGameMapBlock(x, y) is { IsGuarded: true } block && !map.IsBlockMask(x, y) ? block : null;

    /// <summary>Gives the arrow keys back to the hero once the button that Tab had chosen is clicked or given up.</summary>
    void ReturnArrowKeys()
    {
        if (!Windows.HasDialog() && (Game.Input.Pressed(Key.Enter) || Game.Input.Pressed(Key.Back)))
            Game.Canvas.ClearSelection();
    }

    void ShowHealth()
    {
        _health = (Hero.GetHp(), Hero.GetMaxHp(), Hero.GetMp(), Hero.GetMaxMp());
        _foeCard.Refresh();
        Show(_hp, Hero.GetHp(), Hero.GetMaxHp());
        Show(_mp, Hero.GetMp(), Hero.GetMaxMp());
        (_exp.Fill, _exp.Text) = (Hero.GetExpRate(), Hero.IsMaxLevel ? "" : $"{GameApplication.GetWholeTxt(Hero.GetExp())} / {GameApplication.GetWholeTxt(Hero.GetNeedExp())}");

        static void Show(ProgressBar bar, long now, long most)
        {
            bar.Fill = (float)now / Math.Max(1, most);
            bar.Text = $"{GameApplication.GetWholeTxt(now)} / {GameApplication.GetWholeTxt(most)}";
        }
    }

    void ShowDoubleExperience()
    {
        uint left = _doubleExperienceLeft = DoubleExperienceLeft;
        _study.Active = left > 0;
        _name.Width = left > 0 ? NameWidthBesideTime : NameWidth;
        _studyTime.Text = $"×2 {uiManager.GetFromTime(left)}";
    }

    /// <summary>Explains a status, with what several copies do together.</summary>
    public void Explain(StatusData status, int copies = 1)
    {
        var (name, text, gains) = (status.getName(), status.getDesc(), status._attr);
        string sum = string.Join("  ", AttributeLines.KindsOf(gains, null).Select(kind =>
            $"<icon={AttributeLines.IconOf(kind)}>{RoleAttr.GetGain(kind, gains._arrAttrVal[(int)kind] * copies, gains._arrAttrPercent[(int)kind] * copies)}"));
        Explain(copies > 1 ? $"{name} ×{copies}" : name, copies > 1 && sum.Length > 0 ? $"{text}\n{sum}" : text);
    }

    /// <summary>Explains something for a few seconds, or until the text is clicked. In a fight the text lies low, so that it covers no face.</summary>
    void Explain(string name, string text)
    {
        (_about.Active, _aboutName.Text, _aboutText.Text) = (true, name, text);
        _about.Anchor = Align.Left | (IsFighting ? Align.Bottom : Align.Top);
        _about.Position = _about.Position with { Y = IsFighting ? AboutInFight : AboutOnLayer };
        _aboutSecondsLeft = AboutSeconds;
    }

    void OnClickHome() => Windows.Show<uiLevelComplete>();
}
