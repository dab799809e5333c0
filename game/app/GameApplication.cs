using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>
/// The one application object: it owns what all rooms share, and lets the game pass frame by frame. It needs no screen.
/// A player's game goes on with <see cref="Begin"/>; without that there is neither title nor town, for those who need only a part of it.
/// </summary>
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
        Data = DataManager.Restore();
        Canvas = new(Scene, assets, Texts) { ButtonClicked = Click };
        Windows = new(this);
        Settings.Changed += Obey;
        Obey();
        Library = new(assets);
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

    public MoneySound MoneySound { get; }

    public DeviceSettings Settings { get; }

    /// <summary>The way to the world's server; none for whoever plays without a world.</summary>
    public Network? Network { get; private set; }

    /// <summary>What the player's hands do; whoever runs the game fills it before each frame.</summary>
    public Input Input { get; } = new();

    /// <summary>The picture that the game begins with. It holds the town, into which it leads.</summary>
    public TitleScene? Title { get; private set; }

    /// <summary>The title is still there, or he flies from it into the town: nothing is told now.</summary>
    public bool IsAtTitle => Title is { Node.Gone: false };

    /// <summary>The player looks at something else than the game; whoever runs the game says so.</summary>
    public bool IsLeft { get; set; }

    /// <summary>The player has said that he wants to leave.</summary>
    public bool Quitting { get; private set; }

    /// <summary>The hero was on the disk when the game ended.</summary>
    public bool IsSaved { get; private set; }

    public FrameRate FrameRate { get; } = new();

    /// <summary>Shows a page of the web. The host sets it.</summary>
    public Action<Uri>? OpenPage { get; set; }

    /// <summary>Tells something, with a title, to a player who looks elsewhere. The host sets it.</summary>
    public Action<string, string>? Notify { get; set; }

    /// <summary>The hero got so much of something; those who show it hear of it when all of it is his.</summary>
    public Action<uint, long>? Rewarded { get; set; }

    /// <summary>Something that the hero had already became so many of another thing.</summary>
    public Action<uint, uint, long>? Exchanged { get; set; }

    /// <summary>The hero has got surprises, and these were in them.</summary>
    public Action<IReadOnlyList<Item>>? Unwrapped { get; set; }

    /// <summary>The hero wants to open a chest of this kind. He chooses what he gets, and only then it is taken from his bag.</summary>
    public Action<uint>? ChestOpened { get; set; }

    /// <summary>The hero has new missions.</summary>
    public Action? MissionsCame { get; set; }

    /// <summary>The hero lacks gems, and the store has some.</summary>
    public Action? GemsWanted { get; set; }

    /// <summary>His power was that much before his gear or a rune changed it.</summary>
    public Action<long>? PowerChanged { get; set; }

    /// <summary>He wears a new piece of gear, and his jewels are still in the old one, which comes first.</summary>
    public Action<Item, Item>? JewelsLeft { get; set; }

    /// <summary>He has found a piece of gear.</summary>
    public Action<Item>? GearFound { get; set; }

    /// <summary>A day has begun in the world too, and all rankings stand otherwise.</summary>
    public Action? RanksTurned { get; set; }

    /// <summary>He has done what the whole town talks about; <see cref="Feats"/> tells it.</summary>
    public Action<JsonObject>? Boasted { get; set; }

    /// <summary>From now on this server answers the game's requests.</summary>
    public void Connect(HttpMessageHandler server) => Network = new(new(Scene.Post, server: server), new(Assets), "http://world");

    /// <summary>Begins a player's game: with the title, behind which all is loaded.</summary>
    public void Begin()
    {
        SetServerTime((uint)DateTimeOffset.UtcNow.ToUnixTimeSeconds()); // energy comes back by the clock; the world may correct it
        Network?.RequestWorldConifg();
        Canvas.Setter.Prepare();
        Title = new(Scene, Library);
        Windows.ShowWnd(eUIGameWndType.eUIHomeType);
        Windows.Show<uiNotify>();
        Windows.Show<uiHelp>();
        Scene.Root.Add(new Herald());
    }

    /// <summary>Loads all tables and the save now, and lets the hero come in: for whoever can't wait for the title.</summary>
    public Player BeginAtOnce()
    {
        while (!Data.IsLoadingFinish())
            Data.UpdateLoading();
        return Welcome();
    }

    /// <exception cref="BundleDamaged">The game lacks what it needs to go on; the message is for the player.</exception>
    public void Frame(float seconds)
    {
        if (_damage is not null)
            throw _damage;
        Data.Write(); // of the last frame: the one in which much happens has enough to do
        FrameRate.Count(seconds, onLayer: Run is not null && !IsLeft); // what nobody sees, many systems hardly draw
        Windows.IgnoreReturn(Input);
        Canvas.Handle(Input);
        HearConsole();
        if (Windows.IsDark)
            Input.IgnoreKeys(); // also those that came with the tap that drew the veil
        if (Input.Pressed(Key.Back))
            Windows.OnPressBack();
        Windows.WaitFor(IsLeft || IsPaused);
        Scene.Step(seconds);
        (Sound.Steps.Volume, Sound.Warning.Volume) = (Scene.Clock.Delta > 0 ? 1 : 0, Scene.Clock.Waits ? 0 : 1); // these loops know nothing of a pause
        Windows.Step();
        MoneySound.Step();
        Sound.Step(seconds);
        TellOfTrouble();
        Input.EndFrame();
    }

    public void AskQuit() => Windows.Of<uiTip>().Ask("@quit", "@quitReally", Quit);

    /// <summary>Ends the game after this frame; all is saved. Any thread may call it.</summary>
    public void Quit() => Quitting = true;

    /// <summary>Writes all before the game ends.</summary>
    public void Save()
    {
        Preferences.Save();
        IsSaved = Data.WriteLast();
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

    // One thing that stumbles does not stop the others.
    void OnFailed(Exception error, Living? owner)
    {
        Log.Error($"{owner?.GetType().Name ?? "The game"} stumbled", error);
        _damage ??= error as BundleDamaged;
    }

    void Click(Button button)
    {
        if (!button.Repeated) // what it does again and again has sounds of its own
            Sound.Interface.Play(button is Toggle { Exclusive: true } ? "uiTab" : "uiclick");
    }

    void Obey()
    {
        Sound.SoundOn = Settings.SoundOn;
        Sound.MusicOn = Settings.MusicOn;
        FrameRate.Forget();
        if (Texts.Language == Settings.Language)
            return;
        Texts.Language = Settings.Language;
        Network?.HearOfLanguage();
    }
}
