namespace Gloamhold;

/// <summary>The window for naming the hero. The first name is free.</summary>
public sealed class uiRename : uiGameWnd
{
    const int MaxIdeographs = 7, MaxLetters = 24; // an ideograph says more than a letter
    const float AnswerTimeout = 1; // seconds; without an answer from the server by then, the name counts as free
    const string AnswerTimer = "asked";

    readonly TextField _inputName = null!;
    readonly Widget _title = null!, _price = null!, _ok = null!;

    string _suggestedName = "";
    int _question; // only the answer to the latest question counts

    static bool WritesIdeographs => Game.Texts.Language is Language.Simplified or Language.Traditional;

    public override void Refresh()
    {
        _inputName.Limit = WritesIdeographs ? MaxIdeographs : MaxLetters;
        (_price.Active, _ok.Active) = (Hero.PriceOfName > 0, Hero.PriceOfName == 0);
        _price.ShowPrice(Resource.Gems, Hero.PriceOfName);
        _title.Say(Hero.HasName ? "@newName" : "@yourName");
    }

    protected override void OnLaidOut() => _inputName.Finished = _ => OnClickRenameCommit();

    public override void Show()
    {
        base.Show();
        _question++;
        (_inputName.Text, _inputName.Hint) = ("", Hero.HasName ? "@newName" : SuggestName());
    }

    /// <summary>Shows a random name as a hint, so that the player can type another one without deleting it.</summary>
    void OnClickRandomName()
    {
        (_inputName.Text, _inputName.Hint) = ("", SuggestName());
        TypeOn();
    }

    /// <summary>Lets the player type on after a click. With the keys or a gamepad, the next press clicks the same button again.</summary>
    void TypeOn()
    {
        if (Game.Canvas.Selected is null)
            Game.Canvas.Focus = _inputName;
    }

    string SuggestName() => _suggestedName = Data.RandomName();

    void OnClickRenameCommit()
    {
        string name = _inputName.Text.Trim();
        if (name.Length == 0 && _inputName.Hint == _suggestedName)
            name = _suggestedName; // an empty field takes the suggested name
        if (!Data.IsGoodName(name) || !Game.Canvas.TextLayouter.CanWrite(name))
        {
            Windows.HintText("991002", bad: true);
            TypeOn();
            return;
        }
        if (Hero.HasName && name == Hero.GetName())
        {
            Close(); // it is the hero's name already
            return;
        }
        if (Game.Network is not { } network)
        {
            UseName(name, free: true);
            return;
        }
        int question = ++_question;
        Later(AnswerTimer, AnswerTimeout, () => OnNameChecked(free: true), real: true);
        network.RequestNameEnable(name, OnNameChecked);

        void OnNameChecked(bool free)
        {
            if (question != _question || !Node.Active)
                return; // answered already, or the window was closed
            _question++;
            UseName(name, free);
        }
    }

    void UseName(string name, bool free)
    {
        if (!free)
        {
            Windows.HintText("8012", bad: true);
            if (name == _suggestedName)
                OnClickRandomName();
            TypeOn();
            return;
        }
        bool another = Hero.HasName;
        if (!Hero.Rename(name))
            return;
        if (another)
            Windows.HintText("80020");
        Close();
    }
}
