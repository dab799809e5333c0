namespace Gloamhold;

/// <summary>Shows artifacts in slots, and their attributes and advantages in lists.</summary>
static class ArtifactSlots
{
    const float InactiveAlpha = .5f;
    const int FirstAttributeNameId = 40090116;

    /// <summary>Shows an artifact or a kind of artifact in a slot. A click opens its description.</summary>
    /// <param name="colour">1 to 6; 0 for any colour.</param>
    /// <param name="own">The artifact; null to show only the kind.</param>
    public static void Show(this Slot slot, ArtifactData kind, uint colour, Artifact? own = null)
    {
        slot.Empty();
        (slot.Level, slot.Frame, slot.Picture) = ((int)colour, (int)colour, kind._icon);
        slot.Clicked = () => uiManager.Instance.ShowArtifactDescInfo(kind, colour, own);
        if (own is null || GameApplication.Instance.GetPlayer() is not { } hero || !hero._dicArtifacts.ContainsValue(own))
            return;
        slot.Mark("equitlock", own._isLocked);
        slot.Mark("new", own._isNew);
        slot.Mark("equip", own == hero._Artifact);
        slot.Mark("better", own != hero._Artifact && (hero._Artifact is not { } carried || Power(carried) < Power(own)));

        uint Power(Artifact artifact) => IPlayer.CalaculateFightValue(artifact.GetAttr(hero), bEquipment: true);
    }

    /// <summary>Fills a list of "trait" cells with the artifact's attributes: the value, its quality, and the bonus at this star and level.</summary>
    /// <param name="before">The attributes of the artifact that it would replace, to show the gain; null for no comparison.</param>
    public static void ShowTraits(this ListView lines, Artifact artifact, int star, int level, RoleAttr? before = null)
    {
        var gives = artifact.GetAttr(star, level);
        lines.FillCell = (i, line) =>
        {
            var kind = Artifact.KindOf(i);
            var colour = Item.GetItemColorLevColor((uint)artifact.GradeOf(i));
            line["icon"].Icon = AttributeLines.IconOf(kind);
            line["name"].Text = Records.Text((uint)(FirstAttributeNameId + i));
            (line["raw"].Text, line["raw"].TextColour) = (artifact.GetValue(i).ToString(), colour);
            ((ProgressBar)line["bar"]).Jump(artifact.GetValue(i) / 100f);
            line["val"].Text = "+" + GameApplication.GetWholeTxt((long)gives.GetValExt((uint)kind, 0));
            line.ShowGain(before is null ? 0 : (long)gives.GetValExt((uint)kind, 0) - (long)before.GetValExt((uint)kind, 0));
        };
        lines.Count = Artifact.AttributeCount;
    }

    /// <summary>Fills a list of "starperk" cells with the advantages of an artifact or its kind, and the stars that each needs.</summary>
    /// <param name="colour">The colour if there is no artifact yet, 1 to 6; 0 for any.</param>
    public static void ShowPerks(this ListView lines, ArtifactData kind, Artifact? artifact, int star, uint colour = 0)
    {
        var texts = GameApplication.Instance.Texts;
        uint[] needed = DataManager.Instance().GetGameConfig()._ArtifactRightActive;
        int[] shown = [.. Enumerable.Range(0, Artifact.RightCount).Where(i => artifact?.GetRightData(i) is not null || kind._arrRightRewiew.ElementAtOrDefault(i) != 0)];
        lines.FillCell = (index, line) =>
        {
            int i = shown[index];
            var right = artifact?.GetRightData(i);
            bool missing = artifact is not null ? right is null : colour != 0 && !kind.HasRight(colour, i);
            string text = right is null ? Records.Text(kind._arrRightRewiew[i]) : Records.Text(right._descID);
            line["txt"].Text = texts.Format("@labelled", texts.Format("40090125", i + 1) + (missing ? Records.Text(40090126) : ""), text);
            line["txt"].Alpha = missing || right is not null && star < (i < needed.Length ? needed[i] : int.MaxValue) ? InactiveAlpha : 1;
            line["lock"].Active = missing;
            line["star"].Active = !missing && i < needed.Length && star < needed[i];
            line["star/val"].Text = needed.ElementAtOrDefault(i).ToString();
        };
        lines.Count = shown.Length;
    }
}
