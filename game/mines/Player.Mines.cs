using System.Text.Json.Nodes;

namespace Gloamhold;

// His four mines, and the men who dig there.
public sealed partial class Player
{
    const uint FirstWonText = 1125;

    /// <summary>So often he has upgraded a mine.</summary>
    [Saved] public RandomData._UINT _uMineUpgradeCnt;

    /// <summary>What his mines have brought and he hasn't heard of.</summary>
    internal readonly Dictionary<uint, long> _dug = [];

    /// <summary>Miners who have no mine yet.</summary>
    [Saved] public RandomData._UINT _uMineWorkTotal;

    /// <summary>Gold, iron, copper and silver, in this order.</summary>
    public Mine[] Mines => field ??= [.. Enumerable.Range(0, (int)eMineType.eMineTypeMax).Select(type => new Mine(this, (eMineType)type))];

    /// <summary>A mine by its kind; null if there is none of it.</summary>
    public Mine? GetMine(uint type) => type < Mines.Length ? Mines[(int)type] : null;

    /// <summary>He has won the vein of that layer.</summary>
    public bool HasMineLevel(uint idMapLevel) => Mines.Any(mine => mine.HasLevelResources(idMapLevel));

    public void OwnMine(uint idMapLevel, uint type) => GetMine(type)?.OwnMine(idMapLevel);

    /// <summary>The first layer that has a vein which he hasn't won, of one kind or of any; 0 if he has them all.</summary>
    public uint GetNextVein(eMineType type = eMineType.eMineTypeMax)
    {
        for (uint layer = 1; layer <= DataManager.Instance().GetGameConfig()._maxMapLevel; layer++)
            if (new MapLevelConfig(layer).Mine is not eMineType.eMineTypeMax and var mine && (type == eMineType.eMineTypeMax || mine == type) && !HasMineLevel(layer))
                return layer;
        return 0;
    }

    public uint GetMineFieldTotal() => (uint)Mines.Sum(static mine => mine._uMineFieldAmount);

    /// <summary>Miners who wait for work.</summary>
    public uint GetMineTotalWorker() => _uMineWorkTotal.data;

    /// <summary>All miners, at work or not.</summary>
    public uint GetEmpolyWorkerTotal() => GetMineTotalWorker() + (uint)Mines.Sum(static mine => mine.GetWorker());

    /// <summary>All miners for whom there is work.</summary>
    public uint GetMinePlaces() => Math.Min((uint)Mines.Sum(static mine => mine.GetMaxWorker()), (uint)DataManager.Instance().GetGameConfig()._mineEmpolyWorkerMax.data);

    /// <summary>The gold that the next miner wants.</summary>
    public int GetWorkerPrice() =>
        DataManager.Instance().GetGameConfig()._arrMineworkerCostMoney is var prices && GetEmpolyWorkerTotal() < prices.Length ? prices[GetEmpolyWorkerTotal()] : 0;

    /// <summary>The same in gems. What is more than whole ones is let off, but nobody works for nothing.</summary>
    public long GetWorkerPriceInGems() => Math.Max(1, (long)((decimal)GemsForOne(Resource.Gold) * GetWorkerPrice()));

    /// <summary>Hires a miner. False if he has all that he may have, or can't pay.</summary>
    /// <param name="bOnekey">He gives gems for it, and keeps his gold.</param>
    public bool BuyMineWorker(bool bOnekey)
    {
        if (GetEmpolyWorkerTotal() >= DataManager.Instance().GetGameConfig()._mineEmpolyWorkerMax.data
            || !(bOnekey ? Pay(GetWorkerPriceInGems(), nameof(BuyMineWorker)) : Pay(Resource.Gold, GetWorkerPrice(), nameof(BuyMineWorker))))
            return false;
        _uMineWorkTotal.data++;
        Did(Deed.HiredMiner);
        return true;
    }

    /// <summary>Sends one who waits into a mine. False if nobody waits, or the mine has no place.</summary>
    public bool AssignMineWorker(uint type)
    {
        if (_uMineWorkTotal.data == 0 || GetMine(type)?.DoAssignWork(1) != true)
            return false;
        _uMineWorkTotal.data--;
        return true;
    }

    /// <summary>Calls one out of a mine.</summary>
    public bool UnassignMineWoker(uint type)
    {
        if (GetMine(type)?.DoAssignWork(-1) != true)
            return false;
        _uMineWorkTotal.data++;
        return true;
    }

    /// <summary>He has beaten who sat on a layer's vein: it is his now.</summary>
    internal void WinMine(uint layer, eMineType type)
    {
        if (GetMine((uint)type) is not { } mine || !mine.OwnMine(layer))
            return;
        Did(Deed.WonGoldMine + (int)type, what: layer);
        uiManager.Instance.HintText((FirstWonText + (uint)type).ToString());
    }

    /// <summary>Takes in what was dug, wherever he was meanwhile.</summary>
    internal void UpdateMines()
    {
        foreach (var mine in Mines)
        {
            var (level, before) = (mine.Level, mine.GetValue());
            if (mine.Update() == 0 && mine.Level == level)
                continue;
            uiManager.Instance.Changed();
            if (mine.GetValue() > before)
                _dug[mine.Metal] = _dug.GetValueOrDefault(mine.Metal) + mine.GetValue() - before;
        }
    }

    /// <summary>How much of a find he can keep. If a store is too full for all of it, he is told.</summary>
    long Keep(uint id, long count)
    {
        if (MineOf(id) is not { } mine || count <= mine.Room)
            return count;
        uiManager.Instance.HintText(GameApplication.Instance.Texts.Format(mine.CanUpdgrade() ? "@storeFull" : "@fullForGood", mine.Data!.getName()), bad: true);
        return mine.Room;
    }

    /// <summary>The mine that yields a currency, if one does.</summary>
    Mine? MineOf(uint id) => Array.Find(Mines, mine => mine.Metal == id);

    static SavedValue SavedMines() => new("mines",
        static hero => new JsonArray([.. hero.Mines.Select(static mine => mine.PackJsonData())]),
        static (hero, mines) =>
        {
            foreach (var mine in hero.Mines)
                mine.UnpackFromJsonData(List(mines).ElementAtOrDefault((int)mine.Type));
            uint most = (uint)DataManager.Instance().GetGameConfig()._mineEmpolyWorkerMax.data;
            if (hero.GetEmpolyWorkerTotal() <= most)
                return;
            hero._uMineWorkTotal.data = most; // nobody can hire as many: those whom he may keep wait for work again
            foreach (var mine in hero.Mines)
                mine.DoAssignWork(-(int)mine.GetWorker());
        }, Needed: true);
}
