using Gloamhold.Engine;

namespace Gloamhold;

public sealed partial class GameApplication
{
    bool _toldOfRefusedSave;

    /// <summary>Small things that this machine remembers.</summary>
    public Preferences Preferences { get; }

    /// <summary>All tables, the save, and what is remembered from one start to the next.</summary>
    public DataManager Data { get; }

    /// <summary>The hero who plays; none before he has come in.</summary>
    public Player? GetPlayer() => Data.Hero;

    /// <summary>Lets the hero of the save come in; if there is none, a new one sets out.</summary>
    public Player Welcome()
    {
        if (Data.Hero is null)
        {
            UserData.RefreshUUID(); // the world may still keep a copy of the one before
            Data.Hero = new();
            Data.Hero.Create(null);
        }
        BringUpToDate(Data.Hero);
        if (!IsOut)
        {
            Data.Hero.ResetHp(0); // he is at home, even if the game was closed over a fight
            Data.Hero.ResetMp(0);
        }
        new Node("hero's time", Scene.Root).Add(new HeroTime(Data));
        Network?.RequestWorldLogin();
        if (Title is not null)
            Foresight.Prepare(Scene, Library, Data.Hero.GetMaxMapLev());
        return Data.Hero;
    }

    /// <summary>He is on a layer, or will wake up there.</summary>
    public bool IsOut => IsInGame || Data.GetUserData()?._mapdata is { Length: > 0 };

    /// <summary>Another hero takes the place of the one who plays, whose save is kept aside. False if he is on a layer, or the disk has no room for both.</summary>
    /// <param name="player">The id of the player to whom the other belongs.</param>
    public bool Exchange(Player hero, string player)
    {
        if (IsOut)
            return false;
        try
        {
            Data.ReplaceUserData(hero, player);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error("The old hero's save could not be kept, so he stays", fault);
            return false;
        }
        Title?.Town.Welcome(hero);
        if (IsAtTitle)
            Title!.Show(hero);
        Windows.Changed();
        Network?.RequestWorldLogin();
        Windows.Of<uiHome>().LookForGuests();
        return true;
    }

    /// <summary>He may come from an older build, or have no missions yet.</summary>
    public void BringUpToDate(Player hero)
    {
        VersionUpgrade.Welcome(hero);
        hero.GetTask().OnFinishTask();
        Data.SaveUserData();
    }

    /// <summary>Nobody waits at the title though somebody has played here: the player can bring him back. Before that he may want to look after a save that can't be read.</summary>
    public void LookForHero()
    {
        if (Data.UnreadableSave is { } save)
            AskToGoOn("@unreadableSave", ShowKnown, save);
        else if (GetPlayer() is null)
            ShowKnown();

        void ShowKnown()
        {
            if (KnownHero.All.Any())
                Windows.Show<uiRecovery>();
        }
    }

    /// <summary>Tells the player once that his progress isn't kept, and again if it stops a second time.</summary>
    void TellOfRefusedSave()
    {
        if (Data.IsSaveRefused == _toldOfRefusedSave)
            return;
        _toldOfRefusedSave = Data.IsSaveRefused;
        if (_toldOfRefusedSave)
            AskToGoOn("@diskFull", static () => { }, DataFolder.Path);
    }

    void AskToGoOn(string question, Action yes, string place) =>
        Windows.Of<uiTip>().Ask(new("@yourHero", question, TipAnswer.YesOrNo, "@goOn", "@quit", Stays: true), yes, no: Quit, words: place);
}
