/*
 * Keeps the result of a training fight and lays it out as totals and one line per kind of damage.
 * ShowWoodenResultWnd stores the numbers and sets the continue button before it shows the window,
 * because Refresh reads only what is stored. That button doubles as state: Pops is true just while
 * it is hidden.
 */
namespace Gloamhold;

/// <summary>Shows the damage done to the training dummy, by kind. Opened during the fight, the window pauses it.</summary>
[Window(eUIGameWndType.eDialogWoodenRes)]
public sealed class uiWoodenRes : uiGameWnd
{
    const float Height = .8f;

    readonly Widget _txtTotalDamage = null!, _txtDamagePerSec = null!, _txtTotalTime = null!, _txtWoodenContinue = null!, _nothing = null!;
    readonly Widget[] _lines = null!;
    readonly CameraPicture _view = null!;

    DamageTaken _damage;
    /// <summary>
    /// At least 1, so the rate is never worked out over zero seconds: 29.6 is rounded up to 30, and
    /// 0 becomes 1.
    /// </summary>
    int _seconds = 1;

    public override bool Pops => !_txtWoodenContinue.Active;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => ShowWoodenResultWnd(isForback: false, new(48200, 3100, 0, 12000, 740), 29.6f)),
        ("nothing", () => ShowWoodenResultWnd(isForback: false, default, 0)),
        ("between", () =>
        {
            Game.Train();
            ShowWoodenResultWnd(isForback: true, new(1_848_200_000_000, 1, 0, 0, 0), 61.5f);
        }),
    ];

    /// <param name="isForback">True if the fight is still under way and can go on.</param>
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
        _txtTotalDamage.Text = GameApplication.GetWholeTxt(_damage.Sum);
        _txtDamagePerSec.Text = _damage.PerSecondText(_seconds);
        _txtTotalTime.Text = uiManager.GetFromTime((uint)_seconds);
        DamageLines.Show(_lines, _damage);
        // Zip pairs by position, so the widgets have to be in the order of Kinds.
        foreach (var (line, damage) in _lines.Zip(_damage.Kinds))
            line.Active = damage > 0;
        _nothing.Active = _damage.Sum == 0;
    }

    public override void Hide()
    {
        base.Hide();
        // Undoes the pause, and sets 1 whatever the scale was before.
        Scene.Clock.Scale = 1;
    }

    void OnClickContinueWooden() => Close();

    void OnClickCloseWoodenResult()
    {
        // Closes first, then flees if the current fight is a Duel.
        Close();
        if (Game.Fight is Duel duel)
            duel.Flee();
    }
}
