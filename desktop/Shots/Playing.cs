using Gloamhold.Server;

namespace Gloamhold.Desktop;

/// <summary>What pictures of the game itself have in common.</summary>
static class Playing
{
    public const float Frame = 1 / 60f;

    /// <summary>A new game without a save.</summary>
    public static GameApplication Begin(Assets assets, Language language)
    {
        Shots.UseFreshFolder();
        var game = new GameApplication(assets, new(DataFolder.File("preferences.json")));
        game.Settings.Language = language;
        return game;
    }

    /// <summary>The same with its tables, and nothing to be seen.</summary>
    public static GameApplication BeginUnseen(Assets assets, Language language)
    {
        var game = Begin(assets, language);
        while (!game.Data.IsLoadingFinish())
            game.Data.UpdateLoading();
        foreach (var child in game.Scene.Root.Children)
            child.Active = child == game.Canvas;
        foreach (var window in game.Canvas.Children)
            window.Active = false;
        return game;
    }

    /// <summary>Shows the title until all behind it is loaded.</summary>
    public static uiHome Load(this GameApplication game)
    {
        game.Begin();
        var home = game.Windows.Of<uiHome>();
        while (!home.Loaded)
            game.Frame(Frame);
        return home;
    }

    public static void Pass(this GameApplication game, float seconds)
    {
        for (float passed = 0; passed < seconds; passed += Frame)
            game.Frame(Frame);
    }

    /// <summary>Closes what asks the player something: nobody answers here.</summary>
    public static void CloseDialogs(this GameApplication game)
    {
        foreach (var question in game.Windows.Open.Where(static window => window.IsDialog).ToArray())
            game.Windows.Hide(question);
    }

    /// <summary>Gives him all gear of a tier.</summary>
    public static void Equip(this Player hero, uint tier)
    {
        for (int slot = 0; slot < IPlayer.Slots; slot++)
            hero._equipPackage.CreateNewItem(RivalBuild.GearId((uint)slot, tier), 1, out _, slot);
    }

    /// <summary>Lets a figure stand still in the middle of a clip.</summary>
    /// <param name="part">How far it has come, from 0 to 1: of the whole clip, or of the way to the call that it makes.</param>
    public static void Freeze(this Figure figure, string state, float part, string call = "")
    {
        figure.Animator.Speed = 0;
        if (figure.Animator.Play(state) && figure.Animator.Clip is { } clip)
            figure.Animator.Jump(clip.TimeOf(call) is { } time ? part * time / clip.Length : part);
    }
}
