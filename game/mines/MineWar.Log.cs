using System.Text.Json.Nodes;

namespace Gloamhold;

// What has happened to him there, and what it brings. That is saved with him, so that nothing is paid twice or never.
public partial class MineWar
{
    const int _MaxLogCount = 10;

    /// <summary>The last things that happened, the oldest first.</summary>
    public virtual List<MineWarLog> Log => Hero._minewarlog;

    /// <summary>The world's last entry that he has.</summary>
    protected virtual ref RandomData._UINT Known => ref Hero._mineWarKnown;

    /// <summary>The number of that, for the world sends only later ones.</summary>
    public uint LastKnown => Known.data;

    /// <summary>The world has more to tell.</summary>
    public bool _hasLog { get; set; }

    /// <summary>The first thing of which he must be told.</summary>
    public MineWarLog? Untold => Log.Find(entry => !entry._read && (TellsDefence || entry._event != MineWarLog._logEvent.defence_success));

    /// <summary>He is told of attacks that he has held off. If not, they only stand in the log.</summary>
    protected virtual bool TellsDefence => false;

    /// <summary>What a kind of mine yields, as a currency; 0 if there is no such kind.</summary>
    public static uint MetalOf(uint kind) => kind - 1 < Mine.Metals.Length ? Mine.Metals[kind - 1] : 0;

    public bool HasNews => _hasLog || HasUnreadLog();

    public bool HasUnreadLog() => Log.Exists(static entry => !entry._read);

    /// <summary>Attacks that he has held off in the place that he has taken last, whether he still holds it or not.</summary>
    public virtual int GetDefenceSuccessTimes() => GetDefenceSuccessTimes(
        Log.FindLast(static entry => entry.occupie && entry._event is MineWarLog._logEvent.occupy or MineWarLog._logEvent.challenge_success)?.time ?? 0);

    /// <summary>Attacks that he has held off since then.</summary>
    public int GetDefenceSuccessTimes(uint since) => Log.Count(entry => entry._event == MineWarLog._logEvent.defence_success && entry.time > since);

    /// <summary>Takes in what the world tells, each entry once.</summary>
    public void UnpackLog(JsonArray told)
    {
        _hasLog = false;
        JsonObject[] news = [.. told.OfType<JsonObject>().Where(entry => entry["id"].As(0u) > Known.data)];
        if (news.Length == 0)
            return;
        Log.AddRange(news.Select(MineWarLog.Read));
        Known.data = news.Max(static entry => entry["id"].As(0u));
        ForgetOld();
        DataManager.Instance()._worldMineWarRankRefreshTime = 0; // he may stand elsewhere in it now
        DataManager.Instance().SaveUserData();
    }

    /// <summary>He has read it, and gets what it brings, even beyond what his own mine holds.</summary>
    public void Collect(MineWarLog entry)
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

    /// <summary>Shortens the log. What he is owed stays.</summary>
    protected virtual void ForgetOld()
    {
        while (Log.Count > _MaxLogCount && Log.FindIndex(static entry => entry._read || entry.mineRemain == 0) is >= 0 and var old)
            Log.RemoveAt(old);
    }
}
