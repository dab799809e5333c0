using System.Text.Json.Nodes;
using Gloamhold.Engine;
using static Gloamhold.MineWarLog._logEvent;

namespace Gloamhold;

// What the war for the mines brings him.
public sealed partial class Player
{
    const int _MaxLogCount = 10;

    static readonly uint[] _warMetals = [Resource.Gold, Resource.Iron, Resource.Copper, Resource.Silver];

    /// <summary>The last things that happened to him there, the oldest first. They are saved with him, so that nothing is paid twice or never.</summary>
    [Saved("minewarlog")] public readonly List<MineWarLog> _minewarlog = [];

    /// <summary>The world's last entry that he has.</summary>
    [Saved("minewarknown")] public RandomData._UINT _mineWarKnown;

    /// <summary>What a kind of mine yields, as a currency; 0 if there is no such kind.</summary>
    public static uint WarMetal(uint kind) => kind - 1 < _warMetals.Length ? _warMetals[kind - 1] : 0;

    /// <summary>The first place that he has lost, or held to its end, and not been paid for yet.</summary>
    public MineWarLog? OwedByMineWar => _minewarlog.Find(static entry => !entry._read && entry._event is defence_fail or finish);

    public bool HasUnreadLog() => _minewarlog.Exists(static entry => !entry._read);

    /// <summary>Attacks held off since then.</summary>
    public int GetDefenceSuccessTimes(uint since) => _minewarlog.Count(entry => entry._event == defence_success && entry.time > since);

    /// <summary>Takes in what the world tells, each entry once.</summary>
    internal void HearOfMineWar(JsonArray told)
    {
        foreach (var entry in told.OfType<JsonObject>().Where(entry => entry["id"].As(0u) > _mineWarKnown.data).ToArray())
        {
            _mineWarKnown.data = entry["id"].As(0u);
            Remember(MineWarLog.Read(entry));
        }
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Notes what he did himself.</summary>
    internal void AddLocalLog(MineWarLog entry)
    {
        (entry.time, entry._read) = (GameApplication.Instance.GetServerTime(), true);
        Remember(entry);
    }

    /// <summary>He has read it, and gets what it brings.</summary>
    public void Collect(MineWarLog entry)
    {
        if (entry._read)
            return;
        entry._read = true;
        if (entry._event is defence_fail or finish)
            WinFromMineWar(entry.outputtype, entry.mineRemain);
        DataManager.Instance().SaveUserData();
    }

    /// <summary>A fight for a place is over, and the world has said what follows from it.</summary>
    /// <param name="holder">Whom he met; null for a monster.</param>
    /// <returns>What he gets, as currencies.</returns>
    public List<CItemInfo> EndMineFight(MineWar.Mine mine, string? holder, JsonObject answer)
    {
        var (won, reward, former) = (answer["res"].As(0) == 1, answer["reward"].As(0L), answer["oldReward"].As(0L));
        uint formerKind = answer["oldType"].As(0u);
        if (former > 0)
            AddLocalLog(new() { _event = finish, minetype = answer["oldSize"].As(0u), outputtype = formerKind, mineRemain = former, mineTake = answer["oldTime"].As(0L) });
        if (holder is not null || !won)
            AddLocalLog(new() { _event = won ? challenge_success : challenge_fail, attacker_name = holder ?? DataManager.Instance().GetMonsterData(DataManager.Instance()._mineWar?.Monster ?? 0)?.getName() ?? "", outputtype = mine.Kind, mineRemain = reward });
        if (answer["occupyRes"].As(0) == 1)
            AddLocalLog(new() { _event = occupy, minetype = (uint)mine.Size, outputtype = mine.Kind });
        WinFromMineWar(formerKind, former);
        WinFromMineWar(mine.Kind, reward);
        DataManager.Instance().SaveUserData();
        (uint Kind, long Amount)[] gains = [(mine.Kind, reward), (formerKind, former)];
        return [.. gains.Where(static gain => gain.Amount > 0).Select(static gain => new CItemInfo(WarMetal(gain.Kind), (int)Math.Min(gain.Amount, int.MaxValue)))];
    }

    /// <summary>Gives him what a place has brought, even beyond what his own mine holds.</summary>
    internal void WinFromMineWar(uint kind, long amount)
    {
        if (amount <= 0 || WarMetal(kind) is not (not 0 and var metal))
            return;
        if (metal == Resource.Gold)
            Did(Deed.WonMineWarGold, (uint)Math.Min(amount, uint.MaxValue));
        GetReward(metal, amount, nameof(WinFromMineWar), GainKind.Promised);
    }

    /// <summary>Keeps the last ones, and all that still owe him something.</summary>
    void Remember(MineWarLog entry)
    {
        _minewarlog.Add(entry);
        while (_minewarlog.Count > _MaxLogCount && _minewarlog.FindIndex(static old => old._read || old._event == defence_success) is >= 0 and var old)
            _minewarlog.RemoveAt(old);
    }
}
