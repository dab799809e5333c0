/*
 * Lists the hero's friends, takes in another player's code and offers the prizes for friends'
 * progress. Refresh rebuilds two arrays from Hero and Data and then sets the list counts; the cell
 * callbacks from OnLaidOut look up their rows in those arrays by index. A typed code goes through
 * OnClickAccept, then the server, then AddFriend, which changes the hero and calls
 * Windows.Changed.
 */
namespace Gloamhold;

/// <summary>The hero's friends, the field for their codes, and the prizes for the layers that they reach.</summary>
[Window(eUIGameWndType.eDialogPopular, Layer = 1)]
public sealed class uiPopular : uiGameWnd
{
    const uint FaceCount = 11;
    const float CodeFieldWidth = 448, CodeFieldWidthWithGift = 360;
    const float GiftNoteHeight = 22;

    readonly Widget _code = null!, _until = null!, _nobody = null!;
    readonly Slot _gift = null!;
    readonly TextField _codeInput = null!;
    readonly ListView _friends = null!, _prizes = null!;

    /// <summary>
    /// Row i of the list shows element i, so Refresh has to replace the array before it sets the
    /// count.
    /// </summary>
    PlayerInfo[] _shownFriends = [];
    PopularData[] _shownPrizes = [];

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("friends", () =>
        {
            Data._strInviteItem = "1_60";
            Hero._uMaxMapLevel.data = 20;
            Data._listMyInvitePlayer.AddRange(SamplePlayers.Make(5, static (one, i) => (one._keyvalue, one._playerdata) = (108 - i * 23, Hero.PackToJsonData(bSynch: true))));
            Hero.TakeFriendPrize(Data._arrPopularTasks[1]);
            Windows.Show(this);
        }),
        ("code", () =>
        {
            foreach (uint layer in (ReadOnlySpan<uint>)[12, 29])
                Hero.AcceptCode(new(layer, layer));
            Windows.Show(this);
        }),
    ];

    public override void Refresh()
    {
        _code.Text = $"{Hero.FriendCode}";
        var gift = Hero.FriendGift;
        (_gift.Active, _codeInput.Width) = (gift.Length > 0, gift.Length > 0 ? CodeFieldWidthWithGift : CodeFieldWidth);
        _until.Text = gift.Length > 0 ? Game.Texts.Format("1485", Data._uInviteLayer) : "";
        _codeInput.Pad = _codeInput.Pad with { Bottom = gift.Length > 0 ? GiftNoteHeight : 0 };
        if (gift.Length > 0)
            _gift.Show(gift[0]);
        // The face is derived from Who, so it stays the same at each refresh: 12 gives 1 + 12 % 11
        // = 2, and the range is 1 to 11. _idPlayer is left unset, because ShowFriend recognises
        // these friends by the 0.
        var friendsByCode = Hero.Friends.Select(static friend => new PlayerInfo { _uFace = 1 + friend.Who % FaceCount, _keyvalue = friend.Layer });
        _shownFriends = [.. Data._listMyInvitePlayer.Concat(friendsByCode).OrderByDescending(static friend => friend._keyvalue)];
        _friends.Count = _shownFriends.Length;
        _nobody.Active = _shownFriends.Length == 0;
        // Prizes that can be taken now come first, those still to be earned next, those used up
        // last. The sort is stable, so prizes of equal rank keep their order in the table.
        _shownPrizes = [.. Data._arrPopularTasks.OrderBy(static prize => Hero.CanTakeFriendPrize(prize) ? 0 : Hero.HasTakenAllOf(prize) ? 2 : 1)];
        _prizes.Count = _shownPrizes.Length;
    }

    protected override void OnLaidOut()
    {
        _codeInput.Finished = _ => OnClickAccept();
        _friends.FillCell = (index, cell) => ShowFriend((Button)cell, _shownFriends[index]);
        _prizes.FillCell = (index, cell) => ShowPrize(cell, _shownPrizes[index]);
    }

    /// <summary>Shows a friend. A friend who is known only by his code has no name and no details.</summary>
    static void ShowFriend(Button cell, PlayerInfo friend)
    {
        bool isFromOtherGame = friend._idPlayer == 0;
        cell["face"].Icon = Data.GetHeaderBoard(friend._uFace, isFace: true)?._strICON;
        cell["name"].Text = isFromOtherGame ? Game.Texts["@friendAfar"] : Markup.Escape(friend._name);
        cell["layer"].Text = Phrases.Layer(friend._keyvalue);
        // Both cases set the handler, so a cell that is filled again for another friend does not
        // keep the old one.
        cell.Clicked = isFromOtherGame ? static () => Windows.HintText("@friendAfarAbout") : () => uiPlayerView.Open(friend);
    }

    /// <summary>
    /// A prize with a _maxRewardCount of 5 shows GetFriendPrizes out of 5. A single prize compares
    /// the first of GetFriendDepths, or 0 if there is none, with _param.
    /// </summary>
    static void ShowPrize(Widget cell, PopularData prize) =>
        new TargetLine(Game.Texts.Format($"{prize._idTextID}", prize._param), prize._items, Hero.HasTakenAllOf(prize), Hero.CanTakeFriendPrize(prize), () => Hero.TakeFriendPrize(prize))
        {
            Progress = prize._maxRewardCount > 1 ? TargetLine.ProgressOf(Hero.GetFriendPrizes(prize), prize._maxRewardCount)
                : TargetLine.ProgressOf(Hero.GetFriendDepths(prize).FirstOrDefault(), prize._param),
        }.Show(cell);

    /// <summary>
    /// Nothing changes before the server answers. WhyNotAcceptCode is then asked again, because the
    /// hero may have changed in the meantime, for instance through the answer to an earlier
    /// request.
    /// </summary>
    void OnClickAccept()
    {
        if (string.IsNullOrWhiteSpace(_codeInput.Text))
            return; // a second click after the code was accepted
        if (FriendCode.Read(_codeInput.Text) is not { } friend)
            Windows.HintText("1488", bad: true);
        else if (Hero.WhyNotAcceptCode(friend) is { } why)
            Windows.HintText(why, bad: true);
        else
            Game.Network?.RequestAcceptInvite(friend, accepted => AddFriend(friend, accepted ? Hero.WhyNotAcceptCode(friend) : "@friendIsYou"));
    }

    void AddFriend(FriendCode friend, string? refusal)
    {
        Windows.HintText(refusal ?? "1487", bad: refusal is not null);
        if (refusal is not null)
            return;
        var gift = Hero.AcceptCode(friend);
        _codeInput.Text = "";
        Windows.Of<uiGetTips>().ShowRewards(gift);
        Windows.Changed();
    }

    void OnClickCopy() => Windows.Copy($"{Game.Texts["1533"]} {Game.Texts.Format("@labelled", Game.Texts["951005"], Hero.FriendCode)}", "1511");
}
