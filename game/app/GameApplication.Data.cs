namespace Gloamhold;

public sealed partial class GameApplication
{
    static readonly TipLook _diskFull = Question("@diskFull"), _worldForgets = Question("@worldForgets");

    TipLook? _trouble; // of which the player knows

    /// <summary>Small things that this machine remembers.</summary>
    public Preferences Preferences { get; }

    /// <summary>All tables, the save, and what is remembered from one start to the next.</summary>
    public DataManager Data { get; }

    /// <summary>The hero who plays; none before he has come in.</summary>
    public Player? GetPlayer() => Data.Hero;

    /// <summary>Lets the hero of the save come in; if there is none, a new one sets out.</summary>
    public Player Welcome()
    {
        var hero = Data.Hero ?? SetUp();
        BringUpToDate(hero);
        hero.GetDialyTask().OnEvent(eDialyTaskType.Login);
        if (!IsOut)
            Recover(hero);
        new Node("hero's time", Scene.Root).Add(new HeroTime(Data));
        new Node("reminders", Scene.Root).Add(new Reminders(this));
        Network?.RequestWorldLogin();
        if (Title is not null)
            Foresight.Prepare(Scene, Library, hero.GetMaxMapLev());
        return hero;
    }

    /// <summary>A new hero stands before the gate, where nobody else does.</summary>
    public Player SetUp()
    {
        UserData.RefreshUUID(); // the world may still keep a copy of the one before
        Data.ResetDataMgr(); // and the cache what it told him
        Data.Hero = new();
        Data.Hero.Create(null);
        return Data.Hero;
    }

    /// <summary>He is on a layer or in a fight, or will wake up on a layer.</summary>
    public bool IsOut => Mode != FightMode.None || Data.GetUserData()?._mapdata is { Length: > 0 };

    /// <summary>Another hero takes the place of the one who plays, who waits in a file of his own. False if he is on a layer, or the disk has no room for both.</summary>
    /// <param name="player">The id of the player to whom the other belongs.</param>
    public bool Exchange(UserData save, string player)
    {
        if (IsOut)
            return false;
        try
        {
            Data.ReplaceUserData(save, player);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error("The old hero's save could not be kept, so he stays", fault);
            Windows.HintText(Texts.Format("@notSaved", DataFolder.Path), bad: true);
            return false;
        }
        Windows.Renew();
        var hero = save.Hero!;
        BringUpToDate(hero);
        if (IsOut && !IsAtTitle)
            CallHome();
        if (!IsOut) // else he was on a layer when his own save was lost, and wakes up there
            Recover(hero);
        Windows.Of<uiHome>().GoToSquare();
        Title?.Town.Welcome(hero);
        if (IsAtTitle)
            Title!.Show(hero);
        Windows.Changed();
        Network?.RequestWorldLogin();
        Windows.Of<uiHome>().LookForGuests();
        return true;
    }

    /// <summary>Ends the run of a hero who would wake up on a layer: he is at home.</summary>
    public void CallHome() => Settle(GetPlayer()!);

    /// <summary>He is at home, even if the game was closed over a fight, or on a layer of which nothing is left.</summary>
    static void Recover(Player hero)
    {
        hero.GetRoleStatus().RemoveStatusByCondition(eStatusRemoveCondition.eSRCReturnCity);
        hero.ResetHp(0);
        hero.ResetMp(0);
    }

    /// <summary>He may come from an older build, or have no missions yet.</summary>
    void BringUpToDate(Player hero)
    {
        VersionUpgrade.Welcome(hero);
        hero.GetTask().OnFinishTask();
        Data.SaveUserData();
    }

    /// <summary>Nobody waits at the title though somebody has played here: the player can bring him back. Before that he may want to look after a save that can't be read.</summary>
    public void LookForHero()
    {
        if (Data.UnreadableSave is { } save)
            Windows.Of<uiTip>().Ask(Question("@unreadableSave"), ShowKnown, no: Quit, words: save);
        else if (GetPlayer() is null)
            ShowKnown();

        void ShowKnown()
        {
            if (KnownHero.All.Any())
                Windows.Show<uiRecovery>();
        }
    }

    /// <summary>Tells the player once that something isn't kept, and again if that happens a second time. The question goes when all is kept again.</summary>
    void TellOfTrouble()
    {
        var trouble = Data.IsSaveRefused ? _diskFull : Network?.IsForgetful == true ? _worldForgets : null;
        if (trouble == _trouble)
            return;
        if (_trouble is not null)
            Windows.Of<uiTip>().Withdraw(_trouble);
        _trouble = trouble;
        if (trouble is not null)
            Windows.Of<uiTip>().Ask(trouble, no: Quit, words: DataFolder.Path);
    }

    /// <summary>Whether he goes on in spite of it. A fight waits for the answer.</summary>
    static TipLook Question(string text) => new("@yourHero", text, TipAnswer.YesOrNo, "@goOn", "@quit", Stays: true, Pauses: true);
}
