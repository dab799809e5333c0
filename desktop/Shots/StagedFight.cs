using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>The game with a real fight under way: its own tables, its own rules, and dice that always fall the same.</summary>
sealed class StagedFight
{
    const float Frame = 1 / 60f;
    const uint RuneOfLuck = 20005;

    readonly GameApplication _game;

    public StagedFight(Assets assets, Language language)
    {
        DataFolder.Path = Path.Combine(Path.GetTempPath(), "gloamhold-shots"); // no picture touches the player's save
        _game = new(assets, new(DataFolder.File("preferences.json")));
        _game.Settings.Language = language;
        while (!_game.Data.IsLoadingFinish())
            _game.Data.UpdateLoading();
        foreach (var child in _game.Scene.Root.Children)
            child.Active = child == _game.Canvas;
        foreach (var window in _game.Canvas.Children)
            window.Active = false;
        Hero = new();
    }

    public Canvas Canvas => _game.Canvas;

    public Player Hero { get; }

    public Fight Fight { get; private set; } = null!;

    /// <summary>Lets a hero in the gear of a tier meet some monsters.</summary>
    /// <param name="skills">Ids of what he knows.</param>
    public void Begin(string biome, int seed, uint level, int tier, ReadOnlySpan<uint> foes, params ReadOnlySpan<uint> skills)
    {
        _game.GetRandom().Seed(seed);
        _game.Chance.Seed(seed);
        _game.Scene.Dice.Seed(seed);
        _game.Mode = FightMode.Dungeon;
        _game.Numbers = new Widget("numbers", Canvas).Add(new FloatingTexts());
        var stage = new FightStage(_game.Scene.Root, _game.Library, biome);
        Hero.Create(null);
        Hero._uLevel.data = level;
        for (int slot = 0; slot < IPlayer.Slots; slot++)
            Hero._equipPackage.CreateNewItem((uint)((slot == 9 ? 111 : 101 + slot) * 1000 + tier), 1, out _, slot);
        foreach (uint skill in skills)
            Hero._playerSkill.LearnSkill(skill);
        Hero.GetRoleStatus().AddStatus(RuneOfLuck, 0, true, null);
        Hero.CalaculatePlayerAttr();
        Hero.ResetHp(0);
        Hero.ResetMp(0);
        Fight = new(Hero, foes);
        new Node("fight", stage.Node).Add(Fight);
    }

    /// <summary>Lets the fight go on until something has happened. Without it after a minute there is no picture to take.</summary>
    public void Until(Func<bool> happened)
    {
        for (int frame = 0; frame < 3600; frame++)
        {
            _game.Scene.Step(Frame);
            if (happened())
                return;
        }
        throw new InvalidOperationException("It did not happen in this fight.");
    }

    public void Pass(float seconds) => _game.Scene.Pass(seconds, Frame);

    /// <summary>A text of this style has just appeared over a fighter.</summary>
    public bool Tells(string style)
    {
        foreach (var text in _game.Numbers!.Node.Children)
            if (text is FloatingText { Active: true } shown && shown.Style == style && shown.Scale.X > 1.2f)
                return true;
        return false;
    }
}
