/*
 * Lists the hero's saved builds, with a last row for buying another while that has a price.
 * FillRow fills a row and sets its buttons: "keep" overwrites the build with the hero's present
 * state, and "wear" changes to it. If the hero has changed since the current build was saved, a
 * question comes first and leads on to Wear or SaveAndWear. The window keeps no state of its own:
 * the builds are in Hero._arrSnapshot, and Hero._curSnapshot holds the index of the current one.
 */
namespace Gloamhold;

/// <summary>The window with the saved builds, where the hero can change to one of them.</summary>
public sealed class uiSnapshot : uiGameWnd
{
    static readonly TipLook _overwriteQuestion = new("@keepBuild", "@keepBuildReally", TipAnswer.YesOrNo, "@yes", "@no", IsLoss: true);
    static readonly TipLook _saveChangesQuestion = new("@builds", "@buildChanged", TipAnswer.YesOrNo, "@yes", "@no", IsOptional: true);
    static readonly TipLook _loseChangesQuestion = new("@builds", "@buildBack", TipAnswer.YesOrNo, "@yes", "@no", IsLoss: true);

    const float FrameHeight = 134, RowHeight = 188, MinHeight = 420, MaxHeight = 1000;

    readonly Widget _panel = null!;
    readonly ListView _builds = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () =>
        {
            // The count is the index after the last build, so each call adds one.
            Hero.KeepSnapshot(Hero._arrSnapshot.Count);
            Hero.KeepSnapshot(Hero._arrSnapshot.Count);
            Windows.Show<uiSnapshot>();
        }),
        ("changed", static () =>
        {
            Hero.KeepSnapshot(Hero._arrSnapshot.Count);
            Windows.Show<uiSnapshot>();
            Windows.Of<uiTip>().Ask(_saveChangesQuestion, words: Hero._arrSnapshot[0].Title);
        }),
    ];

    /// <summary>Saves the first build at once, because it is free.</summary>
    public override void Show()
    {
        base.Show();
        // The purchase is the last condition, so it is tried only with an empty list and a price
        // of 0. A price of null doesn't equal 0 and buys nothing.
        if (Hero._arrSnapshot.Count == 0 && Hero.PriceOfSnapshot == 0 && Hero.BuySnapshot())
            Windows.Changed();
    }

    public override void Refresh()
    {
        // A price of null means that no further build can be bought, so the extra row is left out.
        _builds.Count = Hero._arrSnapshot.Count + (Hero.PriceOfSnapshot is null ? 0 : 1);
        // Two builds and the buying row need 134 + 3 * 188 = 698. One row would give 322 and is
        // raised to 420; five would give 1074 and are cut to 1000.
        _panel.Height = Math.Clamp(FrameHeight + _builds.Count * RowHeight, MinHeight, MaxHeight);
    }

    protected override void OnLaidOut() => _builds.FillCell = FillRow;

    static void FillRow(int index, Widget cell)
    {
        bool more = index == Hero._arrSnapshot.Count;
        // Both kinds of row share one cell layout, so the parts are switched on as well as off, in
        // case the cell showed the other kind before.
        foreach (string part in new[] { "name", "rename", "pet", "artifact", "power", "gear", "keep", "wear" })
            cell[part].Active = !more;
        cell["more"].Active = more;
        cell.Skin = !more && Hero._curSnapshot.data == index ? "cardhot" : "card";
        if (more)
        {
            cell["more/price"].ShowPrice(Resource.Gems, Hero.PriceOfSnapshot ?? 0);
            ((Button)cell["more"]).Clicked = static () => Buy();
            return;
        }
        var build = Hero._arrSnapshot[index];
        // Stricter than the highlight above: while _changeSnapshot is set, the current build keeps
        // its "wear" button, so that the hero can go back to the saved state.
        bool worn = Hero._curSnapshot.data == index && !Hero._changeSnapshot;
        cell["name"].Text = build.Title;
        ((Button)cell["rename"]).Clicked = () => Windows.Of<uiSnapshotName>().Ask(build);
        // The worn build shows the hero's power as it is now, the others the number saved with
        // them.
        cell["power/txt"].Text = GameApplication.GetWholeTxt(worn ? Hero.GetFightVaule() : build._uFightVal);
        cell["pet"].Icon = build.Companion?._strIcon;
        var artifact = Hero._dicArtifacts.Values.FirstOrDefault(build.Carries);
        (cell["artifact"].Active, cell["artifact"].Icon) = (artifact?._data is not null, artifact?._data?._icon);
        // The cell is inactive without an artifact or its data, so a click finds both.
        cell["artifact"].Clicked = () => Windows.ShowArtifactDescInfo(artifact!._data!, artifact._order, artifact);
        // ToDictionary throws on a repeated key, so a build may hold only one piece for each slot.
        var gear = build.GetEquipment(Hero).ToDictionary(static piece => piece._itemData!._subType);
        // The position of a child is its slot number, so the order of the children in the layout
        // matters.
        foreach (var (slot, place) in cell["gear"].Children.OfType<Widget>().Index())
        {
            var piece = gear.GetValueOrDefault((uint)slot); // gear that the hero no longer has leaves its slot empty
            place.Skin = $"color{piece?.GetItemColorLev() ?? 0}";
            (place["icon"].Icon, place["icon"].Alpha) = piece is null ? (ItemSlots.PlaceholderIcon((uint)slot), ItemSlots.MissingAlpha) : (piece._itemData!._icon, 1);
            ((Button)place).Enabled = piece is not null;
            // An empty slot gets null, which also removes the handler of a piece shown there
            // before.
            place.Clicked = piece is null ? null : () => Windows.ShowItemDescInfo(build.WithSavedJewels(piece, Hero));
        }
        cell["keep"].Skin = Hero.HasChangedSince(index) ? "gold" : "slate";
        ((Button)cell["keep"]).Clicked = () =>
        {
            // Keeping the current build needs no question; any other would lose a different
            // set-up.
            if (Hero._curSnapshot.data == index)
                Keep(index);
            else
                Windows.Of<uiTip>().Ask(_overwriteQuestion, () => Keep(index));
        };
        var wear = (Button)cell["wear"];
        wear.Enabled = !worn;
        wear["txt"].Say(worn ? "@buildWorn" : "@wearBuild");
        wear.Clicked = () =>
        {
            // Read at the click, not when the row was filled. Say build 0 is current: without
            // changes, a click on row 2 wears it at once. With changes, row 2 asks whether to save
            // them into build 0 first, and row 0 asks whether to lose them.
            int now = (int)Hero._curSnapshot.data;
            if (!Hero.HasChangedSince(now))
                Wear(index);
            else if (now == index) // saving the changes first would overwrite the build that he goes back to
                Windows.Of<uiTip>().Ask(_loseChangesQuestion, () => Wear(index), words: Hero._arrSnapshot[now].Title);
            else
                Windows.Of<uiTip>().Ask(_saveChangesQuestion, () => SaveAndWear(index), () => Wear(index), words: Hero._arrSnapshot[now].Title);
        };
    }

    static void Buy()
    {
        int price = Hero.PriceOfSnapshot ?? 0;
        Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsUnlockSnapshot, static () => Hero.BuySnapshot(), price: price, words: price);
    }

    static void Keep(int index)
    {
        Hero.KeepSnapshot(index);
        Windows.HintText(Game.Texts.Format("90035", Hero._arrSnapshot[index].Title));
    }

    static void SaveAndWear(int index)
    {
        // Has to come before Wear, which replaces the state that is to be saved.
        Hero.KeepSnapshot((int)Hero._curSnapshot.data);
        Wear(index);
    }

    static void Wear(int index)
    {
        long before = Hero.GetFightVaule();
        // If this fails, no change of power is shown. If it succeeds with a missingText, the build
        // is worn, but that text takes the place of the usual message.
        if (!Hero.UseSnapshot(index, out string? missingText))
        {
            Windows.HintText("90030", bad: true);
            return;
        }
        if (missingText is null)
            Windows.HintText(Game.Texts.Format("90044", Hero._arrSnapshot[index].Title));
        else
            Windows.HintText(missingText, bad: true);
        Windows.Of<uiNotify>().ShowFightValueChange(before);
        // Checked after the change, so it concerns the build that the hero wears now.
        if (Hero.HasBetterJewels)
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsHasBetterGem, static () =>
            {
                // Measured anew, because the earlier value would count the change of build a
                // second time.
                long power = Hero.GetFightVaule();
                Hero.SetBetterJewels();
                Windows.HintText("90057");
                Windows.Of<uiNotify>().ShowFightValueChange(power);
            });
    }
}
