using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The running game: it owns everything that the features share, and advances frame by frame. It needs no screen. Without <see cref="Begin"/> it has neither title nor town.</summary>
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
        MoneySound = new(Sound);
        Texts = new(assets.Text("texts.csv") ?? "");
        RuntimeHelpers.RunClassConstructor(typeof(Player).TypeHandle); // a field of the hero that can't be saved ends the game here, before his save is touched
        Data = DataManager.Restore();
        Canvas = new(Scene, assets, Texts) { ButtonClicked = PlayClick };
        Windows = new(this);
        Settings.Changed += ApplySettings;
        ApplySettings();
        Library = new(assets);
    }

    /// <summary>The running game, through which all features reach each other. Null before it is created.</summary>
    public static GameApplication Instance { get; private set; } = null!;

    public Assets Assets { get; }

    /// <summary>The models, effects and biomes for the world and for models in windows.</summary>
    public WorldLibrary Library { get; }

    public Scene Scene { get; }

    public Canvas Canvas { get; }

    public uiManager Windows { get; }

    public Texts Texts { get; }

    public SoundPlayer Sound { get; }

    public MoneySound MoneySound { get; }

    public DeviceSettings Settings { get; }

    /// <summary>The connection to the server; null if the game runs without one.</summary>
    public Network? Network { get; private set; }

    /// <summary>The player's input. The host fills it before each frame.</summary>
    public Input Input { get; } = new();

    /// <summary>The title scene, which also contains the town; null before <see cref="Begin"/>.</summary>
    public TitleScene? Title { get; private set; }

    /// <summary>True at the title, and while the camera flies from there into the town. The player gets no messages during that time.</summary>
    public bool IsAtTitle => Title is { Node.Gone: false };

    /// <summary>True while the player looks at another program. The host sets it.</summary>
    public bool IsInBackground { get; set; }

    public bool IsQuitting { get; private set; }

    /// <summary>True if the hero was written to the disk when the game ended.</summary>
    public bool IsSaved { get; private set; }

    public FrameRate FrameRate { get; } = new();

    /// <summary>Opens a web page. The host sets it.</summary>
    public Action<Uri>? OpenPage { get; set; }

    /// <summary>Shows a notification of the operating system with a title and a text. The host sets it.</summary>
    public Action<string, string>? Notify { get; set; }

    /// <summary>Called after the hero has got a reward, with its id and count.</summary>
    public Action<uint, long>? Rewarded { get; set; }

    /// <summary>Called when the hero gets something that he already has. The arguments are its id, and the id and count of the substitute that he gets.</summary>
    public Action<uint, uint, long>? Exchanged { get; set; }

    /// <summary>Called when random boxes were opened, with the items that were in them.</summary>
    public Action<IReadOnlyList<Item>>? Unwrapped { get; set; }

    /// <summary>Called when the hero wants to open a chest, with its id. The chest stays in the bag until the player has chosen its content.</summary>
    public Action<uint>? ChestOpened { get; set; }

    public Action? MissionsAdded { get; set; }

    /// <summary>Called when the hero lacks gems and the store sells some.</summary>
    public Action? GemsWanted { get; set; }

    /// <summary>Called when gear or a rune has changed the hero's power, with the power before.</summary>
    public Action<long>? PowerChanged { get; set; }

    /// <summary>Called when the hero puts on new gear while jewels are still in the old piece. The arguments are the old and the new piece.</summary>
    public Action<Item, Item>? JewelsLeft { get; set; }

    public Action<Item>? GearFound { get; set; }

    /// <summary>Called when a new day has begun on the server, which changes all rankings.</summary>
    public Action? RankingsChanged { get; set; }

    /// <summary>Called when the hero has achieved something that the whole town talks about. <see cref="Feats"/> makes a text of it.</summary>
    public Action<JsonObject>? FeatAchieved { get; set; }

    /// <summary>Connects the game to a server, which answers all requests from now on.</summary>
    public void Connect(HttpMessageHandler server) => Network = new(new(Scene.Post, server: server), new(Assets), "http://world");

    /// <summary>Starts a player's game at the title, behind which everything is loaded.</summary>
    public void Begin()
    {
        SetServerTime((uint)DateTimeOffset.UtcNow.ToUnixTimeSeconds()); // energy returns by this clock; the server may correct it
        Network?.RequestWorldConifg();
        Canvas.TextLayouter.LoadInBackground();
        Title = new(Scene, Library);
        Windows.ShowWnd(eUIGameWndType.eUIHomeType);
        Windows.Show<uiNotify>();
        Windows.Show<uiHelp>();
        Scene.Root.Add(new Herald());
    }

    /// <summary>Loads all tables and the save at once and starts to play, without waiting at the title.</summary>
    public Player BeginAtOnce()
    {
        while (!Data.IsLoadingFinish())
            Data.UpdateLoading();
        return StartPlaying();
    }

    /// <exception cref="BundleDamaged">The game can't read data that it needs; the message is for the player.</exception>
    public void Frame(float seconds)
    {
        if (_damage is not null)
            throw _damage;
        Data.Write(); // saves the last frame's changes only now, because a frame in which much happens is slow enough
        FrameRate.Count(seconds, onLayer: Run is not null && !IsInBackground); // many systems slow down programs that nobody looks at
        Windows.IgnoreReturnClick(Input);
        Canvas.Handle(Input);
        HandleConsoleKey();
        if (Windows.IsCovered)
            Input.IgnoreKeys(); // also the keys that were pressed together with the click that showed the mask
        if (Input.Pressed(Key.Back))
            Windows.OnPressBack();
        Windows.PauseWhileAway(IsInBackground || IsPaused);
        Scene.Step(seconds);
        (Sound.Steps.Volume, Sound.Warning.Volume) = (Scene.Clock.Delta > 0 ? 1 : 0, Scene.Clock.IsStopped ? 0 : 1); // loops don't stop by themselves when the game is paused
        Windows.EndFrame();
        MoneySound.Step();
        Sound.Step(seconds);
        ReportSaveProblem();
        Input.EndFrame();
    }

    public void AskQuit() => Windows.Of<uiTip>().Ask("@quit", "@quitReally", Quit);

    /// <summary>Ends the game after this frame, and saves everything. Can be called from any thread.</summary>
    public void Quit() => IsQuitting = true;

    /// <summary>Writes everything to the disk before the game ends.</summary>
    public void Save()
    {
        Preferences.Save();
        IsSaved = Data.WriteBeforeEnd();
    }

    public void Dispose()
    {
        Scene.Quit();
        Network?.Dispose();
        Save();
        Sound.Dispose();
        if (Instance == this)
            Instance = null!;
    }

    // An error in one object does not stop the others.
    void OnFailed(Exception error, SceneObject? owner)
    {
        Log.Error($"{owner?.GetType().Name ?? "The game"} stumbled", error);
        _damage ??= error as BundleDamaged;
    }

    void PlayClick(Button button)
    {
        if (!button.HasRepeated) // a button that repeats while it is held has sounds of its own
            Sound.Interface.Play(button is Toggle { Exclusive: true } ? "uiTab" : "uiclick");
    }

    void ApplySettings()
    {
        Sound.SoundOn = Settings.SoundOn;
        Sound.MusicOn = Settings.MusicOn;
        FrameRate.Reset();
        if (Texts.Language == Settings.Language)
            return;
        Texts.Language = Settings.Language;
        Network?.OnLanguageChanged();
    }
}
