using System.Text.Json.Nodes;

namespace Gloamhold;

// The hero's log of the war, with his rewards. It is in his save, so that each reward is paid exactly once.
public partial class MineWar
{
    const int _MaxLogCount = 10;

    /// <summary>The last events, the oldest first.</summary>
    public virtual List<MineWarLog> Log => Hero._minewarlog;

    /// <summary>The number of the last log entry that the hero has got from the server, which then only sends later ones.</summary>
    protected virtual ref RandomData._UINT LastKnownEntry => ref Hero._mineWarKnown;

    public uint LastKnown => LastKnownEntry.data;

    /// <summary>True if the server has new log entries.</summary>
    public bool _hasLog { get; set; }

    /// <summary>The first log entry that the player must be told about; null if there is none.</summary>
    public MineWarLog? FirstUntoldEntry => Log.Find(entry => !entry._read && (TellsRepelledAttacks || entry._event != MineWarLog._logEvent.defence_success));

    /// <summary>True if the player is also told about attacks that the hero has repelled. If false, they only appear in the log.</summary>
    protected virtual bool TellsRepelledAttacks => false;

    /// <summary>Returns the currency for a kind of metal (1 for gold); 0 if there is no such kind.</summary>
    public static uint MetalOf(uint kind) => kind - 1 < Mine.Metals.Length ? Mine.Metals[kind - 1] : 0;

    public bool HasNews => _hasLog || HasUnreadLog();

    public bool HasUnreadLog() => Log.Exists(static entry => !entry._read);

    /// <summary>Returns how many attacks the hero has repelled in the mine that he took last, even if he has lost it since.</summary>
    public virtual int GetDefenceSuccessTimes() => GetDefenceSuccessTimes(
        Log.FindLast(static entry => entry.occupie && entry._event is MineWarLog._logEvent.occupy or MineWarLog._logEvent.challenge_success)?.time ?? 0);

    /// <summary>Returns how many attacks the hero has repelled since a server time.</summary>
    public int GetDefenceSuccessTimes(uint since) => Log.Count(entry => entry._event == MineWarLog._logEvent.defence_success && entry.time > since);

    /// <summary>Adds the server's new entries to the log.</summary>
    public void UnpackLog(JsonArray entries)
    {
        _hasLog = false;
        JsonObject[] news = [.. entries.OfType<JsonObject>().Where(entry => entry["id"].As(0u) > LastKnownEntry.data)];
        if (news.Length == 0)
            return;
        Log.AddRange(news.Select(MineWarLog.Read));
        LastKnownEntry.data = news.Max(static entry => entry["id"].As(0u));
        RemoveOldEntries();
        DataManager.Instance()._worldMineWarRankRefreshTime = 0; // the hero's place in the ranking may have changed
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Marks a log entry as read, and gives the hero its reward, even if that exceeds the limit of a store.</summary>
    public void CollectReward(MineWarLog entry)
    {
        if (entry._read)
            return;
        entry._read = true;
        if (entry.mineRemain > 0 && MetalOf(entry.outputtype) is not 0 and var metal)
        {
            if (metal == Resource.Gold)
                Hero.Did(Deed.WonMineWarGold, (uint)Math.Min(entry.mineRemain, uint.MaxValue));
            Hero.GetReward(metal, entry.mineRemain, nameof(MineWar), GainKind.Promised);
        }
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Removes old log entries, but none with a reward that is still to be paid.</summary>
    protected virtual void RemoveOldEntries()
    {
        while (Log.Count > _MaxLogCount && Log.FindIndex(static entry => entry._read || entry.mineRemain == 0) is >= 0 and var old)
            Log.RemoveAt(old);
    }
}
