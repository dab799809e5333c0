namespace Gloamhold;

public sealed partial class GameApplication
{
    /// <summary>What watched videos add to experience, pet food and gold.</summary>
    public readonly CMulAdReward _mulExpAdCfg = new(static hero => hero._uLastExpAdTimes), _mulPetFoodAdCfg = new(static hero => hero._uLastFoodAdTimes), _mulCoinAdCfg = new(static hero => hero._uLastCoinAdTimes);
}
