/*
 * Turns loose jewels into better ones along two routes: a jewel for which Fusion.Of finds fusions
 * is fused with a chosen partner, otherwise it merges with its own kind. Clicks on jewels and
 * partners only set _jewel, _fusionIndex and _isPartnerChosen, from which Refresh draws the
 * window. The buttons hand the selection to Hero.FuseJewels or Hero.MergeJewels, which check the
 * stock again and pay; on success Celebrate makes the player choose a partner anew.
 */
using System.Diagnostics.CodeAnalysis;

namespace Gloamhold;

/// <summary>The window for making better jewels: several of a kind merge, and the best of two kinds fuse.</summary>
[Window(eUIGameWndType.eDialogGemFuse, Layer = 15)]
public sealed class uiGemFuse : uiGameWnd
{
    const uint ExampleJewel = 301001; // shown while the hero has no jewels

    readonly ListView _jewels = null!;
    readonly Widget _none = null!, _plus = null!, _light = null!, _hint = null!, _allText = null!;
    readonly Widget _own = null!, _partner = null!, _result = null!, _ways = null!;
    readonly Slot[] _partners = null!;
    readonly Button _make = null!, _all = null!;

    readonly List<ItemData> _owned = [];
    ItemData? _jewel;
    /// <summary>
    /// An index into Fusion.Of(_jewel), so it holds only for the current jewel.
    /// </summary>
    int _fusionIndex;
    bool _isPartnerChosen; // reset after each fusion, so that a second click doesn't fuse another pair

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => Windows.Show<uiGemFuse>()),
        ("merge", static () => ShowSample(301004, 301004, 301019, 301002)),
        ("fuse", static () => ShowSample(301063, 301063, 301066, 301004)),
    ];

    static void ShowSample(uint chosen, params uint[] jewels)
    {
        foreach (uint jewel in jewels)
            Hero.GetReward(jewel, 7, "sample", shows: false);
        Windows.Of<uiGemFuse>().SetGem(Data.GetItemData(chosen)!);
    }

    /// <summary>Opens the window with a jewel selected.</summary>
    public void SetGem(ItemData jewel)
    {
        // Chosen before the window is shown, because Refresh picks a jewel itself when none is
        // selected.
        Choose(jewel);
        Windows.Show(this);
    }

    public override void Refresh()
    {
        _owned.Clear();
        // True sorts above false here, so jewels ready to merge lead the list, and the default
        // choice below is one of them if there is any.
        _owned.AddRange(Hero.LooseJewels.OrderByDescending(static data => Hero.CountMerges(data) > 0)
            .ThenByDescending(static data => data._order).ThenByDescending(static data => data._star));
        if (_jewel is null)
            Choose(_owned.FirstOrDefault() ?? Data.GetItemData(ExampleJewel)!);
        _jewels.Count = _owned.Count;
        _none.Active = _owned.Count == 0;
        var fusions = Fusion.Of(_jewel);
        long merges = Hero.CountMerges(_jewel);
        bool fuses = fusions.Length > 0, ends = !_jewel.CanMergeOrFuse;
        (_plus.Active, _partner.Active, _ways.Active, _result.Active) = (fuses, fuses, fuses, !ends);
        // The result fades along with the partner, because it depends on which partner is chosen.
        _partner.Alpha = _result.Alpha = fuses && !_isPartnerChosen ? ItemSlots.MissingAlpha : 1;
        _hint.Say(ends ? "@bestJewel" : fuses ? "@fuseHint" : Hero.HasJewelToSet ? "@setFirst" : "@mergeHint");
        if (fuses)
            ShowFusion(fusions);
        else
        {
            // For a merge, _uRandomAttrLevMax is the number needed and _uRandomAttrLevMin the id
            // of the next grade. With 7 held and 3 needed the count reads 7/3 and CountMerges
            // gives 2, which enables both buttons.
            Show(_own, _jewel._id, needed: ends ? 0 : _jewel._uRandomAttrLevMax);
            Show(_result, id: _jewel._uRandomAttrLevMin, needed: 0);
        }
        _make["label"].Say(fuses ? "@fuse" : "1221009");
        // Before a partner is chosen, _fusionIndex is only a default and must not start a fusion.
        _make.Enabled = fuses ? _isPartnerChosen && Hero.CanFuse(_jewel, fusions[_fusionIndex]) : merges > 0;
        _all.Enabled = merges > 1;
        _allText.Text = merges > 1 ? $"{Game.Texts["@mergeAll"]} ×{GameApplication.GetKMBTxt(merges)}" : Game.Texts["@mergeAll"];
    }

    /// <summary>Deselects the jewel. Until then it stays selected even if it is used up, so that a second click doesn't merge another kind.</summary>
    public override void Hide()
    {
        base.Hide();
        _jewel = null;
    }

    protected override void OnLaidOut()
    {
        _jewels.FillCell = (index, cell) =>
        {
            var (jewel, slot) = (_owned[index], (Slot)cell);
            slot.Show(jewel._id, Hero.CountLoose(jewel._id));
            slot.Mark("select", jewel == _jewel);
            slot.Mark("better", Hero.CountMerges(jewel) > 0);
            slot.Clicked = () => Choose(jewel);
        };
    }

    /// <summary>
    /// The index goes back to 0 with each choice of a jewel, since the new one may have fewer
    /// fusions and the old index could run past their end.
    /// </summary>
    [MemberNotNull(nameof(_jewel))]
    void Choose(ItemData jewel) => (_jewel, _fusionIndex, _isPartnerChosen) = (jewel, 0, false);

    void ShowFusion(Fusion[] fusions)
    {
        var fusion = fusions[_fusionIndex];
        Show(_own, _jewel!._id, fusion.OwnCount);
        Show(_partner, fusion.Partner, fusion.PartnerCount);
        Show(_result, fusion.Result, needed: 0);
        _partners.Fill(fusions, (slot, other, i) =>
        {
            slot.Show(other.Partner, 1);
            slot.Mark("select", _isPartnerChosen && i == _fusionIndex);
            slot.Alpha = Hero.CanFuse(_jewel, other) ? 1 : .5f;
            slot.Clicked = () => (_fusionIndex, _isPartnerChosen) = (i, true);
        });
    }

    /// <summary>Shows a jewel, its attributes, and a count such as "2/5" if some are needed.</summary>
    static void Show(Widget place, uint id, uint needed)
    {
        // An unknown id leaves the place as it was.
        if (Data.GetItemData(id) is not { } jewel)
            return;
        long held = Hero.CountLoose(id);
        ((Slot)place["slot"]).Show(id, 1);
        place["slot"].Alpha = held > 0 || needed == 0 ? 1 : .5f;
        place["count"].Text = needed > 0 ? $"{GameApplication.GetKMBTxt(held)}/{needed}" : "";
        // With 2 held and 5 needed the count is red; with 0 needed it can't be, as no count held
        // is below 0.
        place["count"].RedIf(held < needed);
        place["brings"].Text = JewelText.Of(jewel);
    }

    void OnClickFuse()
    {
        if (!Windows.CheckSwitchFunction(GameSwitch._bSwitchGemCompound) || _jewel is null)
            return;
        var fusions = Fusion.Of(_jewel);
        if (fusions.Length > 0 ? Hero.FuseJewels(_jewel, fusions[_fusionIndex]) : Hero.MergeJewels(_jewel, 1) > 0)
            Celebrate();
    }

    void OnClickAll()
    {
        // MergeJewels cuts the number down to CountMerges before it multiplies, so long.MaxValue
        // doesn't overflow and means as often as possible.
        if (Windows.CheckSwitchFunction(GameSwitch._bSwitchGemCompound) && _jewel is not null && Hero.MergeJewels(_jewel, long.MaxValue) > 0)
            Celebrate();
    }

    void Celebrate()
    {
        _isPartnerChosen = false;
        Game.Sound.Interface.Play("uiEmbed");
        _light.Flash(.7f, alpha: 1);
        _result.ScaleBackFrom(1.3f, .35f, Ease.OutSine);
    }
}
