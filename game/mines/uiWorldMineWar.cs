/*
 * Adapts the shared mine war window to the war of all towns; once a challenge is bought, the fight
 * handler runs without another click.
 */
namespace Gloamhold;

/// <summary>The war for the mines of all towns.</summary>
[Window(eUIGameWndType.eDialogWorldMineWar)]
public sealed class uiWorldMineWar : uiMineWar
{
    protected override MineWar War => Hero._worldMineWar;

    protected override (string Name, string Text) Explanation => ("1779", "1780");

    protected override eCommonTipType OfferQuestion => eCommonTipType.eCommonTipsBuyWorldMineWarChallenge;

    protected override void OnBought() => OnClickFight();
}
