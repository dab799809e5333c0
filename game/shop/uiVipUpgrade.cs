using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>His points reach a new level of service: what it brings, to be taken.</summary>
[Window(eUIGameWndType.eDialogVipUpgrade)]
public sealed class uiVipUpgrade : uiGameWnd
{
    readonly Widget _title = null!;
    readonly ListView _rights = null!, _gifts = null!;

    public override int Floor => 3;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            Hero._uVipPoint.data = uint.MaxValue;
            Hero._uVipRewardLv.data = 2;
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
        _gifts.FillCell = (index, cell) => ((Slot)cell).Show(level._ListReward[index]);
        _gifts.Count = level._ListReward.Count;
    }

    void OnClickGet()
    {
        if (Hero.TakeVipLevel() && Hero.NextVipLevel is null)
            Close();
    }
}
