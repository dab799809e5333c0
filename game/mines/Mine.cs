using System.Text.Json;
using System.Text.Json.Nodes;
using static Gloamhold.Calendar;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

/// <summary>
/// One of the hero's four mines. Its store is his purse for what it yields; what he finds beyond its limit is lost.
/// His miners dig by the server's clock, whether the game is open or not.
/// </summary>
public sealed class Mine(Player hero, eMineType type)
{
    public const int PlaceOfStore = 3; // in a save
    const int PlaceOfPoints = 8;

    /// <summary>What each of them yields, as a currency.</summary>
    public static readonly uint[] Metals = [Resource.Gold, Resource.Iron, Resource.Copper, Resource.Silver];

    readonly List<uint> _arrMineFieldLevel = [];
    RandomData._UINT _uLevel = 1u.Guarded(), _uWokers;
    double _crumbs; // less than one piece, dug but not stored yet

    public eMineType Type => type;

    /// <summary>What it yields, as a currency.</summary>
    public uint Metal { get; } = Metals[(int)type];

    public MineData? Data => DataManager.Instance().GetMineData(type);

    public uint Level => _uLevel.data;

    /// <summary>When the upgrade that goes on will be done; 0 if none does.</summary>
    public uint _uLevelUpgradeFinishTime { get; private set; }

    /// <summary>Until when what was dug is in the store.</summary>
    public uint _uLastProductAddTime { get; private set; }

    /// <summary>How many veins he has won for it on the layers.</summary>
    public uint _uMineFieldAmount => (uint)_arrMineFieldLevel.Count;

    /// <summary>It has men, and what they dig from now on is lost.</summary>
    public bool IsFull => GetWorker() > 0 && Room == 0;

    public bool HasPlace => GetWorker() < GetMaxWorker();

    /// <summary>How much more its store takes. As long as no table knows the mine, that is endless.</summary>
    public long Room => Data is null ? long.MaxValue : Math.Max(0, GetStoreValueMax() - GetValue());

    static uint Now => GameApplication.Instance.GetServerTime();

    static GameConfig Config => DataManager.Instance().GetGameConfig();

    /// <summary>What lies in the store: all that he has of it.</summary>
    public long GetValue() => hero.GetPurse(Metal)!.Held;

    /// <summary>Puts in what finds room, or takes out what is there. False if there is no room at all.</summary>
    public bool AddValue(long val)
    {
        val = Math.Min(val, Room);
        if (val != 0)
            hero.GetPurse(Metal)!.Add(val);
        return val != 0;
    }

    public uint GetStoreValueMax() => GetStoreValueMax(Level);

    /// <summary>The most that its store holds on a level.</summary>
    public uint GetStoreValueMax(uint level)
    {
        if (Data is not { } data || level > data._arrMineMaxStoreValue.Length)
            return 0;
        return (uint)(Share(eAETAddGoldMineStoreMaxPercent, eAETAddAllMineStoreMaxPercent2) * data._arrMineMaxStoreValue[level - 1]
            * (1 + hero.GetRoleRight().GetAddVauleByType(eAETAddAllMineStoreMaxPercent)));
    }

    /// <summary>What one miner digs in a minute, with all that helps him.</summary>
    public float GetPerWorkPerMinuteProductValue() =>
        hero.GetRoleRight().Effect((Data?._fPerWorkPerMinuteProductValue ?? 0) * Share(eAETAddGoldProdcutPercent, eAETAllMineProdcutPercent2), eAETAllMineProdcutPercent);

    /// <summary>What all of them dig in an hour.</summary>
    public long GetHourly() => (long)(GetPerWorkPerMinuteProductValue() * GetWorker() * 60);

    /// <summary>Seconds until something is lost, in whole minutes; 0 if nobody digs, or the store holds more than its limit.</summary>
    public uint GetFullNeedSeconds()
    {
        float each = GetPerWorkPerMinuteProductValue() * GetWorker();
        long left = GetStoreValueMax() - GetValue();
        return each > 0 && left >= 0 ? ((uint)Math.Min(left / each, uint.MaxValue / Minute - 1) + 1) * Minute : 0;
    }

    public uint GetWorker() => Math.Min(_uWokers.data, GetMaxWorker());

    /// <summary>Each vein has room for some men.</summary>
    public uint GetMaxWorker() => _uMineFieldAmount * (uint)Config._nPerMineWokerNumber.data;

    /// <summary>Sends so many men in, or out. False if nobody moved.</summary>
    public bool DoAssignWork(int change)
    {
        uint before = GetWorker();
        _uWokers.data = (uint)Math.Clamp(before + change, 0, GetMaxWorker());
        if (before == 0)
            (_uLastProductAddTime, _crumbs) = (Now, 0);
        return before != GetWorker();
    }

    public bool CanUpdgrade() => Level < CommonDefine._maxMineMaxLevel;

    /// <summary>The gold for the next upgrade; 0 if none can begin now.</summary>
    public uint GetUpgradeNeedCoin() => CanUpdgrade() && _uLevelUpgradeFinishTime == 0 ? Data?._arrUpgradeNeedGold[Level - 1] ?? 0 : 0;

    /// <summary>Begins an upgrade.</summary>
    /// <param name="bOnekey">He gives gems for it, and keeps his gold.</param>
    /// <returns>The price in gold, if he can't pay.</returns>
    public uint DoUpgrade(bool bOnekey)
    {
        uint price = GetUpgradeNeedCoin();
        if (price == 0 || Now == 0)
            return 0;
        if (!(bOnekey ? hero.Pay(Player.InGems(Resource.Gold, price), nameof(DoUpgrade)) : hero.Pay(Resource.Gold, price, nameof(DoUpgrade))))
            return price;
        _uLevelUpgradeFinishTime = Now + Data!._arrUpgradeNeedTimeSec[Level - 1];
        hero._uMineUpgradeCnt.data++;
        return 0;
    }

    /// <summary>Ends an upgrade that is due, and stores what was dug since the last time. Gives how much that was, even if not all of it found room.</summary>
    public uint Update()
    {
        uint now = Now;
        if (now == 0)
            return 0;
        FinishUpgrade(now);
        if (GetWorker() == 0)
            return 0;
        uint since = _uLastProductAddTime;
        if (since == 0 || since > now) // it begins, or the clock went back
            since = _uLastProductAddTime = now;
        uint minutes = now / Minute - since / Minute;
        if (minutes == 0)
            return 0;
        _uLastProductAddTime = now;
        double dug = (double)GetPerWorkPerMinuteProductValue() * GetWorker() * minutes + _crumbs;
        _crumbs = dug % 1;
        uint whole = (uint)Math.Min(dug, GetStoreValueMax()); // nobody digs on for a year when there is no room
        AddValue(whole);
        if (type != eMineType.eMineGold && whole > 0)
            hero.Did(Deed.MinedIron + (type - eMineType.eMineIron), whole);
        return whole;
    }

    /// <summary>He has won the vein of that layer for it.</summary>
    public bool HasLevelResources(uint level) => _arrMineFieldLevel.Contains(level);

    /// <summary>Adds the vein of a layer. False if he has it, or the mine can't grow any more.</summary>
    public bool OwnMine(uint level)
    {
        if (HasLevelResources(level) || _arrMineFieldLevel.Count == CommonDefine._maxMinePointsAmount)
            return false;
        _arrMineFieldLevel.Add(level);
        return true;
    }

    /// <summary>Its level, the end of its upgrade, its men, its store, the last digging, three places that say nothing yet, and its veins.</summary>
    public JsonArray PackJsonData() =>
    [
        Level.Digits(), _uLevelUpgradeFinishTime.Digits(), GetWorker().Digits(), GetValue().Digits(), _uLastProductAddTime.Digits(), "0", "", "0",
        _uMineFieldAmount.Digits(), .. _arrMineFieldLevel.Select(static level => level.Digits()),
    ];

    /// <summary>Becomes the mine of a save. Some tell only the first four values.</summary>
    /// <exception cref="JsonException">It doesn't tell what is in the store.</exception>
    public void UnpackFromJsonData(JsonNode? data)
    {
        var saved = data as JsonArray ?? [];
        hero.GetPurse(Metal)!.Held = saved.ElementAtOrDefault(PlaceOfStore).TryAs(out long held) ? held : throw new JsonException("A mine's store is no number.");
        _arrMineFieldLevel.Clear();
        foreach (var level in saved.Skip(PlaceOfPoints + 1))
            if (level.As(0u) is not 0 and var won)
                OwnMine(won);
        _uLevel.data = Math.Clamp(At(0), 1, CommonDefine._maxMineMaxLevel);
        (_uLevelUpgradeFinishTime, _uWokers.data, _uLastProductAddTime) = (At(1), Math.Min(At(2), GetMaxWorker()), At(4));

        uint At(int place) => saved.ElementAtOrDefault(place).As(0u);
    }

    void FinishUpgrade(uint now)
    {
        if (_uLevelUpgradeFinishTime == 0)
            return;
        if (now < _uLevelUpgradeFinishTime)
        {
            uint whole = Data?._arrUpgradeNeedTimeSec[Level - 1] ?? 0;
            _uLevelUpgradeFinishTime = Math.Min(_uLevelUpgradeFinishTime, now + whole); // the clock went back: it doesn't take longer for that
            return;
        }
        _uLevelUpgradeFinishTime = 0;
        _uLevel.data = Math.Min(Level + 1, CommonDefine._maxMineMaxLevel);
        hero.Did(Deed.UpgradedMine);
    }

    /// <summary>1 and what advantages add, for this kind of mine and for all. The kinds follow each other as the mines do.</summary>
    float Share(eAddonEffectType ofGold, eAddonEffectType ofAll) => 1 + hero.GetRoleRight().GetAddVauleByType(ofGold + (int)type) + hero.GetRoleRight().GetAddVauleByType(ofAll);
}
