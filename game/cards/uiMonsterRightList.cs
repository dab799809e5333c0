/*
 * Lists what the cards in the hero's book give, with the completed ones first. Refresh picks and
 * sorts the cards into _cards and sets the number of lines; the FillCell handler from OnLaidOut
 * fills a line from the card at its index.
 */
namespace Gloamhold;

/// <summary>The window with the advantages of all cards in the hero's book, and which of them he has.</summary>
[Window(eUIGameWndType.eDialogMonsterRigthList)]
public sealed class uiMonsterRightList : uiGameWnd
{
    readonly ListView _rights = null!;

    CMonsterCardStatus[] _cards = [];

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            uiMonsterCard.AddSamplePieces();
            Windows.Show(this);
        }),
    ];

    public override void Refresh()
    {
        // Cards without data or without an advantage are left out, which lets FillCell use _data
        // without a check. The sort relies on GET being the highest value of the enum, and it is
        // stable: UNLOCK, GET, UNLOCK becomes GET and then the two others in book order.
        _cards = [.. Hero._ListMansterCardStatus.Where(static card => card._data is { _uRightID: not 0 }).OrderByDescending(static card => card._status)];
        _rights.Count = _cards.Length;
    }

    protected override void OnLaidOut() => _rights.FillCell = (index, line) =>
    {
        var (status, card) = (_cards[index], _cards[index]._data!);
        var monster = Data.GetMonsterData(card._uMonstID)!;
        // A complete card shows the done mark at full strength; any other shows where its pieces
        // are found and how many the hero has.
        bool got = status._status == _eMonsterCardStatus.GET;
        (line["plate"].Skin, line["plate/icon"].Icon, line["plate/boss"].Active) = (got ? "color4" : "color0", monster._icon, monster.IsBoss);
        line["name"].Text = monster.getName();
        line["where"].Text = got ? "" : Game.Texts.Format("@foundOn", card.strGetLevel);
        line["perk"].Text = Records.Text(Data.GetRightData(card._uRightID)!._descID);
        line["perk"].Alpha = got ? 1 : .6f;
        (line["done"].Active, line["chips"].Text) = (got, got ? "" : $"{status._nChipNum}/{card._nMonstChipNum.data}");
    };
}
