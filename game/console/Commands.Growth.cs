/*
 * Lists console commands that raise or undo the hero's progress, and that add or remove pets,
 * rides, skins, monster cards and mines. Where a method of Player does the whole job, the entry
 * just passes the number on. Entries that change statuses, rights, wings or the set of rides
 * themselves call CalaculatePlayerAttr last, so that the hero's attributes are worked out from the
 * new state.
 */
namespace Gloamhold;

// Commands for the hero's progress, and for his pets, rides, skins, cards and mines.
public static partial class Commands
{
    static Command[] Growth =>
    [
        new("ADDEXP", "count", static (hero, line) => hero.AddExp(line.Number<long>())),
        new("ADDDEXP", "seconds", static (hero, line) => hero.AddDoubleExpTime(line.Number<float>())),
        new("ADDHP", "count", static (hero, line) => hero.AddHp(line.Number<long>())),
        new("ADDMP", "count", static (hero, line) => hero.AddMp(line.Number<int>())),
        new("ADDSTATUS", "status", static (hero, line) =>
        {
            hero.GetRoleStatus().AddStatus(line.Number<uint>(), durationOverride: 0, unsaved: true, skillOwner: null);
            hero.CalaculatePlayerAttr();
        }),
        new("ADDEVERRIGHT", "right event", static (hero, line) =>
        {
            hero.GetRoleRight().AddRight(line.Number<uint>(), (_eRightEvent)line.Number<int>(2));
            hero.CalaculatePlayerAttr();
        }),
        new("DELEVERRIGHT", "right", static (hero, line) =>
        {
            hero.GetRoleRight().DelRight(line.Number<uint>());
            hero.CalaculatePlayerAttr();
        }),
        new("SETMAXLEV", "layer", SetDepth),
        new("SETMAXMAPLEV", "layer", SetDepth),
        new("UNLOCKWING", "level", static (hero, line) =>
        {
            // The wing is looked up with one star and corner level 0, the very state set below, so
            // an unknown level is refused before any field changes.
            if (Data.GetWingData(line.Number<uint>(), uStarLevel: 1, uCornLevel: 0) is null)
                throw new FormatException();
            (hero._uWingLevel, hero._uWingStars, hero._uCornerLevel, hero._idWingView) = (line.Number<uint>(), 1, 0, line.Number<uint>());
            hero.CalaculatePlayerAttr();
        }),

        new("ADDPET", "pet", static (hero, line) => hero.OnGetPet(line.Number<uint>())),
        new("ADDRIDE", "ride", static (hero, line) => hero.OnGetRide(line.Number<uint>())),
        new("DELRIDE", "", static (hero, _) =>
        {
            // He gets off before the rides are cleared, so that he is not left on a ride he no
            // longer has.
            hero.Mount(null);
            hero._dicRide.Clear();
            hero.CalaculatePlayerAttr();
        }),
        new("ADDSKIN", "skin", static (hero, line) => hero.OnGetSkin(line.Number<uint>(), shows: true)),
        new("DELSKIN", "skin", static (hero, line) =>
        {
            // A skin that the hero lacks ends the command here, so no rights are taken from him
            // for it.
            if (!hero._arrSkin.Remove(line.Number<uint>()))
                return;
            // The rights come from the skin's row; if there is no row, or it names no rights, the
            // loop has nothing to remove.
            foreach (uint right in Data.GetSkinData(line.Number<uint>())?._right ?? [])
                hero.GetRoleRight().DelRight(right);
            if (hero._curSkin == line.Number<uint>())
                hero.PutOn(null);
        }),

        new("UNLOCKCARD", "", static (hero, _) =>
        {
            foreach (var card in Data._ListMonsterCardData)
                hero.UnlockMonsterCard(card._uMonstChipID);
        }),
        new("GETALLCARD", "", static (hero, _) =>
        {
            foreach (var card in Data._ListMonsterCardData)
            {
                // The chips must be there before ComponseMonster is asked to make the card, so
                // each card gets the number in its row first.
                hero.AddMonsterChip(card._uMonstChipID, card._nMonstChipNum.data);
                hero.ComponseMonster(card._uMonstChipID);
            }
        }),
        new("UNGETALLCARD", "", static (hero, _) =>
        {
            // The list is copied first, since clearing it would lose the chip counts that are
            // given back below. LOCKCARD clears the same list without giving any back.
            CMonsterCardStatus[] cards = [.. hero._ListMansterCardStatus];
            hero._ListMansterCardStatus.Clear();
            foreach (var card in cards)
                hero.AddMonsterChip(card._uChipID, card._nChipNum);
        }),
        new("LOCKCARD", "", static (hero, _) => hero._ListMansterCardStatus.Clear()),

        new("UNLOCKALLMINE", "", static (hero, _) =>
        {
            foreach (var mine in hero.Mines)
                hero.OwnMine(hero.GetNextVein(mine.Type), (uint)mine.Type);
        }),
        new("ADDMINEWAR", "count", static (hero, line) => hero._mineChallenge.data = Math.Max(0, hero._mineChallenge.data + line.Number<int>())),
    ];

    /// <summary>
    /// Caps the layer at the configured maximum: if that were 500, typing 900 would give 500. A
    /// negative number throws while it is parsed.
    /// </summary>
    static void SetDepth(Player hero, CommandLine line) => hero.SetMaxMapLev(Math.Min(line.Number<uint>(), (uint)Data.GetGameConfig()._maxMapLevel));
}
