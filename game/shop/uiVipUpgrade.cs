namespace Gloamhold;

/// <summary>Shows the advantages and rewards of a VIP level that the hero can claim.</summary>
[Window(eUIGameWndType.eDialogVipUpgrade)]
public sealed class uiVipUpgrade : uiGameWnd
{
    const float HeightWithoutPerks = 484, ListPadding = 16, PerkHeight = 60;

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

    /// <summary>Opens the window, but only in the town. Elsewhere the level can be claimed later in the store.</summary>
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
            return; // the last level was claimed, and the window closes
        _title.Text = Game.Texts.Format("80070", level._idLevel);
        _rights.ShowPerks(level._ListRight);
        float list = ListPadding + level._ListRight.Length * PerkHeight;
        (_rights.Height, _card.Height) = (list, HeightWithoutPerks + list);
        PrizeLines.Show(_gifts, level._ListReward);
    }

    void OnClickGet()
    {
        if (!Hero.TakeVipLevel())
            return;
        if (Hero.NextVipLevel is null)
            Close();
        else
            Windows.Show(this); // again, because each level has its fanfare
    }
}
