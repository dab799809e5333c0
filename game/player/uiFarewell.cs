using System.Globalization;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Deletes a hero for good, once the player has typed the number that stands there: nobody does that by chance.</summary>
public sealed class uiFarewell : uiGameWnd
{
    const int Least = 100_001, Most = 999_999;

    readonly Widget _about = null!, _shown = null!;
    readonly TextField _typed = null!;

    KnownHero? _hero;
    string _number = "";

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => Ask(new("100002@qq2zgxhmw7", 40, 100, SamplePlayers.NameOf(1))))];

    public void Ask(KnownHero hero)
    {
        (_hero, _number, _typed.Text) = (hero, Game.GetRandom().Whole(Least, Most).ToString(CultureInfo.InvariantCulture), "");
        Windows.Show(this);
    }

    public override void Refresh()
    {
        _about.Text = Game.Texts.Format("@deleteHeroReally", Markup.Plain(_hero?.Name ?? ""));
        _shown.Text = _number;
    }

    protected override void OnLaidOut() => _typed.Finished = _ => OnClickDelete();

    void OnClickDelete()
    {
        if (_typed.Text != _number)
        {
            Windows.HintText("@deleteWrong", bad: true);
            return;
        }
        Windows.ShowWaitingWnd(true);
        Game.Network?.RequestRoleDelete(_hero!, gone =>
        {
            Windows.ShowWaitingWnd(false);
            if (!gone)
                return;
            Close();
            Windows.HintText(Game.Texts.Format("@heroDeleted", Markup.Plain(_hero!.Name)));
            Windows.Changed();
        });
    }
}
