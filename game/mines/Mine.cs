using System.Text.Json;
using System.Text.Json.Nodes;
using static Gloamhold.Calendar;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

/// <summary>One of the hero's four mines. Its store holds all that he owns of the mine's metal. The miners dig by the server's clock, even while the game is closed.</summary>
public sealed class Mine(Player hero, eMineType type)
{
    public const int StoreIndex = 3; // index in the saved array
    const int VeinCountIndex = 8;

    /// <summary>The currencies that the mines yield, by <see cref="eMineType"/>.</summary>
    public static readonly uint[] Metals = [Resource.Gold, Resource.Iron, Resource.Copper, Resource.Silver];

    readonly List<uint> _arrMineFieldLevel = [];
    RandomData._UINT _uLevel = 1u.Guarded(), _uWokers;
    double _dugFraction; // less than one piece, and not in the store yet

    public eMineType Type => type;

    /// <summary>The currency that this mine yields.</summary>
    public uint Metal { get; } = Metals[(int)type];

    public MineData? Data => DataManager.Instance().GetMineData(type);

    public uint Level => _uLevel.data;

    /// <summary>The server time at which the current upgrade ends; 0 if there is none.</summary>
    public uint _uLevelUpgradeFinishTime { get; private set; }

    /// <summary>The server time up to which the miners' work is in the store.</summary>
    public uint _uLastProductAddTime { get; private set; }

    /// <summary>The number of veins that the hero has won for this mine.</summary>
    public uint _uMineFieldAmount => (uint)_arrMineFieldLevel.Count;

    /// <summary>True if the mine has miners, but no room for what they dig.</summary>
    public bool IsFull => GetWorker() > 0 && StoreRoom == 0;

    public bool HasRoomForMiner => GetWorker() < GetMaxWorker();

    /// <summary>How much more the store can take. Without a table row for the mine there is no limit.</summary>
    public long StoreRoom => Data is null ? long.MaxValue : Math.Max(0, GetStoreValueMax() - GetValue());

    static uint Now => GameApplication.Instance.GetServerTime();

    static GameConfig Config => DataManager.Instance().GetGameConfig();

    /// <summary>Returns the amount in the store, which is all that the hero has of this metal.</summary>
    public long GetValue() => hero.GetPurse(Metal)!.Held;

    /// <summary>Puts as much into the store as it can take, or takes a negative amount out. Returns false if nothing changes.</summary>
    public bool AddValue(long val)
    {
        val = Math.Min(val, StoreRoom);
        if (val != 0)
            hero.GetPurse(Metal)!.Add(val);
        return val != 0;
    }

    public uint GetStoreValueMax() => GetStoreValueMax(Level);

    /// <summary>Returns the limit of the store on a level of the mine.</summary>
    public uint GetStoreValueMax(uint level)
    {
        if (Data is not { } data || level > data._arrMineMaxStoreValue.Length)
            return 0;
        return (uint)(AdvantageFactor(eAETAddGoldMineStoreMaxPercent, eAETAddAllMineStoreMaxPercent2) * data._arrMineMaxStoreValue[level - 1]
            * (1 + hero.GetRoleRight().GetAddVauleByType(eAETAddAllMineStoreMaxPercent)));
    }

    /// <summary>Returns the amount that one miner digs per minute, with all advantages.</summary>
    public float GetPerWorkPerMinuteProductValue() =>
        hero.GetRoleRight().Effect((Data?._fPerWorkPerMinuteProductValue ?? 0) * AdvantageFactor(eAETAddGoldProdcutPercent, eAETAllMineProdcutPercent2), eAETAllMineProdcutPercent);

    /// <summary>Returns the amount that all miners of this mine dig per hour.</summary>
    public long GetHourly() => (long)(GetPerWorkPerMinuteProductValue() * GetWorker() * 60);

    /// <summary>Returns the seconds until the store is full, in whole minutes; 0 if nobody digs, or if the store holds more than its limit.</summary>
    public uint GetFullNeedSeconds()
    {
        float perMinute = GetPerWorkPerMinuteProductValue() * GetWorker();
        long left = GetStoreValueMax() - GetValue();
        return perMinute > 0 && left >= 0 ? ((uint)Math.Min(left / perMinute, uint.MaxValue / Minute - 1) + 1) * Minute : 0;
    }

    public uint GetWorker() => Math.Min(_uWokers.data, GetMaxWorker());

    /// <summary>Returns how many miners have room in the veins.</summary>
    public uint GetMaxWorker() => _uMineFieldAmount * (uint)Config._nPerMineWokerNumber.data;

    /// <summary>Adds miners to the mine, or takes them out if the number is negative. Returns false if nothing changes.</summary>
    public bool DoAssignWork(int change)
    {
        uint before = GetWorker();
        _uWokers.data = (uint)Math.Clamp(before + change, 0, GetMaxWorker());
        if (before == 0)
            (_uLastProductAddTime, _dugFraction) = (Now, 0);
        return before != GetWorker();
    }

    public bool CanUpdgrade() => Level < CommonDefine._maxMineMaxLevel;

    /// <summary>Returns the price of the next upgrade in gold; 0 if none can begin now.</summary>
    public uint GetUpgradeNeedCoin() => CanUpdgrade() && _uLevelUpgradeFinishTime == 0 ? Data?._arrUpgradeNeedGold[Level - 1] ?? 0 : 0;

    /// <summary>Begins an upgrade.</summary>
    /// <param name="bOnekey">True to pay in gems instead of gold.</param>
    /// <returns>The price in gold if the hero can't pay; 0 if he can.</returns>
    public uint DoUpgrade(bool bOnekey)
    {
        uint price = GetUpgradeNeedCoin();
        if (price == 0 || Now == 0)
            return 0;
        if (!(bOnekey ? hero.Pay(Player.ValueInGems(Resource.Gold, price), nameof(DoUpgrade)) : hero.Pay(Resource.Gold, price, nameof(DoUpgrade))))
            return price;
        _uLevelUpgradeFinishTime = Now + Data!._arrUpgradeNeedTimeSec[Level - 1];
        hero._uMineUpgradeCnt.data++;
        return 0;
    }

    /// <summary>Ends an upgrade that is due, and stores what was dug since the last call. Returns the amount dug, even if not all of it had room.</summary>
    public uint Update()
    {
        uint now = Now;
        if (now == 0)
            return 0;
        FinishUpgrade(now);
        if (GetWorker() == 0)
            return 0;
        uint since = _uLastProductAddTime;
        if (since == 0 || since > now) // the work begins now, or the clock was set back
            since = _uLastProductAddTime = now;
        uint minutes = now / Minute - since / Minute;
        if (minutes == 0)
            return 0;
        _uLastProductAddTime = now;
        double dug = (double)GetPerWorkPerMinuteProductValue() * GetWorker() * minutes + _dugFraction;
        _dugFraction = dug % 1;
        uint wholePieces = (uint)Math.Min(dug, GetStoreValueMax()); // a year with a full store doesn't count as a year of work
        AddValue(wholePieces);
        if (type != eMineType.eMineGold && wholePieces > 0)
            hero.Did(Deed.MinedIron + (type - eMineType.eMineIron), wholePieces);
        return wholePieces;
    }

    /// <summary>True if the hero has won the vein of this layer for the mine.</summary>
    public bool HasLevelResources(uint layer) => _arrMineFieldLevel.Contains(layer);

    /// <summary>Adds the vein of a layer. Returns false if the mine has it already, or can't have more.</summary>
    public bool OwnMine(uint layer)
    {
        if (HasLevelResources(layer) || _arrMineFieldLevel.Count == CommonDefine._maxMinePointsAmount)
            return false;
        _arrMineFieldLevel.Add(layer);
        return true;
    }

    /// <summary>Returns the values for the save: level, end of the upgrade, miners, store, time of the last digging, three unused ones, and the veins.</summary>
    public JsonArray PackJsonData() =>
    [
        Level.ToJsonText(), _uLevelUpgradeFinishTime.ToJsonText(), GetWorker().ToJsonText(), GetValue().ToJsonText(), _uLastProductAddTime.ToJsonText(), "0", "", "0",
        _uMineFieldAmount.ToJsonText(), .. _arrMineFieldLevel.Select(static layer => layer.ToJsonText()),
    ];

    /// <summary>Loads the mine from a save. Some saves have only the first four values.</summary>
    /// <exception cref="JsonException">The amount in the store is missing.</exception>
    public void UnpackFromJsonData(JsonNode? data)
    {
        var saved = data as JsonArray ?? [];
        hero.GetPurse(Metal)!.Held = saved.ElementAtOrDefault(StoreIndex).TryAs(out long held) ? held : throw new JsonException("A mine's store is no number.");
        _arrMineFieldLevel.Clear();
        foreach (var layer in saved.Skip(VeinCountIndex + 1))
            if (layer.As(0u) is not 0 and var won)
                OwnMine(won);
        _uLevel.data = Math.Clamp(At(0), 1, CommonDefine._maxMineMaxLevel);
        (_uLevelUpgradeFinishTime, _uWokers.data, _uLastProductAddTime) = (At(1), Math.Min(At(2), GetMaxWorker()), At(4));

        uint At(int index) => saved.ElementAtOrDefault(index).As(0u);
    }

    void FinishUpgrade(uint now)
    {
        if (_uLevelUpgradeFinishTime == 0)
            return;
        if (now < _uLevelUpgradeFinishTime)
        {
            uint duration = Data?._arrUpgradeNeedTimeSec[Level - 1] ?? 0;
            _uLevelUpgradeFinishTime = Math.Min(_uLevelUpgradeFinishTime, now + duration); // if the clock was set back, the upgrade doesn't take longer
            return;
        }
        _uLevelUpgradeFinishTime = 0;
        _uLevel.data = Math.Min(Level + 1, CommonDefine._maxMineMaxLevel);
        hero.Did(Deed.UpgradedMine);
    }

    /// <summary>Returns 1 plus the advantages for this mine and for all mines. After <paramref name="ofGold"/> come the types for the other mines, in the order of <see cref="eMineType"/>.</summary>
    float AdvantageFactor(eAddonEffectType ofGold, eAddonEffectType ofAll) => 1 + hero.GetRoleRight().GetAddVauleByType(ofGold + (int)type) + hero.GetRoleRight().GetAddVauleByType(ofAll);
}
