using Gloamhold.Server;

namespace Gloamhold.Desktop;

/// <summary>Methods for pictures that need a running game.</summary>
static class ShotHelpers
{
    public const float FrameTime = 1 / 60f;

    /// <summary>Creates a new game without a save file.</summary>
    public static GameApplication Begin(Assets assets, Language language)
    {
        ShotRunner.UseFreshFolder();
        var game = new GameApplication(assets, new(DataFolder.File("preferences.json")));
        game.Settings.Language = language;
        return game;
    }

    /// <summary>Creates a new game with its tables, and hides everything in it.</summary>
    public static GameApplication BeginHidden(Assets assets, Language language)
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

    /// <summary>Runs the title until the game is loaded. Returns the window of the town.</summary>
    public static uiHome Load(this GameApplication game)
    {
        game.Begin();
        var home = game.Windows.Of<uiHome>();
        while (!home.Loaded)
            game.Frame(FrameTime);
        return home;
    }

    public static void Pass(this GameApplication game, float seconds)
    {
        for (float passed = 0; passed < seconds; passed += FrameTime)
            game.Frame(FrameTime);
    }

    /// <summary>Closes all dialogs, because there is no player to answer them.</summary>
    public static void CloseDialogs(this GameApplication game)
    {
        foreach (var question in game.Windows.Open.Where(static window => window.IsDialog).ToArray())
            game.Windows.Hide(question);
    }

    public static void Equip(this Player hero, uint tier)
    {
        for (int slot = 0; slot < IPlayer.GearSlots; slot++)
            hero._equipPackage.CreateNewItem(RivalBuild.GearId((uint)slot, tier), 1, out _, slot);
    }

    /// <summary>Stops a figure in the middle of a clip.</summary>
    /// <param name="share">The share of the clip that has passed, from 0 to 1; with an event, the share of the time until it.</param>
    public static void Freeze(this Figure figure, string clipName, float share, string eventName = "")
    {
        figure.Animator.Speed = 0;
        if (figure.Animator.Play(clipName) && figure.Animator.Clip is { } clip)
            figure.Animator.Jump(clip.TimeOf(eventName) is { } time ? share * time / clip.Length : share);
    }
}
