namespace Gloamhold;

/// <summary>Shown after the hero has fallen and not got up: who has carried him home, and the experience and gold of his run.</summary>
public sealed class uiLossStory : uiGameWnd
{
    static readonly (string Model, string Text)[] _helpers =
    [
        ("snapchest", "@broughtByLid"), ("snailsquire", "@broughtBySnail"), ("bullbutler", "@broughtByButler"), ("trainingdummy", "@broughtByPlank"),
        ("toastfox", "@broughtByFox"), ("inkowl", "@broughtByOwl"), ("teapotturtle", "@broughtByTurtle"),
    ];

    readonly Widget _stage = null!, _txtLossStory = null!, _haul = null!, _exp = null!, _gold = null!;

    (string Model, string Text) _helper = _helpers[0];

    public override int Floor => 1; // other windows wait until the player has read this one

    public override IEnumerable<(string Name, Action Show)> Samples => [("", static () =>
    {
        Hero._arrGameResultLog.Add(new(Game.GetServerTime(), Layer: 42, Exp: 12_500, Levels: 0, Gold: 98_400, []));
        Windows.Of<uiLossStory>().ShowLastRun();
    })];

    public void ShowLastRun()
    {
        _helper = _helpers[Scene.Dice.Whole(0, _helpers.Length)];
        Windows.Show(this);
    }

    public override void Refresh()
    {
        _stage.ShowModel("", _helper.Model);
        _txtLossStory.Say(_helper.Text);
        _haul.Active = Hero._arrGameResultLog is [.., { Exp: > 0 } or { Gold: > 0 }];
        if (Hero._arrGameResultLog is [.., var run])
            (_exp.Text, _gold.Text) = ("+" + GameApplication.GetKMBTxt(run.Exp), "+" + GameApplication.GetKMBTxt(run.Gold));
    }

    protected override void OnLaidOut() => _stage.PrepareStage();
}
