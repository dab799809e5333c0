namespace Gloamhold;

/// <summary>A name of his own for a hero who has none yet. Another one has its price.</summary>
public sealed class uiRename : uiGameWnd
{
    const int FewSigns = 7, ManySigns = 24; // an ideograph says more than a letter
    const float Patience = 1; // seconds for which he waits to hear whether somebody has that name
    const string Asked = "asked";

    readonly TextField _inputName = null!;
    readonly Widget _title = null!, _price = null!, _ok = null!;

    string _drawn = ""; // by the dice, not by him
    int _question; // the answer to this one counts, once

    static bool WritesIdeographs => Game.Texts.Language is Language.Simplified or Language.Traditional;

    public override void Refresh()
    {
        _inputName.Limit = WritesIdeographs ? FewSigns : ManySigns;
        (_price.Active, _ok.Active) = (Hero.PriceOfName > 0, Hero.PriceOfName == 0);
        _price.ShowPrice(Resource.Gems, Hero.PriceOfName);
        _title.Say(Hero.HasName ? "@newName" : "@yourName");
    }

    protected override void OnLaidOut() => _inputName.Finished = _ => OnClickRenameCommit();

    public override void Show()
    {
        base.Show();
        _question++;
        (_inputName.Text, _inputName.Hint) = ("", Hero.HasName ? "@newName" : Draw());
    }

    /// <summary>It is only offered: he can still write his own without erasing it first.</summary>
    void OnClickRandomName() => (_inputName.Text, _inputName.Hint) = ("", Draw());

    string Draw() => _drawn = Data.RandomName();

    void OnClickRenameCommit()
    {
        string name = _inputName.Text.Trim();
        if (name.Length == 0 && _inputName.Hint == _drawn)
            name = _drawn; // who is in a hurry takes what he is offered
        if (!Data.IsGoodName(name) || !Game.Canvas.Setter.CanWrite(name))
        {
            Windows.HintText("991002", bad: true);
            return;
        }
        if (Hero.HasName && name == Hero.GetName())
        {
            Close(); // he goes by it already
            return;
        }
        if (Game.Network is not { } network)
        {
            Take(name, free: true);
            return;
        }
        int question = ++_question;
        Later(Asked, Patience, () => Hear(free: true), real: true);
        network.RequestNameEnable(name, Hear);

        void Hear(bool free)
        {
            if (question != _question || !Node.Active)
                return; // it is settled, or he has thought better of it
            _question++;
            Take(name, free);
        }
    }

    void Take(string name, bool free)
    {
        if (!free)
        {
            Windows.HintText("8012", bad: true);
            if (name == _drawn)
                OnClickRandomName();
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
