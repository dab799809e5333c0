/*
 * Fills a card in two steps. FillCard writes the fixed fields, then gives a list a filler that
 * maps each row index onto three ranges in turn: base attributes, properties and extra lines.
 * GetExtraLines produces the last range, with the suit at its end. The number of rows that
 * FillCard returns is what SetCardHeight needs to size the card.
 */
namespace Gloamhold;

/// <summary>Fills the template "itemcard" with an item's details: its attributes and properties, its suit, and what prevents its use.</summary>
static class ItemCard
{
    const float LineHeight = 38, HeaderHeight = 150, BottomMargin = 24, DescriptionHeight = 76;
    /// <summary>
    /// Later suit steps use the ids that follow: step 0 reads text 1370, step 1 reads 1371.
    /// </summary>
    const uint FirstSuitStepText = 1370, UnknownPropertyText = 1617;
    const int MaxVisibleLines = 20;
    static readonly Colour _activeColour = Colour.Of(0xF5B82A), _inactiveColour = Colour.Of(0x98A2CC);

    /// <param name="owner">The hero who has the item; null if nobody does yet, which hides the properties of gear.</param>
    /// <param name="comparedItem">The item on the card beside this one. Both cards then have the same lines in the same order.</param>
    /// <param name="isAlternative">True if the item could replace the other one. Better and worse values then get a colour.</param>
    /// <returns>The number of lines.</returns>
    public static int FillCard(this Widget card, Item item, IPlayer? owner, Item? comparedItem, bool isAlternative = false)
    {
        // The item must have its table data, and so must a compared item; null would throw further
        // down.
        var data = item._itemData!;
        ((Slot)card["slot"]).Show(item, owner, worn: comparedItem is not null && !isAlternative);
        card["name"].ShowName(item);
        card["kind"].Text = data.getTypeName();
        string right = owner is not null && DataManager.Instance().GetRightData(item._uRightId) is { } known ? $"<color=#F5B82A>{Records.Text(known._descID)}</color>\n" : "";
        card["about"].Text = right + data.getDesc();
        card["power"].Active = data.isEquipment() && owner is not null;
        if (card["power"].Active) // a comparison leaves out jewels, because they move over to the gear that the hero puts on
            ShowPower(card["power"], comparedItem is null ? item._itemAttr : item._itemAttrNoGem, isAlternative && comparedItem is not null ? GameApplication.Instance.GetPlayer()!.PowerGainOf(item) : 0);
        // The kinds come from both items, so a row can stand for an attribute that only the other
        // item has.
        var (gives, before) = (data._attrBase, comparedItem?._itemData!._attrBase);
        eRoleAttr[] kinds = [.. AttributeLines.KindsOf(gives, before)];
        // Without an owner this is 0, and GetExtraLines adds placeholder rows for gear instead.
        int properties = data.isEquipment() && owner is not null ? (int)item.GetItemColorLev() : 0;
        // The array runs the iterator once, which gives a fixed count and lets the filler pick
        // rows by index.
        var more = GetExtraLines(owner, item, data).ToArray();
        var facts = card.Get<ListView>("facts");
        facts.FillCell = (index, line) =>
        {
            // With 3 attributes and 2 properties, index 4 gives property 1 and rest -1, the second
            // property; index 5 gives rest 0, the first extra line.
            int property = index - kinds.Length, rest = property - properties;
            (line["attr"].Active, line["property"].Active, line["more"].Active) = (property < 0, property >= 0 && rest < 0, rest >= 0);
            if (property < 0)
                AttributeLines.Fill(line["attr"], kinds[index], gives, isAlternative ? before : null);
            else if (rest < 0)
                line["property"].ShowProperty(item, property);
            else
                (line["more/icon"].Icon, line["more/txt"].Text, line["more/txt"].TextColour) = more[rest];
        };
        return facts.Count = kinds.Length + properties + more.Length;
    }

    /// <param name="buttonsHeight">The height of the buttons at the bottom.</param>
    public static void SetCardHeight(this Widget card, int lines, float buttonsHeight)
    {
        // Rows beyond the maximum add no height: 25 rows give 760, just as 20 do.
        float facts = Math.Min(lines, MaxVisibleLines) * LineHeight;
        card["facts"].Height = facts;
        card["about"].Position = card["about"].Position with { Y = BottomMargin + buttonsHeight };
        // 3 rows and buttons of 60 give 150 + 114 + 76 + 24 + 60 = 424.
        card.Height = HeaderHeight + facts + DescriptionHeight + BottomMargin + buttonsHeight;
    }

    static void ShowPower(Widget line, RoleAttr gives, long gain)
    {
        line["now"].Text = GameApplication.GetWholeTxt(IPlayer.CalaculateFightValue(gives, bEquipment: true));
        line.ShowGain(gain);
    }

    /// <summary>
    /// 2 and 4 show as a range; 4 and 4, or a least above the most, show only the most.
    /// </summary>
    static string PropertyCountText(uint least, uint most) => least < most
        ? GameApplication.Instance.Texts.Format("@propertiesToCome", least, most)
        : GameApplication.Instance.Texts.Format("@propertiesForSure", most);

    static IEnumerable<(string? Icon, string Text, Colour? Colour)> GetExtraLines(IPlayer? owner, Item item, ItemData data)
    {
        if (Player.IsWastedAtHome(data))
            yield return ("lantern", GameApplication.Instance.Texts["@onlyBelow"], _inactiveColour);
        if (item.IsPreview && data._uRandomAttrCntMax > 0)
            yield return ("recast", PropertyCountText(Math.Max(item.LeastProperties, data._uRandomAttrCntMin), data._uRandomAttrCntMax), null);
        // One row per colour level stands in for the properties that FillCard hides. Previews are
        // left out, as their properties are covered by the count above.
        if (owner is null && data.isEquipment() && !item.IsPreview)
            for (uint i = 0; i < item.GetItemColorLev(); i++)
                yield return ("a-unknown", Records.Text(UnknownPropertyText), null);
        if (item.GetEquipmentStrengthen(owner) is > 0 and var steps)
        {
            // Starts empty, so a step without table data still shows its number, just without
            // gains.
            var gains = new RoleAttr();
            DataManager.Instance().GetStrengthenData(data._subType, steps)?.AddTo(gains);
            yield return ("strengthen", $"+{steps}  {gains.ToIconText("  ")}", null);
        }
        if (item.GetEnchantmentGain(owner) is (var kind, > 0 and var more))
            yield return ("enchant", $"<icon={AttributeLines.IconOf((eRoleAttr)kind)}> {RoleAttr.GetGain((eRoleAttr)kind, more)}", null);
        if (item.HaveGem())
            yield return ("jewelset", JewelText.In(item), null);
        // Checks the player's own level, even if the owner is someone else. Reaching the limit is
        // enough: at limit 30, level 29 gets this row and level 30 doesn't.
        if (data.isEquipment() && GameApplication.Instance.GetPlayer()!.GetLevel() < data._uUseLimitLevel)
            yield return ("lock", $"{Records.Text(1221001)} {data._uUseLimitLevel}", SignalColours.Bad);
        if (item._uDisappearTime != 0)
            yield return ("clock", Records.Text(991022) + uiManager.GetLeaveTimeTxt24HourFormat(item._uDisappearTime), SignalColours.Bad);
        // Ends the whole iterator, so rows that don't concern suits must come before this.
        if (data._idSuit == 0)
            yield break;
        // Without an owner the suit counts as fully worn, so its steps appear in the active
        // colour.
        int whole = (int)UIEquipmentType.eEquipMax, worn = owner?.GetSuitCount(data._idSuit) ?? whole;
        foreach (var (i, count) in CommonDefine._arrSuitCount.Index())
        {
            if (DataManager.Instance().GetSuitData(data._idSuit, count) is not { } step || DataManager.Instance().GetRightData(step._idRight) is not { } gift)
                continue;
            // The heading appears once, above the first step, and takes its name from that step's
            // data.
            if (i == 0)
                yield return ("hero", owner is null ? step.Name : $"{step.Name} {worn}/{whole}", _activeColour);
            yield return (gift._icon, Records.Text(FirstSuitStepText + (uint)i) + Records.Text(gift._descID), worn >= count ? _activeColour : _inactiveColour);
        }
    }
}
