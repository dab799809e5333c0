using System.Text.Json.Nodes;

namespace Gloamhold;

public sealed partial class Player
{
    const uint FirstVeinWonText = 1125;

    [Saved] public RandomData._UINT _uMineUpgradeCnt;

    /// <summary>The amounts that the mines have dug and the player hasn't been told about, by currency.</summary>
    internal readonly Dictionary<uint, long> _untoldYields = [];

    /// <summary>The number of miners who aren't in a mine.</summary>
    [Saved] public RandomData._UINT _uMineWorkTotal;

    /// <summary>The hero's mines, by <see cref="eMineType"/>.</summary>
    public Mine[] Mines => field ??= [.. Enumerable.Range(0, (int)eMineType.eMineTypeMax).Select(type => new Mine(this, (eMineType)type))];

    /// <summary>Returns the mine of a kind; null if there is none.</summary>
    public Mine? GetMine(uint type) => type < Mines.Length ? Mines[(int)type] : null;

    /// <summary>True if the hero has won the vein of this layer.</summary>
    public bool HasMineLevel(uint idMapLevel) => Mines.Any(mine => mine.HasLevelResources(idMapLevel));

    public void OwnMine(uint idMapLevel, uint type) => GetMine(type)?.OwnMine(idMapLevel);

    /// <summary>Returns the first layer with a vein that the hero hasn't won, of one kind or of any; 0 if there is none.</summary>
    public uint GetNextVein(eMineType type = eMineType.eMineTypeMax)
    {
        for (uint layer = 1; layer <= DataManager.Instance().GetGameConfig()._maxMapLevel; layer++)
            if (new MapLevelConfig(layer).Mine is not eMineType.eMineTypeMax and var mine && (type == eMineType.eMineTypeMax || mine == type) && !HasMineLevel(layer))
                return layer;
        return 0;
    }

    public uint GetMineFieldTotal() => (uint)Mines.Sum(static mine => mine._uMineFieldAmount);

    /// <summary>Returns the number of miners who aren't in a mine.</summary>
    public uint GetMineTotalWorker() => _uMineWorkTotal.data;

    /// <summary>Returns the number of all miners, in a mine or not.</summary>
    public uint GetEmpolyWorkerTotal() => GetMineTotalWorker() + (uint)Mines.Sum(static mine => mine.GetWorker());

    /// <summary>Returns how many miners can have work: as many as the veins take and the hero may hire.</summary>
    public uint GetMinePlaces() => Math.Min((uint)Mines.Sum(static mine => mine.GetMaxWorker()), (uint)DataManager.Instance().GetGameConfig()._mineEmpolyWorkerMax.data);

    /// <summary>Returns the price of the next miner in gold.</summary>
    public int GetWorkerPrice() =>
        DataManager.Instance().GetGameConfig()._arrMineworkerCostMoney is var prices && GetEmpolyWorkerTotal() < prices.Length ? prices[GetEmpolyWorkerTotal()] : 0;

    /// <summary>Returns the price of the next miner in gems, rounded down, but at least 1.</summary>
    public long GetWorkerPriceInGems() => Math.Max(1, (long)((decimal)GemsForOne(Resource.Gold) * GetWorkerPrice()));

    /// <summary>Hires a miner. Returns false if the hero can't have more, or can't pay.</summary>
    /// <param name="bOnekey">True to pay in gems instead of gold.</param>
    public bool BuyMineWorker(bool bOnekey)
    {
        if (GetEmpolyWorkerTotal() >= DataManager.Instance().GetGameConfig()._mineEmpolyWorkerMax.data
            || !(bOnekey ? Pay(GetWorkerPriceInGems(), nameof(BuyMineWorker)) : Pay(Resource.Gold, GetWorkerPrice(), nameof(BuyMineWorker))))
            return false;
        _uMineWorkTotal.data++;
        Did(Deed.HiredMiner);
        return true;
    }

    /// <summary>Sends a free miner into a mine. Returns false if there is none, or if the mine has no room.</summary>
    public bool AssignMineWorker(uint type)
    {
        if (_uMineWorkTotal.data == 0 || GetMine(type)?.DoAssignWork(1) != true)
            return false;
        _uMineWorkTotal.data--;
        return true;
    }

    /// <summary>Takes a miner out of a mine. Returns false if it has none.</summary>
    public bool UnassignMineWoker(uint type)
    {
        if (GetMine(type)?.DoAssignWork(-1) != true)
            return false;
        _uMineWorkTotal.data++;
        return true;
    }

    /// <summary>Gives the hero the vein of a layer when he has beaten its guard.</summary>
    internal void WinMine(uint layer, eMineType type)
    {
        if (GetMine((uint)type) is not { } mine || !mine.OwnMine(layer))
            return;
        Did(Deed.WonGoldMine + (int)type, what: layer);
        uiManager.Instance.HintText((FirstVeinWonText + (uint)type).ToString());
    }

    /// <summary>Stores what the miners have dug since the last call.</summary>
    internal void UpdateMines()
    {
        foreach (var mine in Mines)
        {
            var (level, before) = (mine.Level, mine.GetValue());
            if (mine.Update() == 0 && mine.Level == level)
                continue;
            uiManager.Instance.Changed();
            if (mine.GetValue() > before)
                _untoldYields[mine.Metal] = _untoldYields.GetValueOrDefault(mine.Metal) + mine.GetValue() - before;
        }
    }

    /// <summary>Returns how much of a find the hero can keep. If a mine's store has no room for all of it, the player is told, but only once on each layer.</summary>
    long FitIntoStore(uint id, long count)
    {
        if (MineOf(id) is not { } mine || count <= mine.StoreRoom)
            return count;
        if (GameApplication.Instance.GetGameMap()?.ToldFullStores.Add(id) != false)
            uiManager.Instance.HintText(GameApplication.Instance.Texts.Format(mine.CanUpdgrade() ? "@storeFull" : "@fullForGood", mine.Data!.getName()), bad: true);
        return mine.StoreRoom;
    }

    /// <summary>Returns the mine that yields a currency; null if there is none.</summary>
    Mine? MineOf(uint id) => Array.Find(Mines, mine => mine.Metal == id);

    static SavedValue SavedMines() => new("mines",
        static hero => new JsonArray([.. hero.Mines.Select(static mine => mine.PackJsonData())]),
        static (hero, mines) =>
        {
            foreach (var mine in hero.Mines)
                mine.UnpackFromJsonData(List(mines).ElementAtOrDefault((int)mine.Type));
            uint maxMiners = (uint)DataManager.Instance().GetGameConfig()._mineEmpolyWorkerMax.data;
            if (hero.GetEmpolyWorkerTotal() <= maxMiners)
                return;
            hero._uMineWorkTotal.data = maxMiners; // an old save may have more miners than can be hired: it keeps the maximum, all of them outside the mines
            foreach (var mine in hero.Mines)
                mine.DoAssignWork(-(int)mine.GetWorker());
        }, Needed: true);
}
