/*
 * Shows one page at a time on a shared card. The methods for boxes, new possessions and the free
 * pet hand ShowPage two closures: one that fills the card, run by each Refresh, and one for the
 * yes button, run by OnClickYes. Fill resets the common parts, so a page calls it before it turns
 * on the clock, perks or items. _offer is set for store boxes alone, and lets Hide decide whether
 * the picture flies to a button.
 */
namespace Gloamhold;

/// <summary>Presents one thing on a stage: an offer, a present, or a new pet, ride, skin, wing or card.</summary>
[Window(eUIGameWndType.eDialogOffsaleType)]
public sealed class uiOffsale : uiGameWnd
{
    const string Congratulations = "990000", NewSkin = "40090005", NewWings = "941009", GoThere = "1717", Free = "40100000";
    const int MaxPerks = 2;
    const float SlotWidth = 104, HeightWithItems = 860, BaseHeight = 716, LineHeight = 58, PerksPadding = 16;

    readonly Widget _card = null!, _title = null!, _stage = null!, _about = null!, _free = null!, _clockPlate = null!;
    readonly ListView _things = null!, _perks = null!;
    readonly Countdown _clock = null!;
    readonly Button _no = null!, _yes = null!;

    /// <summary>
    /// Starts as an empty action, so that a Refresh before the first page does nothing.
    /// </summary>
    Action _fillPage = static () => { };
    Action _onYes = static () => { };
    Item[] _content = [];
    /// <summary>
    /// The store box on display; null on other pages and after Hide.
    /// </summary>
    GiftBoxData? _offer;

    public override int Floor => Windows.IsOpen<uiTip>() ? Windows.Of<uiTip>().Floor : 3; // above a question that offers a film, which stays open

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("box", () => ShowGiftBox(41)),
        ("gear", () => ShowGiftBox(42)),
        ("while", () => ShowGiftBox(47)),
        ("animal", () => ShowGiftBox(110)),
        ("service", () => ShowGiftBox(6)),
        ("pet", () => ShowGetPet(Data.GetPetData(1030000)!)),
        ("ride", () => ShowGetRide(Data._dicRideData.Values.First())),
        ("skin", () => ShowGetSkin(Data.GetSkinData(5)!)),
        ("wing", () => ShowGetWing(Data.GetWingData(7, uStarLevel: 0, uCornLevel: 0)!)),
        ("card", () => ShowGetMonster(Data.GetMonsterData(Data._ListMonsterCardData[1]._uMonstID)!, Data._ListMonsterCardData[1]._uRightID)),
        ("present", () => ShowPetSample(layer: 600)),
        ("later", () => ShowPetSample(layer: 1)),
    ];

    /// <param name="taken">Called when the hero has taken the product.</param>
    public void ShowGiftBox(uint idRecommend, Action? taken = null)
    {
        if (Data.GetGiftBox(idRecommend) is not { } box)
        {
            Close();
            return;
        }
        // A box with choices goes to its own window. It is not marked as seen here, and this
        // window keeps its page.
        if (box.IsCustomBox())
        {
            Windows.Of<uiCustomBox>().Offer(box);
            return;
        }
        Hero.MarkOfferSeen(box);
        ShowPage(() => FillBox(box), () =>
        {
            // If this returns false, the page stays open and the callback isn't called.
            if (Game.IAPBuy(box._sProductId))
            {
                Close();
                taken?.Invoke();
            }
        });
        // Must come after ShowPage, which sets _offer to null. FillBox doesn't need the field,
        // because its closure holds the box.
        _offer = box;
    }

    /// <summary>Shows a pet, ride or skin that the hero has just got.</summary>
    public void Welcome(ActorKind kind, uint id)
    {
        // A kind other than pet or ride is taken for a skin. The id must exist in the table of its
        // kind.
        if (kind == ActorKind.Pet)
            ShowGetPet(Data.GetPetData(id)!);
        else if (kind == ActorKind.Ride)
            ShowGetRide(Data.GetRideData(id)!);
        else
            ShowGetSkin(Data.GetSkinData(id)!);
    }

    void ShowGetPet(PetData pet) =>
        Welcome(() => _stage.ShowModel(pet.getName(), pet._strPrefab), () => Game.Texts.Format("@petCame", pet.getName(), pet.getDesc()), pet._idRight,
            () => Windows.Of<uiPet>().ShowPet(pet._id));

    void ShowGetRide(RideData ride) =>
        Welcome(() => _stage.ShowModel(ride.GetName(), ride._prefab[0]), ride.GetDesc, ride._uRight, () => Windows.Of<uiPet>().ScorllToShowRide(ride._id));

    void ShowGetSkin(SkinData skin) =>
        Welcome(() => _stage.ShowModel(skin.GetName(), skin._prefab, Hero.Dress), static () => Game.Texts[NewSkin], skin._right,
            () => Windows.Of<uiPlayerSkin>().SetSelectSkin(skin.id));

    /// <summary>
    /// Has no perks and no window of its own to open, so the page gets a single button.
    /// </summary>
    public void ShowGetWing(WingData wing) => Welcome(() => _stage.ShowModel(wing.getName(), IPlayer.PlainModel, figure =>
    {
        Hero.Dress(figure);
        figure.Wear("WING", wing._prefab);
    }), static () => Game.Texts[NewWings], []);

    /// <param name="right">The advantage that the monster's card gives.</param>
    public void ShowGetMonster(MonsterData monster, uint right) => Welcome(() => _stage.ShowModel(monster.getName(), monster._prefab), monster.getDesc, [right]);

    /// <summary>Shows the free pet that each hero gets at a certain depth, or after some time.</summary>
    public void ShowPetReward()
    {
        if (Hero.PetReward is { } pet)
            ShowPage(() => FillReward(pet), () =>
            {
                // The wait is read again at the click, not taken from the time when the page was
                // filled. While it lasts, the button merely closes the window; afterwards it takes
                // the pet, and the welcome page of the first newcomer in the queue replaces this
                // one.
                if (Hero.PetRewardWait > 0)
                    Close();
                else if (Hero.TakePetReward() && Hero.Newcomers.TryDequeue(out var who))
                    Welcome(who.Kind, who.Id);
            });
    }

    /// <summary>Shows the box whose id the link contains, or the town's current offer if there is none.</summary>
    public override void OnHrefAnalysis(string[] param) =>
        ShowGiftBox(uint.TryParse(param.ElementAtOrDefault(1), out uint box) ? box : Hero.TownOffer?._id ?? 0);

    /// <summary>Lets an offer that the hero hasn't taken fly to the button that opens it again.</summary>
    public override void Hide()
    {
        // On a map, the offer of its layer and the button in the game window count; elsewhere,
        // those of the town. The picture flies only if the box shown is still that offer and the
        // button is visible.
        var (waits, place) = Game.GetGameMap() is { } map ? (Hero.GetLayerOffer(map.Layer), Windows.Of<uiGame>().GiftBox) : (Hero.TownOffer, Windows.Of<uiHome>().GiftBox);
        if (_offer is not null && _offer == waits && place.Shown)
            FlyingPrizes.Fly(_stage, place, _offer._iconMain, count: 1);
        // Cleared after the comparison above, so that the next Hide doesn't let the same offer fly
        // again.
        _offer = null;
        base.Hide();
    }

    public override void Refresh() => _fillPage();

    protected override void OnLaidOut()
    {
        _stage.PrepareStage();
        _things.FillCell = (index, cell) => ((Slot)cell).ShowOffered(_content[index]);
        _clock.Ended = Windows.Changed;
    }

    void ShowPetSample(uint layer)
    {
        // Changes the hero himself: without pets, his depth decides whether the sample shows a
        // present to take or one that comes later.
        Hero._listPet.Clear();
        Hero._uMaxMapLevel.data = layer;
        ShowPetReward();
    }

    /// <summary>
    /// Stores the closures before the window is shown, so that a Refresh finds the new page. It
    /// also drops the previous offer, which would otherwise count for this page in Hide.
    /// </summary>
    void ShowPage(Action page, Action agreed)
    {
        (_fillPage, _onYes, _offer) = (page, agreed, null);
        Windows.Show(this);
    }

    /// <param name="openOwnWindow">Opens the window in which the new possession can be found; null if there is none.</param>
    void Welcome(Action stage, Func<string> about, uint[] rights, Action? openOwnWindow = null)
    {
        ShowPage(() =>
        {
            stage();
            Fill(Game.Texts[Congratulations], about(), openOwnWindow is null ? null : "@fine", openOwnWindow is null ? "@fine" : GoThere);
            ShowPerks(rights);
        }, () =>
        {
            Close();
            openOwnWindow?.Invoke();
        });
        // Stands outside the page closure, so that the sound plays once per welcome and not at
        // each Refresh.
        Game.Sound.Interface.Play("levelupgrade");
    }

    void FillBox(GiftBoxData box)
    {
        // Set before the count, because the cells read _content by index.
        _content = PrizeLines.ContentsOf(box);
        _things.Count = _content.Length;
        ItemData[] gear = [.. _content.Select(static item => item._itemData!).Where(static thing => thing.isEquipment())];
        // The box's own model comes first, then a plain figure that wears the gear in the box, and
        // the icon if there is neither.
        if (box._model.Length > 0)
            _stage.ShowModel("", box._model);
        else if (gear.Length > 0)
            _stage.ShowModel("", IPlayer.PlainModel, figure => IPlayer.Dress(figure, gear));
        else
            _stage.ShowPicture("", box._iconMain);
        // Must precede the lines below: it hides the clock, items and perks, removes the grey and
        // resets the height.
        Fill(box.GetName(), box.Description, null, "@takeIt");
        // Null means that the hero can have the box. Otherwise the reason takes the place of the
        // "free" text, in red, and the button turns grey.
        string? why = Hero.WhyNotBuy(box);
        _yes.Grey = why is not null;
        // A box without an end gives 0, which lies in the past and so hides the clock.
        ShowClock("@overIn", Hero.GetOfferEnd(box) ?? 0);
        (_free.Active, _free.Text) = (true, why ?? Game.Texts[Free]);
        _free.RedIf(why is not null);
        if (box.Perks is { Length: > 0 } perks)
        {
            // Perks replace the items: the list stays hidden, as Fill left it, and ShowPerks sets
            // the height.
            ShowPerks(perks);
            return;
        }
        (_things.Active, _card.Height) = (_content.Length > 0, _content.Length > 0 ? HeightWithItems : BaseHeight + LineHeight);
        // Three items with a gap of 10 take 3 * (104 + 10) - 10 = 332; the gap after the last one
        // is not counted.
        _things.Width = _content.Length * (SlotWidth + _things.Gap.X) - _things.Gap.X; // as wide as its items, so that they are centred
    }

    void FillReward(PetData pet)
    {
        // Read at each fill, so a page filled again after the wait offers the pet to take.
        uint wait = Hero.PetRewardWait;
        _stage.ShowModel(pet.getName(), pet._strPrefab);
        if (wait == 0)
            Fill(Game.Texts["@forYou"], pet.getDesc(), null, "@takeIt");
        else
            Fill(Game.Texts["@forYou"], Game.Texts.Format("@comesLater", Data.GetGameConfig()._petReward[1]), null, "@fine"); // the layer that brings the pet at once
        // Without a wait the end equals the present time, and the clock stays hidden.
        ShowClock("{0}", Game.GetServerTime() + wait);
        ShowPerks(pet._idRight);
    }

    /// <summary>Fills the parts that all pages have.</summary>
    /// <param name="no">The text of the button that refuses; null to hide it.</param>
    void Fill(string title, string about, string? no, string yes)
    {
        (_title.Text, _about.Text, _card.Height) = (title, about, BaseHeight);
        _free.Active = _clockPlate.Active = _things.Active = _perks.Active = false;
        _no.Active = no is not null;
        _no["txt"].Say(no ?? "");
        _yes["txt"].Say(yes);
        _yes.Grey = false;
    }

    void ShowClock(string sentence, uint end)
    {
        uint now = Game.GetServerTime();
        // The strict comparison also keeps the unsigned subtraction below from wrapping round when
        // the end has passed.
        _clockPlate.Active = end > now;
        if (_clockPlate.Active)
            (_clock.Sentence, _clock.Remaining) = (sentence, end - now);
    }

    void ShowPerks(uint[] rights)
    {
        // Unknown advantages are dropped before the limit applies: of three with the first
        // unknown, the second and third are shown.
        uint[] known = [.. rights.Where(static right => Data.GetRightData(right) is not null).Take(MaxPerks)];
        // With nothing to show, the list stays hidden and the card keeps the height that Fill gave
        // it.
        if (known.Length == 0)
            return;
        // Two perks need 2 * 58 + 16 = 132, which makes the card 716 + 132 = 848 high, or 906 with
        // the "free" line. That line must therefore be switched on or off before this call.
        float room = known.Length * LineHeight + PerksPadding;
        (_perks.Active, _perks.Height, _card.Height) = (true, room, BaseHeight + room + (_free.Active ? LineHeight : 0));
        _perks.ShowPerks(known);
    }

    void OnClickYes() => _onYes();
}
