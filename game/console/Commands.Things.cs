/*
 * Lists console commands that hand out or take away items, currencies, suits and artifacts, and
 * some that inspect or test them. Many go through Give, which calls GetReward with one shared
 * source and a GainKind, Promised unless the entry says Ordinary. Commands that rework gear or
 * artifacts in place recalculate the hero's attributes afterwards. ALLJEW and ARTIFACT give the
 * hero nothing and report through line.Answer instead.
 */
namespace Gloamhold;

// Commands that give and take items, currencies and artifacts.
public static partial class Commands
{
    static Command[] Things =>
    [
        new("ADDITEM", "item [count]", static (hero, line) => Give(hero, line.Number<uint>(), line.Number(2, 1L))),
        new("ADDREWARD", "reward [count]", static (hero, line) =>
        {
            // A third argument is refused here, whereas ADDITEM ignores it.
            if (line.Arguments.Length > 2)
                throw new FormatException();
            Give(hero, line.Number<uint>(), line.Number(2, 1L), GainKind.Ordinary);
        }),
        new("ADDGEM", "count", static (hero, line) => Give(hero, Resource.Gems, line.Number<long>())),
        new("ADDMONEY", "count", static (hero, line) => Give(hero, Resource.Gold, line.Number<long>())),
        new("ADDPETFOOD", "count", static (hero, line) => Give(hero, Resource.PetFood, line.Number<long>(), GainKind.Ordinary)),
        new("ADDPETBALL", "count to take", static (hero, line) => Give(hero, Resource.PetBalls, -Math.Abs(line.Number<int>()))),
        new("ADDRES", "count to take", static (hero, line) =>
        {
            // The number is an amount to take, whatever its sign: 5 and -5 both pass -5 to
            // GetReward, once for each metal.
            foreach (uint metal in (ReadOnlySpan<uint>)[Resource.Iron, Resource.Copper, Resource.Silver])
                Give(hero, metal, -Math.Abs(line.Number<int>()));
        }),
        new("ADDHYS", "count", static (hero, line) => Give(hero, Resource.Obsidian, line.Number<long>(), GainKind.Ordinary)),
        new("ADDVOUCHER", "count", static (hero, line) => Give(hero, Resource.Vouchers, line.Number<long>(), GainKind.Ordinary)),
        new("ADDRAID", "count", static (hero, line) => Give(hero, Resource.RaidTickets, line.Number<long>(), GainKind.Ordinary)),
        new("ADDSOUL", "count", static (hero, line) => hero.AddSoul(line.Number<long>())),
        new("ADDVIPPOINT", "points", static (hero, line) => Give(hero, Player.VipPoints, line.Number<uint>())),
        new("ADDSUIT", "suit", static (hero, line) => Data.GetSuits(line.Number<uint>()).ForEach(piece => Give(hero, piece, 1))),
        new("DROP", "table", static (hero, line) =>
        {
            // Emptied first, so that the window below shows just what this drop adds.
            hero._dropItems.Clear();
            hero.OnDropTable(line.Number<uint>(), tableFrom: "");
            Game.Windows.Of<uiGetTips>().ShowItems([.. hero._dropItems]);
        }),
        new("CLEARSTORE", "", static (hero, _) =>
        {
            // The store's slots are numbered after those of the bag, so place 0 is slot
            // _packageSize.
            for (uint place = 0; place < hero.GetStorePackageSize(); place++)
                hero.GetItemPackage().RemoveItemBySlot(CommonDefine._packageSize + place);
            hero.CleanupToStorepackage();
        }),
        new("SETRANDATTR", "attribute value|share", static (hero, line) =>
        {
            // A dot in the second argument makes it a share: 0.05 goes to the percent array, 5 to
            // the value array. The other array gets 0, so that a property does not keep an old
            // figure beside the new one.
            var (kind, value, isShare) = (line.Number<uint>(), line.Number<float>(2), line[2].Contains('.'));
            // Checked before the loop, so an attribute out of range leaves the gear untouched.
            if (kind >= (uint)eRoleAttr.eRAMax)
                throw new FormatException();
            foreach (var gear in hero.GetEquipPackage().Items.Where(static gear => !gear.IsEmpty))
            {
                for (int i = 0; i < Item.MaxProperties; i++)
                    if (gear.IsEquipmentRandomPropertyUnlock(i))
                        (gear._arrRandomType[i], gear._arrRandomVal[i], gear._arrRandomPercent[i]) = (kind, isShare ? 0 : value, isShare ? value : 0);
                // Each piece is worked out anew before the hero, whose attributes are recalculated
                // once after the loop.
                gear.ReCalaculateAttr(hero);
            }
            hero.CalaculatePlayerAttr();
        }),
        new("ALLJEW", "", static (hero, line) =>
        {
            var jewels = from jewel in Data._arrItemData
                         where jewel.isGem()
                         let count = hero.GetItemPackage().GetGemNumByID(jewel._id) + hero.GetTempPackage().GetGemNumByID(jewel._id) + hero.GetEquitGemNumByID(jewel._id)
                         where count > 0
                         select $"[{jewel._order}阶{jewel._star}星]{jewel.getName()}({jewel._id}):{count}";
            // The query runs here, once; the file and the answer both use its result.
            string[] all = [.. jewels];
            string file = DataFolder.File("allgem.txt");
            File.WriteAllText(file, string.Concat(all.Select(static jewel => jewel + "\r\n")));
            line.Answer = string.Join('\n', [.. all, file]);
        }),

        new("ADDARTIFACTGEM", "count", static (hero, line) => Give(hero, Resource.ArtifactGems, line.Number<long>(), GainKind.Ordinary)),
        new("ADDARTIFACT", "artifact colour", static (hero, line) => hero.OnGetArtifact(line.Number<uint>(), line.Number<uint>(2))),
        new("REMOVEARTIFACT", "", static (hero, _) =>
        {
            // Takes the artifact off before the collection is emptied, so that none stays mounted
            // that the hero no longer has.
            hero.MountArtifact(null);
            hero._dicArtifacts.Clear();
            hero.CalaculatePlayerAttr();
        }),
        new("RESETARTIFACT", "", static (hero, _) =>
        {
            hero._dicArtifactStar.Clear();
            hero.CalaculatePlayerAttr();
        }),
        new("ARTIFACT", "draws", static (_, line) => line.Answer = DrawArtifacts(line.Number<uint>())),
    ];

    static void Give(Player hero, uint id, long count, GainKind kind = GainKind.Promised) => hero.GetReward(id, count, RewardSource, kind);

    /// <summary>Draws artifacts without giving them, and returns how often each colour and each kind was drawn.</summary>
    static string DrawArtifacts(uint times)
    {
        ArtifactSlotData[] all = [.. Data._arrArtifactSlotData], guaranteedRows = [.. all.Where(static row => row._isSlot)];
        var drawn = new List<ArtifactSlotData>();
        for (uint draw = 1; draw <= times; draw++)
        {
            // With a guarantee every 10 draws, draws 10, 20 and 30 use only the guaranteed rows.
            // The first draw is ordinary even if the interval is 1, and an interval of 0 or a
            // table without such rows switches the guarantee off.
            bool isGuaranteed = draw > 1 && GameSwitch._nArtifactSlotMustGet is > 0 and var every && draw % every == 0 && guaranteedRows.Length > 0;
            if (WeightedChoice.Draw(isGuaranteed ? guaranteedRows : all, static row => row._right) is { _itemID: 0 } row) // other rows give an item, not an artifact
                drawn.Add(row);
        }
        // Draws that gave an item are left out, so the counts can add up to less than the number
        // of draws. Each remaining row counts once under its colour and once under its kind.
        return string.Join('\n',
        [
            .. drawn.CountBy(static row => row._artifactOrder).OrderBy(static colour => colour.Key).Select(static colour => $"colour {colour.Key}: {colour.Value}"),
            .. drawn.CountBy(static row => row._artifactID).OrderBy(static kind => kind.Key)
                .Select(static kind => $"{Data.GetArtifactData(kind.Key)?.GetName()} ({kind.Key}): {kind.Value}"),
        ]);
    }
}
