using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Tells all about a thing on a card of the template "itemcard": what it is and gives, what its suit brings, and what stands in the way.</summary>
static class ItemCard
{
    const float Line = 38, Head = 150, Foot = 24, Words = 76; // of the card's height
    const uint FirstStep = 1370; // texts
    const int Most = 20; // lines that are seen at once
    static readonly Colour _reached = Colour.Of(0xF5B82A), _ahead = Colour.Of(0x98A2CC);

    /// <summary>Writes the card.</summary>
    /// <param name="beside">What lies on the card beside it: then both have the same lines in the same order.</param>
    /// <param name="judged">It could take the other one's place, so what is better or worse about it has a colour.</param>
    /// <returns>How many lines it has.</returns>
    public static int Tell(this Widget card, Item item, Item? beside, bool judged = false)
    {
        var data = item._itemData!;
        var slot = (Slot)card["slot"];
        var hero = GameApplication.Instance.GetPlayer()!;
        bool his = hero.GetEquipPackage().PlaceOf(item) >= 0 || hero.GetItemPackage().PlaceOf(item) >= 0;
        slot.Show(item, his ? hero : null, worn: beside is not null && !judged);
        card["name"].ShowName(item);
        card["kind"].Text = data.getTypeName();
        string right = !item.IsPromise && DataManager.Instance().GetRightData(item._uRightId) is { } known ? $"<color=#F5B82A>{Records.Text(known._descID)}</color>\n" : "";
        card["about"].Text = right + data.getDesc();
        card["power"].Active = data.isEquipment();
        var (gives, before) = data.isGem() ? (data._attrBase, null)
            : beside is null ? (item._itemAttr, null) : (item._itemAttrNoGem, beside._itemAttrNoGem); // the jewels move over to whichever he wears
        if (data.isEquipment())
            ShowPower(card["power"], gives, judged ? before : null);
        eRoleAttr[] kinds = [.. AttributeLines.KindsOf(gives, before)];
        var more = More(hero, item, data).ToArray();
        var facts = card.Get<ListView>("facts");
        facts.FillCell = (index, line) =>
        {
            bool isGift = index < kinds.Length;
            (line["attr"].Active, line["more"].Active) = (isGift, !isGift);
            if (isGift)
                ShowGift(line["attr"], kinds[index]);
            else
                (line["more/icon"].Icon, line["more/txt"].Text, line["more/txt"].TextColour) = (more[index - kinds.Length].Icon, more[index - kinds.Length].Text, more[index - kinds.Length].Colour);
        };
        return facts.Count = kinds.Length + more.Length;

        // What its properties raise has the colour that they give it.
        void ShowGift(Widget line, eRoleAttr kind)
        {
            AttributeLines.Fill(line, kind, gives, judged ? before : null);
            var rolled = kind == eRoleAttr.eRAAttackMaxVal ? eRoleAttr.eRAAttackVal : kind; // the range counts it in
            line["name"].TextColour = item.HasProperty(rolled) ? card["name"].TextColour : null;
        }
    }

    /// <summary>Makes it as high as its lines need.</summary>
    /// <param name="hands">The room below for what can be done with it.</param>
    public static void Stretch(this Widget card, int lines, float hands)
    {
        float facts = Math.Min(lines, Most) * Line;
        card["facts"].Height = facts;
        card["about"].Position = card["about"].Position with { Y = Foot + hands };
        card.Height = Head + facts + Words + Foot + hands;
    }

    static void ShowPower(Widget line, RoleAttr gives, RoleAttr? before)
    {
        long power = IPlayer.CalaculateFightValue(gives, true);
        line["now"].Text = GameApplication.GetWholeTxt(power);
        line.ShowGain(before is null ? 0 : power - IPlayer.CalaculateFightValue(before, true));
    }

    static IEnumerable<(string? Icon, string Text, Colour? Colour)> More(Player hero, Item item, ItemData data)
    {
        if (Player.IsForLater(data))
            yield return ("lantern", GameApplication.Instance.Texts["@onlyBelow"], _ahead);
        if (item.IsPromise && data._uRandomAttrCntMax > 0)
            yield return ("recast", GameApplication.Instance.Texts.Format("@propertiesToCome", data._uRandomAttrCntMin, data._uRandomAttrCntMax), null);
        if (item.HaveGem())
            yield return ("jewelset", JewelText.In(item), null);
        if (data.isEquipment() && hero.GetLevel() < data._uUseLimitLevel)
            yield return ("lock", $"{Records.Text(1221001)} {data._uUseLimitLevel}", Ink.Bad);
        if (item._uDisappearTime != 0)
            yield return ("clock", Records.Text(991022) + uiManager.GetLeaveTimeTxt(item._uDisappearTime), Ink.Bad);
        if (data._idSuit == 0)
            yield break;
        int worn = hero.GetSuitCount(data._idSuit);
        foreach (var (i, count) in CommonDefine._arrSuitCount.Index())
        {
            if (DataManager.Instance().GetSuitData(data._idSuit, count) is not { } step || DataManager.Instance().GetRightData(step._idRight) is not { } gift)
                continue;
            if (i == 0)
                yield return ("hero", $"{step.Name} {worn}/{(int)UIEquipmentType.eEquipMax}", _reached);
            yield return (gift._icon, Records.Text(FirstStep + (uint)i) + Records.Text(gift._descID), worn >= count ? _reached : _ahead);
        }
    }
}
