namespace Gloamhold;

/// <summary>His points reach a new level of service: what it brings, to be taken.</summary>
[Window(eUIGameWndType.eDialogVipUpgrade)]
public sealed class uiVipUpgrade : uiGameWnd
{
    const float Around = 484, Margin = 16, Line = 60; // the card without its perks, their list without them, and each of them

    readonly Widget _card = null!, _title = null!, _gifts = null!;
    readonly ListView _rights = null!;

    public override int Floor => 3;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            Hero._uVipPoint.data = uint.MaxValue;
            Hero._uVipRewardLv.data = 2;
            Windows.Show(this);
        }),
        ("top", () =>
        {
            Hero._uVipPoint.data = uint.MaxValue;
            Hero._uVipRewardLv.data = 16;
            Windows.Show(this);
        }),
    ];

    /// <summary>Out there he has other worries: it waits in the store.</summary>
    public override void Show()
    {
        if (Game.Mode != FightMode.None)
            return;
        base.Show();
        Game.Sound.Interface.Play("uiareanwin");
    }

    public override void Refresh()
    {
        if (Hero.NextVipLevel is not { } level)
            return; // it is about to close
        _title.Text = Game.Texts.Format("80070", level._idLevel);
        _rights.ShowPerks(level._ListRight);
        float list = Margin + level._ListRight.Length * Line;
        (_rights.Height, _card.Height) = (list, Around + list);
        PrizeLines.Show(_gifts, level._ListReward);
    }

    void OnClickGet()
    {
        if (!Hero.TakeVipLevel())
            return;
        if (Hero.NextVipLevel is null)
            Close();
        else
            Windows.Show(this); // each level has its fanfare
    }
}
