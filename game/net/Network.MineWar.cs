using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

// The war for the mines. The world decides who holds what; each of its answers tells how all stands.
public sealed partial class Network
{
    /// <summary>Asks how it stands.</summary>
    public void RequestMineWar(Action? failed = null) => AskMines("info", new(), static _ => { }, failed ?? (static () => { }));

    /// <summary>Asks to fight for a place.</summary>
    /// <param name="begin">Hears whom he meets; null for the monster that sits there.</param>
    /// <param name="refused">Hears the text that says why.</param>
    public void RequestMineWarFight(MineWar.Mine mine, Action<PlayerInfo?> begin, Action<string> refused) => AskMines("fight", Name(mine), answer =>
    {
        if (answer["result"].Text() != "fight")
            refused("1584");
        else if (answer["target"].Text() == "-1")
            refused("1583");
        else
            begin(answer["data"] is { } build ? PlayerInfo.OfBuild(build.Text()) : null);
    }, () => refused("1582"));

    /// <summary>Tells how a fight ended, and again if nobody answers: the world counts it only once.</summary>
    /// <param name="fight">A number that no other fight has.</param>
    public void RequestMineWarFightResult(MineWar.Mine mine, uint fight, bool won, Action<JsonObject> paid, Action failed)
    {
        TellTwice(again => TellTwice(Tell, again), failed);

        void Tell(Action again)
        {
            var request = Name(mine);
            (request["fight"], request["res"]) = (fight, won ? 1 : 0);
            AskMines("fightres", request, answer => (answer["result"].Text() == "fightres" ? () => paid(answer) : failed)(), again);
        }
    }

    /// <summary>He leaves the place that he holds.</summary>
    /// <param name="left">Hears what it has brought; a "reward" of -1 if it is too early.</param>
    public void RequestMineWarRetreat(Action<JsonObject> left, Action failed) =>
        AskMines("retreat", new(), answer => (answer["result"].Text() == "retreat" ? () => left(answer) : failed)(), failed);

    [Told("minewarlog")]
    void OnMineWarLog(JsonNode told)
    {
        Data._hasMineWarLog = told.As(0u) > (Hero?._mineWarKnown.data ?? uint.MaxValue);
        App.Windows.Changed();
    }

    static JsonObject Name(MineWar.Mine mine) => new() { ["type"] = (int)mine.Size, ["index"] = MineWar.IndexOf(mine.Place), ["target"] = mine.Owner };

    void AskMines(string option, JsonObject request, Action<JsonObject> answered, Action failed)
    {
        (request["rc"], request["option"], request["power"], request["known"]) = ("minewar", option, Hero?.GetFightVaule(), Hero?._mineWarKnown.data);
        Ask(Game, request, option == "info" ? eNetworkError.eRequestMineWarInfo : eNetworkError.eRequestMineWarFight, answer =>
        {
            Data._mineWar = new(answer["info"] as JsonObject ?? throw new FormatException("Nothing is told of the war."), Hero!._idPlayer);
            Data._hasMineWarLog = false;
            Hero.HearOfMineWar(answer["log"] as JsonArray ?? []);
            App.Windows.Changed();
            App.Scene.Post(() => answered(answer));
        }, () => App.Scene.Post(failed), any: true);
    }
}
