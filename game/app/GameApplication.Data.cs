using Gloamhold.Engine;

namespace Gloamhold;

public sealed partial class GameApplication
{
    bool _toldOfRefusedSave;

    /// <summary>There is a server to talk to. Without one nothing waits for its configuration: the game starts with the tables that it brings along.</summary>
    public bool HasServer { get; init; }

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
            Data.Hero = new();
            Data.Hero.Create(null);
        }
        VersionUpgrade.Welcome(Data.Hero);
        Data.Hero.GetTask().OnFinishTask();
        Data.SaveUserData();
        new Node("hero's time", Scene.Root).Add(new HeroTime(Data));
        return Data.Hero;
    }

    /// <summary>Tells the player about a save that can't be read. He may want to look after the file before he goes on.</summary>
    public void TellOfUnreadableSave()
    {
        if (Data.UnreadableSave is { } save)
            AskToGoOn("@unreadableSave", save);
    }

    /// <summary>Tells the player once that his progress isn't kept, and again if it stops a second time.</summary>
    void TellOfRefusedSave()
    {
        if (Data.IsSaveRefused == _toldOfRefusedSave)
            return;
        _toldOfRefusedSave = Data.IsSaveRefused;
        if (_toldOfRefusedSave)
            AskToGoOn("@diskFull");
    }

    void AskToGoOn(string question, params object[] words) =>
        Windows.Of<uiTip>().Ask(new("@yourHero", question, TipAnswer.YesOrNo, "@yes", "@no"), yes: static () => { }, no: () => Quitting = true, words: words);
}
