using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>What Uncle Plank has taken, by its kind. One can ask him in the middle of it too: then the game stands still.</summary>
[Window(eUIGameWndType.eDialogWoodenRes)]
public sealed class uiWoodenRes : uiGameWnd
{
    const float Height = .8f;

    readonly Widget _txtTotalDamage = null!, _txtDamagePerSec = null!, _txtTotalTime = null!, _txtWoodenContinue = null!, _nothing = null!;
    readonly Widget[] _lines = null!;
    readonly CameraPicture _view = null!;

    DamageTaken _damage;
    int _seconds = 1;

    public override bool Pops => !_txtWoodenContinue.Active;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => ShowWoodenResultWnd(false, new(48200, 3100, 0, 12000, 740), 29.6f)),
        ("nothing", () => ShowWoodenResultWnd(false, default, 0)),
        ("between", () =>
        {
            Train();
            ShowWoodenResultWnd(true, new(1_848_200_000_000, 1, 0, 0, 0), 61.5f);
        }),
    ];

    /// <summary>Sends the hero to him, if he may hit him already.</summary>
    public static void Train()
    {
        var config = Data.GetGameConfig();
        if (!Windows.CheckSwitchFunction(GameSwitch._bSwitchWooden))
            return;
        if (Hero.GetMaxMapLev() < config._uPVEWoodenOpenLevel.data)
            Windows.HintText(Game.Texts.Format("40090057", config._uPVEWoodenOpenLevel.data));
        else if (Data.GetMonsterData(config._uPVEWoodenID) is { } dummy)
            Game.GetGamePvp().StartPve(dummy, new(GamePvp._PVPType.PVEWooden, static result =>
            {
                if (!result.Fled) // who leaves has read it
                    Windows.Of<uiWoodenRes>().ShowWoodenResultWnd(false, result.Damage, result.Seconds);
            })
            {
                Seconds = config._woodenTime,
                Leaving = static () => Windows.Of<uiWoodenRes>().ShowWoodenResultWnd(true, DamageTaken.Of(Game.GetGamePvp().GetPVPTarget()!), Game.GetGamePvp().Duel!.Passed),
            });
    }

    /// <param name="isForback">He is still at it, and can go on.</param>
    public void ShowWoodenResultWnd(bool isForback, DamageTaken damage, float fightTime)
    {
        (_damage, _seconds) = (damage, Math.Max(1, (int)MathF.Ceiling(fightTime)));
        _txtWoodenContinue.Active = isForback;
        if (isForback)
            Scene.Clock.Scale = 0;
        else
            Game.Sound.Interface.Play("towerwin");
        _view.Stand("trainingdummy", Height);
        Windows.Show(this);
    }

    public override void Refresh()
    {
        _txtTotalDamage.Text = GameApplication.GetKMBTxt(_damage.Sum);
        _txtDamagePerSec.Text = _damage.RateOver(_seconds);
        _txtTotalTime.Text = uiManager.GetFromTime((uint)_seconds);
        DamageLines.Show(_lines, _damage);
        foreach (var (line, damage) in _lines.Zip(_damage.Kinds))
            line.Active = damage > 0;
        _nothing.Active = _damage.Sum == 0;
    }

    public override void Hide()
    {
        base.Hide();
        Scene.Clock.Scale = 1;
    }

    void OnClickContinueWooden() => Close();

    void OnClickCloseWoodenResult()
    {
        Close();
        if (Game.Fight is Duel duel)
            duel.Flee();
    }
}
