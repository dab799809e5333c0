using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The one application object: it owns what all rooms share, and lets the game pass frame by frame. It needs no window.</summary>
public sealed partial class GameApplication : IDisposable
{
    BundleDamaged? _damage;

    public GameApplication(Assets assets, Preferences preferences)
    {
        Instance = this;
        (Assets, Preferences) = (assets, preferences);
        Settings = new(preferences);
        Scene = new(Environment.TickCount);
        Scene.Failed += OnFailed;
        Sound = new(assets);
        Texts = new(assets.Text("texts.csv") ?? "");
        Data = DataManager.Restore();
        Canvas = new(Scene, assets, Texts) { ButtonClicked = _ => Sound.Interface.Play("uiclick") };
        Windows = new(this);
        Settings.Changed += Obey;
        Obey();
        Library = new(assets);
        Title = new(Scene, Library);
        Home = new(this);
        Windows.Show(Home);
    }

    /// <summary>The running game, through which all rooms reach each other. None before it begins.</summary>
    public static GameApplication Instance { get; private set; } = null!;

    public Assets Assets { get; }

    /// <summary>What the world and the models in windows are built from.</summary>
    public WorldLibrary Library { get; }

    public Scene Scene { get; }

    public Canvas Canvas { get; }

    public uiManager Windows { get; }

    public Texts Texts { get; }

    public SoundPlayer Sound { get; }

    public DeviceSettings Settings { get; }

    /// <summary>What the player's hands do; whoever runs the game fills it before each frame.</summary>
    public Input Input { get; } = new();

    /// <summary>The picture that the game begins with. It holds the town, into which it leads.</summary>
    public TitleScene Title { get; }

    public uiHome Home { get; }

    /// <summary>The player has said that he wants to leave.</summary>
    public bool Quitting { get; private set; }

    /// <exception cref="BundleDamaged">The game lacks what it needs to go on; the message is for the player.</exception>
    public void Frame(float seconds)
    {
        if (_damage is not null)
            throw _damage;
        Canvas.Handle(Input);
        if (Input.Pressed(Key.Back))
            Windows.OnPressBack();
        Scene.Step(seconds);
        Sound.Step(seconds);
        Data.Write();
        TellOfRefusedSave();
        Input.EndFrame();
    }

    public void AskQuit() => Windows.Show(new uiTip(this, "115", "116", () => Quitting = true));

    public void Dispose()
    {
        Scene.Quit();
        Data.SaveUserData();
        Data.Write(atOnce: true);
        Sound.Dispose();
        if (Instance == this)
            Instance = null!;
    }

    // One thing that stumbles does not stop the others.
    void OnFailed(Exception error, Living? owner)
    {
        Log.Error($"{owner?.GetType().Name ?? "The game"} stumbled", error);
        _damage ??= error as BundleDamaged;
    }

    void Obey()
    {
        Sound.SoundOn = Settings.SoundOn;
        Sound.MusicOn = Settings.MusicOn;
        Texts.Language = Settings.Language;
    }
}
