namespace Gloamhold;

public sealed partial class GameApplication
{
    /// <summary>What watched videos add to experience, pet food and gold.</summary>
    public readonly CMulAdReward _mulExpAdCfg = new(static hero => hero._uLastExpAdTimes);
    public readonly CMulAdReward _mulPetFoodAdCfg = new(static hero => hero._uLastFoodAdTimes);
    public readonly CMulAdReward _mulCoinAdCfg = new(static hero => hero._uLastCoinAdTimes);
}
