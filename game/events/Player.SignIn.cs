using System.Text.Json.Nodes;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// What he gets for each day on which he comes, and for many in a row.
public sealed partial class Player
{
    const uint SignIn = 1; // the quarter of a day that stands for it

    /// <summary>How many of the gifts for days that he came he has had.</summary>
    [Saved] public RandomData._UINT _uLoginDaysRewardDays;

    /// <summary>In a row, for each gift.</summary>
    public const uint DaysAStep = 5;
    const int FriendsEvery = 5, FriendsDay = 2;

    /// <summary>How much of the board of days he has had.</summary>
    public int SignedDays => (int)(_uLoginDaysRewardDays.data % CommonDefine._nLoginDayRewardMaxDay);

    /// <summary>Today's gift waits for him.</summary>
    public bool CanSignIn => !GameApplication.Instance.IsInGame && GameApplication.Instance.GetServerTime() != 0 && !Signed(Today);

    /// <summary>On so many days in a row he has taken his gift. A day without it ends that.</summary>
    public uint SignedInRow
    {
        get
        {
            uint next = Signed(Today) ? Today + 1 : Today, first = next;
            while (Signed(first - 1) && !Had(RowsEnd + first - 1))
                first--;
            return next - first;
        }
    }

    /// <summary>How many of the gifts for days in a row he has had.</summary>
    public uint SignedSteps
    {
        get
        {
            uint steps = 0;
            while (steps < SignedInRow / DaysAStep && Had(RowGifts + DayOfStep(steps)))
                steps++;
            return steps;
        }
    }

    public bool CanTakeSignInStep => !GameApplication.Instance.IsInGame && SignedSteps < SignedInRow / DaysAStep;

    /// <summary>The VIP points that come with each day's gift.</summary>
    /// <param name="film">He has watched a film for it.</param>
    public uint GetSignInPoints(bool film = false) =>
        DataManager.Instance().GetGameConfig()._uLoginVipPoint * (film ? 2u : 1) + (uint)Math.Max(0, MathF.Round(_roleRight.GetAddVauleByType(eAETVIPPoint)));

    /// <summary>The gift of a day of the board.</summary>
    /// <inheritdoc cref="GetSignInPoints"/>
    public CItemInfo GetSignInGift(int day, bool film = false)
    {
        var config = DataManager.Instance().GetGameConfig();
        int times = 1 + (IsVipOrSuperVip() && IsFriendsDay(day) ? 1 : 0) + (film ? 1 : 0);
        return new(config._arrLoginRewardMixID[Tier, day], (int)config._arrLoginRewardMixCnt[Tier, day] * times);
    }

    /// <summary>The town's friends get the gift of that day twice over.</summary>
    public static bool IsFriendsDay(int day) => day % FriendsEvery == FriendsDay;

    /// <summary>The gift for five, ten or fifteen days in a row.</summary>
    public CItemInfo GetSignInStep(int step)
    {
        var config = DataManager.Instance().GetGameConfig();
        return new(config._arrContinueLoginRewardMixID[Tier, step], (int)config._arrContinueLoginRewardMixCnt[Tier, step]);
    }

    /// <summary>Takes today's gift. False if he has had it, or has no room for it, which he is told.</summary>
    /// <inheritdoc cref="GetSignInPoints"/>
    public bool TakeSignInGift(bool film = false)
    {
        var gift = GetSignInGift(SignedDays, film);
        if (!CanSignIn || Refuses(gift))
            return false;
        IsFirst(Today * Quarters + SignIn);
        _uLoginDaysRewardDays.data++;
        TakeGift(gift, nameof(TakeSignInGift));
        GetReward(VipPoints, GetSignInPoints(film), nameof(TakeSignInGift), GainKind.Promised, shows: false);
        return true;
    }

    /// <summary>Takes the next gift for days in a row. The last one begins them anew, with the days that are more.</summary>
    public bool TakeSignInStep()
    {
        if (!CanTakeSignInStep || GetSignInStep((int)SignedSteps) is var gift && Refuses(gift))
            return false;
        uint day = DayOfStep(SignedSteps);
        if (SignedSteps + 1 == CommonDefine._nContinueLoginDayRewardMaxStep)
            IsFirst(RowsEnd + day);
        IsFirst(RowGifts + day);
        TakeGift(gift, nameof(TakeSignInStep));
        return true;
    }

    /// <summary>What older builds only counted, as a save tells it now: so many days in a row on which he took his gift, and how many gifts for them he has had.</summary>
    internal static JsonArray SignedRow(uint last, uint days, uint steps)
    {
        uint before = last - Math.Min(days, last);
        var quarters = Enumerable.Range((int)before + 1, (int)(last - before)).SelectMany(static day => new[] { (uint)day * Quarters, (uint)day * Quarters + SignIn })
            .Concat(Enumerable.Range(1, (int)Math.Min(steps, CommonDefine._nContinueLoginDayRewardMaxStep)).Select(step => RowGifts + before + (uint)step * DaysAStep));
        return [.. quarters.GroupBy(static quarter => quarter / Bits, static quarter => 1u << (int)(quarter % Bits))
            .SelectMany(static marks => new[] { marks.Key.Digits(), marks.Aggregate(static (all, one) => all | one).Digits() })];
    }

    static uint Today => Calendar.DayOf(GameApplication.Instance.GetServerTime());

    bool Signed(uint day) => Had(day * Quarters + SignIn);

    /// <summary>The day of his row on which he earned a gift for it.</summary>
    uint DayOfStep(uint step) => (Signed(Today) ? Today : Today - 1) - SignedInRow + (step + 1) * DaysAStep;

    /// <summary>Who has been deeper gets more.</summary>
    int Tier => DataManager.Instance().GetGameConfig()._arrContinueLevelStep is var layers && GetMaxMapLev() >= layers[2] ? 2 : GetMaxMapLev() >= layers[1] ? 1 : 0;
}
