/*
 * Lists console commands that put counters, store periods, limited offers and lesson flags back to
 * a chosen state. Each entry pairs its word with a static lambda that gets the hero and the typed
 * line, and many write the hero's fields directly. Commands that share steps go through the
 * helpers below the list. A missing or malformed number makes CommandLine.Number throw before the
 * command has changed anything.
 */
using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// Commands that reset limits, offers and lessons.
public static partial class Commands
{
    /// <summary>
    /// The array is built anew at each read; the lambdas are static and capture nothing, so the
    /// copies behave alike.
    /// </summary>
    static Command[] Days =>
    [
        new("RESETTIMEEVENT", "", static (hero, _) =>
        {
            hero.RenewAllowances();
            hero._arrCallShopItem.Clear();
        }),
        new("ResetShopRefreshTime", "", static (hero, _) => hero._nFreeShopFreetime.data = (int)hero.GetRoleRight().GetAddVauleByType(eAETFreeFreshShop)),
        new("ResetFreeSlotTime", "", static (hero, _) => hero._uFreeSlotTimes.data = (uint)Math.Max(0, hero.GetRoleRight().GetAddVauleByType(eAETFreeFreshSlot))),
        new("ResetFreeRefreshShopTime", "", static (hero, _) => hero._nShopRefreshVideoNum.data = GameSwitch._nShopVideoNum),
        new("ResetFreeMonsterCardVideoTimes", "", static (hero, _) => hero._nMonstCardVideoNum.data = GameSwitch._nMonsterCardVideoNum),
        new("ResetDeadReviveTimes", "", static (hero, _) => hero._nDeadReviveVideoNum.data = GameSwitch._nDeadVideoNum),
        new("ResetRaidVideoTimes", "", static (hero, _) => hero._nRaidTimeVideoNum.data = GameSwitch._nRaidTimeNum),
        new("ResetPvpRefreshTimes", "", static (hero, _) => hero._uLastFlashPVPTargetListTime.data = 0),
        new("ResetGetShopItmeTime", "", static (hero, _) => hero._nShopGetItemNum.data = GameSwitch._nGetShopItemNum),
        new("ResetSlotRereshTimes", "", static (hero, _) => (hero._nSlotRefreshTime.data, hero._adSlotTimes.data) = (GameSwitch._nSlotRefreshTime, GameSwitch._adSlotTimes)),
        new("ResetCallSlotVideoTime", "", static (hero, _) => hero._nCallSlotVideoTime.data = GameSwitch._nCallSlotVideoTime),
        new("ResetArtifactSlotTime", "", static (hero, _) => hero._nArtifactSlotTime.data = GameSwitch._nArtifactSlotTime),
        new("ResetCallSlotTime", "", static (hero, _) =>
        {
            hero._nCallSlotTime.data = GameSwitch._nCallSlotTime;
            hero._arrCallShopItem.Clear();
        }),
        new("ResetSlotAndShopRefreshTimes", "", static (hero, _) => ResetRefreshes(hero)),
        new("RESETREFRESHTIMES", "", static (hero, _) => ResetRefreshes(hero)),
        new("RESETDIALY", "", static (hero, _) => hero.GetDialyTask().RefreshTask()),
        new("RESETTRAINPVE", "", static (hero, _) => hero._trainPveLv.data = 0),
        new("RESETMAXPOWER", "", static (hero, _) => hero._uMaxFightValue.data = 0),
        new("RESETMAPEQUIP", "", static (hero, _) => hero._mapEquip.data = 0),
        new("REDPACK", "", static (hero, _) => hero.RefillRedPacks()),
        new("CLEAREXPTIME", "", static (hero, _) => hero._uDoubleEXPTime.data = 0),

        // The store's offers, which grow and shrink with the hero's purchases.
        new("SETDAYREFRESHTIME", "time", static (hero, line) => SetPeriodStart(ref hero._uDayRefreshTime, line)),
        new("SETWEEKREFRESHTIME", "time", static (hero, line) => SetPeriodStart(ref hero._uWeekRefreshTime, line)),
        new("SETMONTHREFRESHTIME", "time", static (hero, line) => SetPeriodStart(ref hero._uMonthRefreshTime, line)),
        new("UPDATEDAY", "", static (hero, _) => RestartPeriod(hero, ref hero._uDayRefreshTime)),
        new("UPDATEWEEK", "", static (hero, _) => RestartPeriod(hero, ref hero._uWeekRefreshTime)),
        new("UPDATEMONTH", "", static (hero, _) => RestartPeriod(hero, ref hero._uMonthRefreshTime)),
        new("SHOWALLGIFTBOX", "0|1", static (hero, line) =>
        {
            // Any positive number switches the flag on; a negative one throws, as a uint can't
            // hold it.
            Game._bShowAllGiftBox = line.Number<uint>() != 0;
            // Switching off clears all limited offers, not just those that switching on has added.
            if (!Game._bShowAllGiftBox)
                hero._dicLimitBoxInfo.Clear();
            else
                Data._arrGiftBoxData.FindAll(static box => box._uGiftType == eStoreType.eStoreLimit).ForEach(hero.AddLimitGiftBox);
        }),

        // Lessons and the story.
        new("CMHELP", "", static (hero, _) => hero._uLearnFlag = ulong.MaxValue),
        new("SETALLHELP", "", static (hero, _) => SetLessons(hero, ulong.MaxValue)),
        new("RESETHELP", "lesson", static (hero, line) =>
        {
            // Each lesson is one bit of a 64-bit mask: lesson 3 clears the bit worth 8 and leaves
            // the rest. Numbers from 64 on are ignored, because the shift uses only the lowest six
            // bits of its count, and 64 would clear lesson 0.
            if (line.Number<uint>() is < 64 and var lesson)
                SetLessons(hero, hero._uLearnFlag & ~(1ul << (int)lesson));
        }),
        new("RESETSTORY", "", static (_, _) => uiHome.GreetNewHero()),
    ];

    static void ResetRefreshes(Player hero)
    {
        // Each kind of refresh gets the same full allowance, whatever was left of it.
        for (int kind = 0; kind < hero._uRefreshTimes.Length; kind++)
            hero._uRefreshTimes[kind] = GameSwitch._uMaxRefreshTimes;
    }

    static void SetPeriodStart(ref RandomData._UINT period, CommandLine line)
    {
        // Typing 0 leaves the period as it is; RestartPeriod is the way to set it to 0.
        if (line.Number<uint>() is > 0 and var time)
            period.data = time;
    }

    /// <summary>
    /// Takes the field by reference, so that one helper serves day, week and month. The order
    /// matters: ResizeOffers must find the 0 already in place.
    /// </summary>
    static void RestartPeriod(Player hero, ref RandomData._UINT period)
    {
        period.data = 0; // so that a new period begins now
        hero.ResizeOffers();
    }

    static void SetLessons(Player hero, ulong lessons)
    {
        // The flags are saved at once here; CMHELP sets the same bits as SETALLHELP but does not
        // ask for a save.
        hero._uLearnFlag = lessons;
        Data.SaveUserData();
    }
}
