/*
 * Lets the player browse his artifacts by kind, and raise, reset, carry, lock or break them down.
 * The selection lives in _kind and _artifact: clicks on slots only set these fields, and Refresh
 * corrects them, rebuilds both arrays and fills the widgets. Player checks the rules and takes the
 * payments, while this window asks the questions and presents sounds, rewards and the change in
 * power. Kind can be read only after a kind is chosen, because Hide sets _kind back to 0.
 */
namespace Gloamhold;

/// <summary>The window of artifacts: all that the hero has, the one that he carries, and the stars and levels of each kind.</summary>
[Window(eUIGameWndType.eDialogArtifact)]
public sealed class uiArtifact : uiGameWnd
{
    static readonly TipLook _resetQuestion = new("@resetLevel", "@resetArtifact", TipAnswer.YesOrNo, "@resetIt", "@no");
    static readonly TipLook _missingItemQuestion = TipLook.All[eCommonTipType.eCommonTipsGetArtifactResetLvRes];

    readonly Widget _icon = null!, _name = null!, _about = null!, _chips = null!, _chipsIcon = null!, _polish = null!;
    readonly Widget _score = null!, _info = null!, _none = null!, _lockText = null!, _equipText = null!, _pieces = null!;
    readonly Widget[] _stars = null!;
    readonly ListView _kinds = null!, _owned = null!, _traits = null!, _perks = null!;
    readonly Button _star = null!, _level = null!, _reset = null!, _lock = null!, _break = null!;
    readonly Button[] _draws = null!;
    readonly Toggle[] _pages = null!; // attributes, advantages

    ArtifactData[] _allKinds = [];
    Artifact[] _shownArtifacts = [];
    uint _kind; // 0 until a kind is chosen
    /// <summary>
    /// Null lets Refresh select the first artifact of the kind; it stays null if the hero has none.
    /// </summary>
    Artifact? _artifact;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            _kind = Sample()._id;
            Windows.Show(this);
        }),
        ("none", () =>
        {
            // Sample gives artifacts of the first kind only, so the last kind can show the window
            // without any.
            _kind = Data._dicArtifactData.Keys.Last();
            Windows.Show(this);
        }),
    ];

    ArtifactData Kind => Data._dicArtifactData[_kind];

    /// <summary>Gives the hero some artifacts of a kind, and the items for its next star and level. For screenshots and tests.</summary>
    internal static Artifact Sample()
    {
        var kind = Data._dicArtifactData.Values.First();
        Hero.Gain(kind._chipID, 100);
        Hero.Gain(Resource.ArtifactLvGems, 25);
        // Colours run from 1 to OrderCount and start again: if OrderCount is 5, a hero without
        // artifacts gets 1, 2, 3, 4, 5, 1, 2, 3. One who already has eight gets none.
        for (uint colour = 1; Hero.GetArtifacts(kind).Count() < 8; colour = colour % ArtifactData.OrderCount + 1)
            Hero.OnGetArtifact(kind.id, colour);
        return Hero.GetArtifacts(kind).First(static one => one._order == 4);
    }

    public override void Show()
    {
        base.Show();
        // Scrolling needs a chosen kind and a filled _allKinds, which Refresh provides, so it
        // can't come first.
        _kinds.ScrollTo(Array.IndexOf(_allKinds, Kind));
    }

    /// <summary>
    /// Forgets the selection, so that the next opening starts again from the kind of the carried
    /// artifact.
    /// </summary>
    public override void Hide()
    {
        base.Hide();
        (_kind, _artifact) = (0, null);
    }

    public override void Refresh()
    {
        _allKinds = [.. Data._dicArtifactData.Values];
        // The carried artifact decides the kind; otherwise it is the first kind that the hero has,
        // or else the first in the table, which must not be empty then.
        if (_kind == 0)
            _kind = Hero._Artifact?._data?.id ?? _allKinds.FirstOrDefault(kind => Hero.GetArtifacts(kind).Any(), _allKinds[0]).id;
        _shownArtifacts = [.. Hero.GetArtifacts(Kind)];
        // An artifact that was broken down is no longer in the list. GetArtifacts puts the carried
        // one first, so that one becomes the default.
        if (_artifact is null || !_shownArtifacts.Contains(_artifact))
            _artifact = _shownArtifacts.FirstOrDefault();
        // Being selected counts as seen. The flag is cleared before the lists get their counts, so
        // a kind's "new" mark then stands for its other artifacts.
        _artifact?._isNew = false;
        // Cells index into the two arrays, so both must be rebuilt before the counts are set.
        _kinds.Count = _allKinds.Length;
        _owned.Count = _shownArtifacts.Length;
        ShowKind(Kind);
        ShowArtifact();
        foreach (var draw in _draws)
            (draw.Active, draw["new"].Active) = (GameSwitch._bSwitchArtifactSlot, Hero.IsArtifactDrawFree);
    }

    protected override void OnLaidOut()
    {
        // The lambdas read the array fields at each call, so Refresh can replace the arrays
        // without setting these again.
        _kinds.FillCell = (index, cell) => FillKind((Slot)cell, _allKinds[index]);
        _owned.FillCell = (index, cell) => FillOwned((Slot)cell, _shownArtifacts[index]);
    }

    void FillKind(Slot slot, ArtifactData kind)
    {
        slot.Empty();
        bool has = Hero.GetArtifacts(kind).Any();
        slot.Picture = kind._icon;
        slot["Icon"].Alpha = has ? 1 : .4f;
        // The best colour owned: 2, 4 and 3 give 4. Max throws on an empty sequence, so a kind
        // without artifacts keeps the level that Empty left.
        slot.Level = has ? (int)Hero.GetArtifacts(kind).Max(static one => one._order) : slot.Level;
        slot.Count = Hero.GetArtifactStar(kind) is > 0 and var star ? $"<icon=star>{star}" : "";
        slot.Mark("lock", !has);
        slot.Mark("new", Hero.GetArtifacts(kind).Any(static one => one._isNew));
        slot.Mark("select", kind.id == _kind);
        slot.Mark("equip", Hero._Artifact?._id == kind.id);
        slot.Clicked = () => (_kind, _artifact) = (kind.id, null);
    }

    void FillOwned(Slot slot, Artifact artifact)
    {
        slot.Show(Kind, artifact._order, artifact);
        slot.Mark("select", artifact == _artifact);
        slot.Clicked = () => _artifact = artifact;
    }

    void ShowKind(ArtifactData kind)
    {
        int star = Hero.GetArtifactStar(kind), level = Hero.GetArtifactLevel(kind);
        _icon.Icon = kind._icon;
        _name.Text = kind.GetName() + Game.Texts.Format("1222", level);
        _about.Text = kind.GetDesc();
        foreach (var (i, icon) in _stars.Index())
            icon.Alpha = i < star ? 1 : .25f;
        long chips = Hero.GetItemAmount(kind._chipID), polish = Hero.GetItemAmount(Resource.ArtifactLvGems);
        _chipsIcon.Icon = $"r{kind._chipID}";
        _chips.Text = Hero.GetArtifactStarPrice(kind) is { } gems ? $"{GameApplication.GetKMBTxt(chips)}/{gems}" : Game.Texts["1118"];
        // With all stars the price is null, and comparing null with a number gives false, so the
        // button is off. The level button works the same way.
        _star.Enabled = Hero.GetArtifactStarPrice(kind) <= chips;
        _polish.Text = Hero.GetArtifactLevelPrice(kind) is { } price ? $"{GameApplication.GetKMBTxt(polish)}/{price}" : Game.Texts["1118"];
        _level.Enabled = Hero.GetArtifactLevelPrice(kind) <= polish;
        _reset.Enabled = level > 1;
    }

    void ShowArtifact()
    {
        (_info.Active, _none.Active) = (_artifact is not null, _artifact is null);
        _traits.Active = _pages[0].On;
        // Without an artifact the perks appear whichever page is chosen, and they are filled
        // before the early return, for the kind alone.
        _perks.Active = _artifact is null || _pages[1].On;
        _perks.ShowPerks(Kind, _artifact, Hero.GetArtifactStar(Kind));
        if (_artifact is not { } artifact)
            return;
        bool carried = artifact == Hero._Artifact;
        _score.Text = Game.Texts.Format("@labelled", Records.Text(40090121), artifact.GetScore());
        // The carried artifact gets null, as it has nothing to be compared with; if the hero
        // carries none, the others are compared with empty attributes.
        _traits.ShowTraits(artifact, Hero.GetArtifactStar(Kind), Hero.GetArtifactLevel(Kind), carried ? null : Hero._Artifact?.GetAttr(Hero) ?? new());
        _lock.Skin = artifact._isLocked ? "sq-gold" : "sq-slate";
        _lockText.Say(artifact._isLocked ? "1361" : "1236");
        _equipText.Say(carried ? "40090123" : "40090107");
        _pieces.Text = string.Join("  ", Hero.PiecesOf(artifact).Select(static piece => $"<icon=r{piece._uItemID}> {piece._nItemNum}"));
        // BreakArtifact refuses locked and carried artifacts too, so both conditions must stay in
        // step.
        _break.Enabled = !artifact._isLocked && !carried;
    }

    /// <summary>Changes the hero's artifacts, and shows how his power changes.</summary>
    static void Change(Action change, string sound)
    {
        // The power must be read before the change, or there would be no difference to show.
        long before = Hero.GetFightVaule();
        change();
        Game.Sound.Interface.Play(sound);
        Windows.Of<uiNotify>().ShowFightValueChange(before);
    }

    void OnClickUpgradeStar() => Change(() => Hero.RaiseArtifactStar(Kind), "uiEmbed");

    void OnClickUpgradeLv() => Change(() => Hero.RaiseArtifactLevel(Kind), "uiDemon");

    void OnClickArtifactStarGemSlot() => ShowThing(Kind._chipID);

    void OnClickArtifactLvGemSlot() => ShowThing(Resource.ArtifactLvGems);

    static void ShowThing(uint id) => Windows.ShowItemDescInfo(Item.CreatePreview(id));

    void OnClickEquip() => Change(() => Hero.CarryArtifact(_artifact!), "uiequipnoarmor");

    void OnClickLock()
    {
        _artifact!._isLocked ^= true;
        Data.SaveUserData();
    }

    void OnClickBreakDown()
    {
        // Kept in a local, so that a later answer breaks the artifact in question even if the
        // selection has changed.
        var artifact = _artifact!;
        if (Hero.SnapshotWith(artifact) is { } build)
            Windows.Of<uiArtifactDescInfo>().ShowDecompose(artifact, Game.Texts.Format("40090124", build.Title), () => Break(artifact));
        else if (artifact.IsRare)
            Windows.Of<uiArtifactDescInfo>().ShowDecompose(artifact, Records.Text(40000360), () => Break(artifact));
        else
            Break(artifact);
    }

    /// <summary>Breaks an artifact down, and selects the next one in the list.</summary>
    void Break(Artifact artifact)
    {
        int place = Array.IndexOf(_shownArtifacts, artifact);
        if (Hero.BreakArtifact(artifact) is not { } got)
            return;
        // The next artifact moves into the free place: breaking B of A, B, C, D selects C.
        // Breaking D takes index min(3, 2) = 2, again C. For a single artifact the index is -1,
        // which gives null.
        _artifact = _shownArtifacts.Where(one => one != artifact).ElementAtOrDefault(Math.Min(place, _shownArtifacts.Length - 2));
        Windows.Of<uiGetTips>().ShowRewards(got);
        Windows.Changed();
    }

    void OnClickResetLevel()
    {
        var (kind, price) = (Kind, Hero.GetArtifactResetPrice());
        string costs = price._nItemNum == 0 ? Game.Texts["80160"] : $"<icon=r{price._uItemID}> {GameApplication.GetKMBTxt(price._nItemNum)}";
        string returns = Game.Texts.Format("40090132", Data.GetItemData(Resource.ArtifactLvGems)!.getName(), Hero.GetPolishSpent(kind));
        Windows.Of<uiTip>().Ask(_resetQuestion, () => ResetLevel(kind), words: [$"{Game.Texts.Format("40090130", _name.Text)}\n{returns}", costs]);
    }

    static void ResetLevel(ArtifactData kind)
    {
        // The price is read again, because a new week may have made the reset free while the
        // question was open.
        var price = Hero.GetArtifactResetPrice();
        // A pack is offered only for a price in another item than gems or gold that the hero lacks
        // and some pack contains. Otherwise the reset is tried, and it returns false if the
        // payment fails.
        if (price._uItemID is not (Resource.Gems or Resource.Gold) && !Hero.CanPay([(price._uItemID, price._nItemNum)])
            && Hero.GetPackWith(thing => thing == price._uItemID) is { } pack)
            Windows.Of<uiTip>().Ask(_missingItemQuestion, () => Windows.Of<uiVipStore>().ShowBox(pack));
        else if (Hero.ResetArtifactLevel(kind))
            Game.Sound.Interface.Play("uigetreward");
    }

    void OnClickGoSlot()
    {
        Close();
        Windows.Of<uiSlot>().OnClickShowArtifactUI();
    }

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("40000376", "40000377");
}
