using System.Globalization;

namespace Gloamhold;

/// <summary>Asks before something that can't be undone, such as deleting a hero. The player must type a number, which nobody does by accident.</summary>
public sealed class uiFarewell : uiGameWnd
{
    const int MinNumber = 100_001, MaxNumber = 999_999;

    readonly Widget _title = null!, _about = null!, _shown = null!, _deed = null!;
    readonly TextField _typed = null!;

    string _actionText = "", _question = "", _number = "";
    object[] _words = [];
    Action _agreed = static () => { };
    Action? _refused;

    public override int Floor => 6;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Ask(new("100002@qq2zgxhmw7", 40, 100, SamplePlayers.NameOf(1)))),
        ("jewel", () => SaleQuestions.Ask(Hero, [Item.CreatePreview(301072, 2)], static _ => { })),
    ];

    public void Ask(KnownHero hero) => Ask("@deleteHero", "@deleteHeroReally", [Markup.Escape(hero.DisplayName)], () => Delete(hero), null);

    /// <param name="actionText">The text id of the action, for the title and the button.</param>
    /// <param name="agreed">Called when the player has typed the number. It has to close the window.</param>
    /// <param name="refused">Called when the player closes the window.</param>
    public void Ask(string actionText, string question, object[] words, Action agreed, Action? refused)
    {
        (_actionText, _question, _words, _agreed, _refused) = (actionText, question, words, agreed, refused);
        (_number, _typed.Text) = (Game.GetRandom().Whole(MinNumber, MaxNumber).ToString(CultureInfo.InvariantCulture), "");
        Windows.Show(this);
    }

    public override void Refresh()
    {
        _title.Say(_actionText);
        _deed.Say(_actionText);
        _about.Text = Game.Texts.Format(_question, _words);
        _shown.Text = _number;
    }

    public override void Hide()
    {
        base.Hide();
        var refused = _refused;
        _refused = null;
        refused?.Invoke();
    }

    protected override void OnLaidOut() => _typed.Finished = _ => OnFieldFinished();

    /// <summary>Confirms the typed number. For a gamepad, which can't type, each press writes a digit instead, and only the button confirms: nobody may sell or delete anything by pressing the same button again and again.</summary>
    void OnFieldFinished()
    {
        if (!Game.Input.IsFromGamepad)
        {
            OnClickSure();
            return;
        }
        _typed.Text = _number[..Math.Min(_typed.Text.Length + 1, _number.Length)];
    }

    void OnClickSure()
    {
        if (_typed.Text != _number)
        {
            Windows.HintText("@deleteWrong", bad: true);
            return;
        }
        _refused = null;
        _agreed();
    }

    void Delete(KnownHero hero) => Game.Network?.RequestRoleDelete(hero, gone =>
    {
        if (!gone)
            return;
        Close();
        Windows.HintText(Game.Texts.Format("@heroDeleted", Markup.Escape(hero.DisplayName)));
    });
}
