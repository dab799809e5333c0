namespace Gloamhold;

/// <summary>Shows who guards the way down from this layer, and which heroes have beaten him lately.</summary>
public sealed class uiGatekeeper : uiGameWnd
{
    const float ModelSize = .8f;
    const float BaseHeight = 82, FoeHeight = 572, HeroesHeight = 304; // units: the height of the card alone, and of its two parts

    readonly Widget _card = null!, _stage = null!, _openers = null!, _name = null!, _txtSkill = null!;
    readonly Widget[] _heroes = null!;
    readonly Button[] _btnAI = null!;
    readonly ListView _lines = null!;
    readonly CameraPicture _cameraPlayView = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            Game.EnterGame(240);
            Data._dicLevelPlayInfo[240] = [new() { _name = "Tilda Teapot", _uFace = 3, _uFrame = 23, _combat = 4321 }, new() { _name = "Магнус Шнурок", _uFace = 5, _combat = 3987 }];
            Windows.Show(this);
        }),
        ("alone", () =>
        {
            Game.EnterGame(5);
            Windows.Show(this);
        }),
    ];

    /// <summary>True if the window has something to show.</summary>
    public static bool HasNews => Game.GetGameMap() is { Race: null, Gatekeeper: not null } || Openers.Count > 0;

    /// <summary>The heroes who have beaten the gatekeeper, as the server has told; the last one comes first.</summary>
    static IReadOnlyList<PlayerInfo> Openers => Game.GetGameMap() is { Race: null } map ? Data._dicLevelPlayInfo.GetValueOrDefault(map.Layer, []) : [];

    public override void Refresh()
    {
        var openers = Openers;
        var keeper = Game.GetGameMap()?.Gatekeeper;
        (_stage.Active, _openers.Active) = (keeper is not null, openers.Count > 0);
        _card.Height = BaseHeight + (_stage.Active ? FoeHeight : 0) + (_openers.Active ? HeroesHeight : 0);
        if (keeper is not null)
        {
            var foes = Game.Run!.CreateMonsters(keeper);
            var (foe, monster) = (foes.GetMonsterByIdx(0), foes.GetMonsterByIdx(0).GetMonsterData());
            FoeLook.Show(monster, _cameraPlayView, ModelSize, _name, _lines);
            _txtSkill.Text = FoeLook.SkillsOf(monster) is { Length: > 0 } skills ? skills : monster.getDesc();
            uiLayerAddonDesc.ShowTricksOn(_btnAI, [.. foe.Tricks.Select(static trick => trick.Data?._id ?? 0)]);
            FoeCard.Judge(_stage, foes);
        }
        _heroes.Fill(openers, static (line, hero, i) => RankLines.Show(line, hero, (uint)i + 1, GameApplication.GetWholeTxt(hero._combat)));
    }
}
