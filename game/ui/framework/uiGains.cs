using static Gloamhold.eItemEffectType;

namespace Gloamhold;

/// <summary>Shows simple rewards such as money, food and potions above any open window: their icons fly to where the hero keeps them.</summary>
public sealed class uiGains : uiGameWnd
{
    const float ShownSeconds = 1.5f, FadeSeconds = .25f;

    readonly Widget _purses = null!, _from = null!;

    public override int Floor => 5;

    public override bool IsDialog => false;

    public override bool Pops => false;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => ShowRewards([new(Resource.Gold, 4800), new(Resource.Gems, 20), new(401001, 5)]))];

    /// <summary>True if a reward needs no explanation.</summary>
    public static bool IsPlain(CItemInfo gift) => gift._uItemID is Resource.Gold or Resource.Gems or Resource.PetFood or Resource.Energy or Resource.Iron or Resource.Copper or Resource.Silver
        || Data.GetItemData(gift._uItemID)?._effectType is eItemEffectTypeAddHP or eItemEffectTypeAddMP or eItemEffectTypeAddHPPercent or eItemEffectTypeAddMPPercent or eItemEffectTypeAddStatus;

    /// <summary>Shows rewards that the hero already has. Their icons fly from the pointer.</summary>
    public void ShowRewards(IReadOnlyCollection<CItemInfo> gifts)
    {
        Windows.Show(this);
        Root.StopTweens(); // the row may be fading out
        Root.Alpha = 1;
        Root.FadeTo(0, FadeSeconds).Delay(ShownSeconds).Real().Then(Close);
        _from.Position = new(Game.Canvas.Pointer - Canvas.Bounds.Centre, 0);
        foreach (var gift in gifts)
        {
            PurseRow.FlyPrize(_purses, _from, gift._uItemID, gift._nItemNum);
            Game.Rewarded?.Invoke(gift._uItemID, gift._nItemNum);
        }
        Game.Sound.Interface.Play("uigetreward");
    }

    public override void Refresh() => PurseRow.Show(_purses, Hero);
}
