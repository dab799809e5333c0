using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Friends who play too: the code for them, theirs, and what it brings when they come deeper.</summary>
[Window(eUIGameWndType.eDialogPopular, Layer = 1)]
public sealed class uiPopular : uiGameWnd
{
    const uint Faces = 11;

    readonly Widget _code = null!, _nobody = null!;
    readonly TextField _codeInput = null!;
    readonly ListView _friends = null!, _prizes = null!;

    FriendCode[] _known = [];
    PopularData[] _shown = [];

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("friends", () =>
        {
            foreach (uint layer in (ReadOnlySpan<uint>)[12, 340, 57, 108])
                Hero.HearOfFriend($"{new FriendCode(layer, layer)}", out _);
            Hero.TakeFriendPrize(Data._arrPopularTasks[1]);
            Windows.Show(this);
        }),
    ];

    public override void Refresh()
    {
        _code.Text = $"{Hero.FriendCode}";
        _known = [.. Hero.Friends];
        _friends.Count = _known.Length;
        _nobody.Active = _known.Length == 0;
        _shown = [.. Data._arrPopularTasks.OrderBy(static prize => Hero.CanTakeFriendPrize(prize) ? 0 : IsTaken(prize) ? 2 : 1)];
        _prizes.Count = _shown.Length;
    }

    protected override void OnLaidOut()
    {
        _codeInput.Finished = _ => OnClickAccept();
        _friends.FillCell = (index, cell) =>
        {
            cell["face"].Icon = Data.GetHeaderBoard(1 + _known[index].Who % Faces, true)?._strICON;
            cell["layer"].Text = Phrases.Layer(_known[index].Layer);
        };
        _prizes.FillCell = (index, cell) => ShowPrize(cell, _shown[index]);
    }

    static bool IsTaken(PopularData prize) => Hero.GetPopularStatus((int)prize._id) >= prize._maxRewardCount;

    static void ShowPrize(Widget cell, PopularData prize) =>
        new TargetLine(Game.Texts.Format($"{prize._idTextID}", prize._param), prize._items, IsTaken(prize), Hero.CanTakeFriendPrize(prize), () => Hero.TakeFriendPrize(prize))
        {
            Progress = prize._maxRewardCount > 1 ? TargetLine.Of(Hero.GetFriendPrizes(prize), prize._maxRewardCount) : TargetLine.Of(Hero.Friends.FirstOrDefault().Layer, prize._param),
        }.Show(cell);

    void OnClickAccept()
    {
        bool news = Hero.HearOfFriend(_codeInput.Text, out string answer);
        Windows.HintText(answer, bad: !news);
        if (news)
            _codeInput.Text = "";
    }

    void OnClickCopy()
    {
        Game.Canvas.Copy?.Invoke($"{Game.Texts["1533"]} {Game.Texts.Format("@labelled", Game.Texts["951005"], Hero.FriendCode)}");
        Windows.HintText("1511");
    }
}
