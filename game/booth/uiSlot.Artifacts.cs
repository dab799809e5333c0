/*
 * Draws artifacts and turns them up card by card. OnClickArtifact checks that the draw is
 * possible, Draw gets all results at once and keeps them in _results, and its local Next turns a
 * card and schedules itself until none are left. The callback given to Play turns up the rest in
 * one go, so an animation cut short ends with the same cards. ShowArtifacts redraws balances,
 * prices, ticks and cards from stored state.
 */
using Gloamhold.Engine;

namespace Gloamhold;

// The king's household: what is drawn comes up card by card.
public sealed partial class uiSlot
{
    const float Quick = .2f, Slow = .5f, Faint = .3f;

    static readonly int[] _drawCounts = [1, 10];
    /// <summary>
    /// In the order of _breaks: index 0 belongs to artifact order 1, index 2 to order 3.
    /// </summary>
    static readonly string[] _breakKeys = ["AutoSellArtifactGreen", "AutoSellArtifactBlue", "AutoSellArtifactPurple"];

    readonly Widget _artifactGems = null!, _polish = null!;
    readonly Widget[] _drawn = null!;
    readonly CheckBox[] _breaks = null!;
    readonly ProgressBar _wayToSure = null!;
    readonly Button[] _draws = null!;

    /// <summary>
    /// Empty until the first draw, which makes ShowCard show faint examples; Draw replaces the
    /// whole list.
    /// </summary>
    List<ArtifactDraw> _results = [];

    void LayHousehold()
    {
        foreach (var (i, button) in _draws.Index())
            button.Clicked = () => OnClickArtifact(_drawCounts[i]);
        foreach (var (i, check) in _breaks.Index())
            check.Changed = on => Remember(_breakKeys[i], on);
    }

    void ShowArtifacts()
    {
        _artifactGems.Text = GameApplication.GetKMBTxt(Hero.GetItemAmount(Resource.ArtifactGems));
        _polish.Text = GameApplication.GetKMBTxt(Hero.GetItemAmount(Resource.ArtifactLvGems));
        ShowWay(_wayToSure, "40090131", Hero.DrawsToSureArtifact, GameSwitch._nArtifactSlotMustGet);
        foreach (var (i, check) in _breaks.Index())
            check.On = Game.Preferences.Get(_breakKeys[i], 0) == 1;
        foreach (var (i, button) in _draws.Index())
        {
            int price = Hero.GetArtifactPrice(_drawCounts[i]);
            ShowPrice(button, Resource.ArtifactGems, price, price > 0 ? null : Game.Texts["80160"], i == 0 && Hero.IsArtifactDrawHalf ? .5f : 1);
        }
        for (int card = 0; card < _drawn.Length; card++)
            ShowCard(card);
    }

    /// <summary>What was drawn last; before that, some of what there is.</summary>
    void ShowCard(int card)
    {
        // Past the end of the results draw is null, and the card stays empty. Before the first
        // draw the cards preview every second artifact: card 3 shows element 6.
        var (view, draw) = (_drawn[card], _results.ElementAtOrDefault(card));
        var slot = view.Get<Slot>("slot");
        slot.Alpha = _results.Count == 0 ? Faint : 1;
        view["broken"].Active = draw?.Pieces.Count > 0;
        if (draw?.Thing is { } thing)
            slot.Show(thing);
        else if (draw?.Artifact is { } artifact)
            slot.Show(artifact._data!, artifact._order, artifact);
        else if (_results.Count == 0 && Data._dicArtifactData.Values.ElementAtOrDefault(card * 2) is { } kind)
            slot.Show(kind, 0);
        else
            slot.Empty();
        view["broken/txt"].Text = string.Join(' ', (draw?.Pieces ?? []).Select(static piece => $"<icon={Data.GetItemData(piece._uItemID)?._icon}>{piece._nItemNum}"));
    }

    void OnClickArtifact(int times) => Begin(nameof(OnClickArtifact), () => Can(Hero.WhyNotDrawArtifacts(times)), () => Draw(times));

    void Draw(int times)
    {
        // The callback answers for each order whether to break the artifact down: orders 1 to 3
        // follow their tick, higher ones are kept.
        if (!Can(Hero.WhyNotDrawArtifacts(times)) || Hero.DrawArtifacts(times, order => order - 1 < _breaks.Length && _breaks[order - 1].On) is not { } results)
            return;
        _results = results;
        foreach (var view in _drawn)
            view.Active = false;
        int shown = 0;
        Play(() =>
        {
            Cancel("card");
            while (shown < results.Count)
                Turn();
            // Draw hid all cards; after a single draw the others come back here.
            foreach (var view in _drawn)
                view.Active = true;
            Game.Sound.Interface.Play("uigetreward");
        });
        Next();

        void Next()
        {
            if (shown == results.Count)
            {
                Finish();
                return;
            }
            // Read before Turn, which raises shown past this result.
            bool rare = IsRare(results[shown]);
            Turn();
            Game.Sound.Interface.Play(rare ? "slotget" : "wheeltick");
            Later("card", rare ? Slow : Quick, Next, real: true);
        }

        void Turn()
        {
            // Needs a card for every result, so _drawn must be at least as long as the largest
            // draw, 10.
            var view = _drawn[shown];
            view.Active = true;
            ShowCard(shown);
            view.Leap(.1f, Quick);
            if (IsRare(results[shown++]))
            {
                view["light"].Flash(1);
                Sparks.Fly(view, 24, 0xFFFFFF, 0xFFE27A, 0xFFB040);
            }
        }
    }

    /// <summary>
    /// A result without an artifact gives null, and the comparison is then false.
    /// </summary>
    static bool IsRare(ArtifactDraw draw) => draw.Artifact?._order >= Data.GetGameConfig()._ArtifactBreakOrder.data;
}
