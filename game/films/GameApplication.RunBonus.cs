namespace Gloamhold;

public sealed partial class GameApplication
{
    /// <summary>The bonuses for experience, pet food and gold that watched films give.</summary>
    public readonly CMulAdReward _mulExpAdCfg = new(static hero => hero._uLastExpAdTimes);
    public readonly CMulAdReward _mulPetFoodAdCfg = new(static hero => hero._uLastFoodAdTimes);
    public readonly CMulAdReward _mulCoinAdCfg = new(static hero => hero._uLastCoinAdTimes);
}
