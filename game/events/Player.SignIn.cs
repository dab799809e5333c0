using System.Text.Json.Nodes;
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// The gifts for each day on which the hero is played, and for days in a row. Each gift taken leaves a mark with a number made from its day.
public sealed partial class Player
{
    const uint SignInMark = 1; // which of a day's four marks says that the sign-in gift was taken

    /// <summary>The number of sign-in gifts that the hero has taken.</summary>
    [Saved] public RandomData._UINT _uLoginDaysRewardDays;

    public const uint DaysPerExtraGift = 5;
    const int DoubleGiftCycle = 5, DoubleGiftDay = 2;

    /// <summary>The number of daily gifts taken from the current set. After the last one a new set begins.</summary>
    public int SignedDays => (int)(_uLoginDaysRewardDays.data % CommonDefine._nLoginDayRewardMaxDay);

    /// <summary>True if the hero can take today's sign-in gift.</summary>
    public bool CanSignIn => !GameApplication.Instance.IsInGame && GameApplication.Instance.GetServerTime() != 0 && !HasSignedIn(Today);

    /// <summary>The current streak: the number of days in a row on which the hero has taken his gift. A missed day ends it.</summary>
    public uint SignedDaysInRow
    {
        get
        {
            uint next = HasSignedIn(Today) ? Today + 1 : Today, first = next;
            while (HasSignedIn(first - 1) && !IsMarked(StreakEndMarks + first - 1))
                first--;
            return next - first;
        }
    }

    /// <summary>The number of extra gifts taken for the current streak.</summary>
    public uint SignedSteps
    {
        get
        {
            uint steps = 0;
            while (steps < SignedDaysInRow / DaysPerExtraGift && IsMarked(StreakGiftMarks + DayOfStep(steps)))
                steps++;
            return steps;
        }
    }

    public bool CanTakeSignInStep => !GameApplication.Instance.IsInGame && SignedSteps < SignedDaysInRow / DaysPerExtraGift;

    /// <summary>Returns the VIP points that come with each day's gift.</summary>
    /// <param name="film">True if the player has watched a film to get more.</param>
    public uint GetSignInPoints(bool film = false) =>
        DataManager.Instance().GetGameConfig()._uLoginVipPoint * (film ? 2u : 1) + (uint)Math.Max(0, MathF.Round(_roleRight.GetAddVauleByType(eAETVIPPoint)));

    /// <summary>Returns the gift for a day of the set, from 0.</summary>
    /// <inheritdoc cref="GetSignInPoints"/>
    public CItemInfo GetSignInGift(int day, bool film = false)
    {
        var config = DataManager.Instance().GetGameConfig();
        int times = 1 + (IsVipOrSuperVip() && IsDoubleGiftDay(day) ? 1 : 0) + (film ? 1 : 0);
        return new(config._arrLoginRewardMixID[GiftTier, day], (int)config._arrLoginRewardMixCnt[GiftTier, day] * times);
    }

    /// <summary>True for the days on which heroes with VIP service get two gifts.</summary>
    public static bool IsDoubleGiftDay(int day) => day % DoubleGiftCycle == DoubleGiftDay;

    /// <summary>Returns the extra gift for 5, 10 or 15 days in a row.</summary>
    public CItemInfo GetSignInStep(int step)
    {
        var config = DataManager.Instance().GetGameConfig();
        return new(config._arrContinueLoginRewardMixID[GiftTier, step], (int)config._arrContinueLoginRewardMixCnt[GiftTier, step]);
    }

    /// <summary>Takes today's gift. Returns false if the hero has had it or his bag is too full.</summary>
    /// <inheritdoc cref="GetSignInPoints"/>
    public bool TakeSignInGift(bool film = false)
    {
        var gift = GetSignInGift(SignedDays, film);
        if (!CanSignIn || Refuses(gift))
            return false;
        TryMark(Today * QuartersPerDay + SignInMark);
        _uLoginDaysRewardDays.data++;
        TakeGift(gift, nameof(TakeSignInGift));
        GetReward(VipPoints, GetSignInPoints(film), nameof(TakeSignInGift), GainKind.Promised, shows: false);
        return true;
    }

    /// <summary>Takes the next extra gift for days in a row. The last one begins a new streak, which keeps the surplus days.</summary>
    public bool TakeSignInStep()
    {
        if (!CanTakeSignInStep || GetSignInStep((int)SignedSteps) is var gift && Refuses(gift))
            return false;
        uint day = DayOfStep(SignedSteps);
        if (SignedSteps + 1 == CommonDefine._nContinueLoginDayRewardMaxStep)
            TryMark(StreakEndMarks + day);
        TryMark(StreakGiftMarks + day);
        TakeGift(gift, nameof(TakeSignInStep));
        return true;
    }

    /// <summary>Converts an old save, which only counts the days in a row and the extra gifts taken, to today's marks.</summary>
    internal static JsonArray ConvertSignInStreak(uint lastDay, uint daysInRow, uint giftsTaken)
    {
        uint dayBefore = lastDay - Math.Min(daysInRow, lastDay);
        var markNumbers = Enumerable.Range((int)dayBefore + 1, (int)(lastDay - dayBefore)).SelectMany(static day => new[] { (uint)day * QuartersPerDay, (uint)day * QuartersPerDay + SignInMark })
            .Concat(Enumerable.Range(1, (int)Math.Min(giftsTaken, CommonDefine._nContinueLoginDayRewardMaxStep)).Select(step => StreakGiftMarks + dayBefore + (uint)step * DaysPerExtraGift));
        return [.. markNumbers.GroupBy(static number => number / BitsPerEntry, static number => 1u << (int)(number % BitsPerEntry))
            .SelectMany(static marks => new[] { marks.Key.ToJsonText(), marks.Aggregate(static (all, one) => all | one).ToJsonText() })]; // for each group of 32 marks its number and its bits
    }

    static uint Today => Calendar.DayOf(GameApplication.Instance.GetServerTime());

    bool HasSignedIn(uint day) => IsMarked(day * QuartersPerDay + SignInMark);

    /// <summary>Returns the day of the current streak that earned an extra gift.</summary>
    uint DayOfStep(uint step) => (HasSignedIn(Today) ? Today : Today - 1) - SignedDaysInRow + (step + 1) * DaysPerExtraGift;

    /// <summary>The size of the gifts, 0 to 2, by the hero's deepest layer.</summary>
    int GiftTier => DataManager.Instance().GetGameConfig()._arrContinueLevelStep is var layers && GetMaxMapLev() >= layers[2] ? 2 : GetMaxMapLev() >= layers[1] ? 1 : 0;
}
