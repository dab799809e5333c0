namespace Gloamhold;

public sealed partial class GameApplication
{
    static readonly TipLook _diskFull = CreateSaveQuestion("@diskFull"), _serverForgets = CreateSaveQuestion("@worldForgets");

    TipLook? _saveProblem; // the question about a save problem that was asked last; null if everything can be saved

    /// <summary>Small values that are stored on this machine, such as settings.</summary>
    public Preferences Preferences { get; }

    /// <summary>The tables, the save and the cache.</summary>
    public DataManager Data { get; }

    /// <summary>Returns the hero; null until he is loaded or created.</summary>
    public Player? GetPlayer() => Data.Hero;

    /// <summary>Starts to play with the hero of the save, or with a new one if there is none.</summary>
    public Player StartPlaying()
    {
        var hero = Data.Hero ?? CreateHero();
        BringUpToDate(hero);
        hero.GetDialyTask().OnEvent(eDialyTaskType.Login);
        if (!IsHeroAway)
            HealAtHome(hero);
        new Node("hero's time", Scene.Root).Add(new HeroTime(Data));
        new Node("reminders", Scene.Root).Add(new Reminders(this));
        Network?.RequestWorldLogin();
        if (Title is not null)
            Foresight.Prepare(Scene, Library, hero.GetMaxMapLev());
        return hero;
    }

    /// <summary>Creates a new hero. Called only if there is no other.</summary>
    public Player CreateHero()
    {
        UserData.RefreshUUID(); // the server may still have a copy of the previous hero under the old id
        Data.ResetDataMgr(); // the cache may still contain answers for the previous hero
        Data.Hero = new();
        Data.Hero.Create(null);
        return Data.Hero;
    }

    /// <summary>True if the hero is on a layer or in a fight, or if the save holds a layer on which he will continue.</summary>
    public bool IsHeroAway => Mode != FightMode.None || Data.GetUserData()?._mapdata is { Length: > 0 };

    /// <summary>Replaces the hero with another one, and saves the old one in a file of his own. Returns false if the old one is on a layer or can't be saved.</summary>
    /// <param name="playerId">The player id of the new hero.</param>
    public bool SwitchHero(UserData save, string playerId)
    {
        if (IsHeroAway)
            return false;
        try
        {
            Data.ReplaceUserData(save, playerId);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error("The old hero's save could not be kept, so he stays", fault);
            Windows.HintText(Texts.Format("@notSaved", DataFolder.Path), bad: true);
            return false;
        }
        Windows.RenewForHero();
        var hero = save.Hero!;
        BringUpToDate(hero);
        if (IsHeroAway && !IsAtTitle)
            EndSavedRun();
        if (!IsHeroAway) // a hero whose save holds a layer continues there, as he was
            HealAtHome(hero);
        Windows.Of<uiHome>().GoToSquare();
        Title?.Town.Welcome(hero);
        if (IsAtTitle)
            Title!.Show(hero);
        Windows.Changed();
        Network?.RequestWorldLogin();
        Windows.Of<uiHome>().RequestGuests();
        return true;
    }

    /// <summary>Ends the run in the save, and takes the hero home.</summary>
    public void EndSavedRun() => ReturnToTown(GetPlayer()!);

    /// <summary>Heals the hero and ends the effects of his last run. Needed if the game was closed during a fight, or if a saved layer was lost.</summary>
    static void HealAtHome(Player hero)
    {
        hero.GetRoleStatus().RemoveStatusByCondition(eStatusRemoveCondition.eSRCReturnCity);
        hero.ResetHp(0); // 0 stands for the maximum
        hero.ResetMp(0);
    }

    /// <summary>Converts a hero from an older version of the game, and gives him missions if he lacks some.</summary>
    void BringUpToDate(Player hero)
    {
        VersionUpgrade.Update(hero);
        hero.GetTask().OnFinishTask();
        Data.SaveUserData();
    }

    /// <summary>If no hero was loaded, offers those who have played on this machine. If the save can't be read, first asks whether to go on, and names the file.</summary>
    public void OfferKnownHeroes()
    {
        if (Data.UnreadableSave is { } save)
            Windows.Of<uiTip>().Ask(CreateSaveQuestion("@unreadableSave"), ShowKnownHeroes, no: Quit, words: save);
        else if (GetPlayer() is null)
            ShowKnownHeroes();

        void ShowKnownHeroes()
        {
            if (KnownHero.All.Any())
                Windows.Show<uiRecovery>();
        }
    }

    /// <summary>Asks the player whether to go on if the game or the server can't save. Asks once for each problem, and closes the question when it is solved.</summary>
    void ReportSaveProblem()
    {
        var problem = Data.IsSaveRefused ? _diskFull : Network?.IsServerDataTemporary == true ? _serverForgets : null;
        if (problem == _saveProblem)
            return;
        if (_saveProblem is not null)
            Windows.Of<uiTip>().Withdraw(_saveProblem);
        _saveProblem = problem;
        if (problem is not null)
            Windows.Of<uiTip>().Ask(problem, no: Quit, words: DataFolder.Path);
    }

    /// <summary>Creates a question whether to play on in spite of a problem. It pauses a fight.</summary>
    static TipLook CreateSaveQuestion(string text) => new("@yourHero", text, TipAnswer.YesOrNo, "@goOn", "@quit", NeedsAnswer: true, Pauses: true);
}
