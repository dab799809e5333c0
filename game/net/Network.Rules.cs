/*
 * Each handler takes one value from the server and puts it into a setting held by Data, GameSwitch
 * or App. None depends on another.
 */
using System.Text.Json.Nodes;

namespace Gloamhold;

// Settings that the server sends at the login.
public sealed partial class Network
{
    [Hears("randomattr")]
    void OnRecastablePropertyRates(JsonNode value)
    {
        string[] weights = value.Text().Split(';');
        // Fewer weights than rates change nothing; surplus ones are ignored. Negative, infinite or
        // NaN weights become 0: for three rates, "5;-1;2" gives 5, 0, 2.
        for (int i = 0; weights.Length >= Data._arrRandomAttrRate.Length && i < Data._arrRandomAttrRate.Length; i++)
            Data._arrRandomAttrRate[i] = JsonValue.Create(weights[i]).As(0f) is >= 0 and < float.PositiveInfinity and var weight ? weight : 0;
    }

    [Hears("refreshtimes")]
    void OnRefreshTimes(JsonNode value) => GameSwitch._uMaxRefreshTimes = value.As(GameSwitch._uMaxRefreshTimes);

    [Hears("rewardadexp")]
    void OnVideoExp(JsonNode value) => App._mulExpAdCfg.Initialize(value.Text());

    [Hears("rewardadpetfood")]
    void OnVideoPetFood(JsonNode value) => App._mulPetFoodAdCfg.Initialize(value.Text());

    [Hears("rewardadcoin")]
    void OnVideoCoin(JsonNode value) => App._mulCoinAdCfg.Initialize(value.Text());

    [Hears("arrAnance")]
    void OnAnnouncements(JsonNode value)
    {
        // Filled before the old list is cleared, so that a throw in Read leaves that list intact.
        // A value that isn't an array empties it.
        var all = new List<CAnnounce>();
        foreach (var one in (value as JsonArray ?? []).OfType<JsonObject>())
            all.Add(CAnnounce.Read(one));
        Data._ListAnnounce.Clear();
        Data._ListAnnounce.AddRange(all);
    }
}
