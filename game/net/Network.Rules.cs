using System.Text.Json.Nodes;

namespace Gloamhold;

// Settings that the server sends at the login.
public sealed partial class Network
{
    [Hears("randomattr")]
    void OnOpenProperties(JsonNode told)
    {
        string[] weights = told.Text().Split(';');
        for (int i = 0; weights.Length >= Data._arrRandomAttrRate.Length && i < Data._arrRandomAttrRate.Length; i++)
            Data._arrRandomAttrRate[i] = JsonValue.Create(weights[i]).As(0f) is >= 0 and < float.PositiveInfinity and var weight ? weight : 0;
    }

    [Hears("refreshtimes")]
    void OnRefreshTimes(JsonNode told) => GameSwitch._uMaxRefreshTimes = told.As(GameSwitch._uMaxRefreshTimes);

    [Hears("rewardadexp")]
    void OnVideoExp(JsonNode told) => App._mulExpAdCfg.Initialize(told.Text());

    [Hears("rewardadpetfood")]
    void OnVideoPetFood(JsonNode told) => App._mulPetFoodAdCfg.Initialize(told.Text());

    [Hears("rewardadcoin")]
    void OnVideoCoin(JsonNode told) => App._mulCoinAdCfg.Initialize(told.Text());

    [Hears("arrAnance")]
    void OnAnnouncements(JsonNode told)
    {
        var all = new List<CAnnounce>();
        foreach (var one in (told as JsonArray ?? []).OfType<JsonObject>())
            all.Add(CAnnounce.Read(one));
        Data._ListAnnounce.Clear();
        Data._ListAnnounce.AddRange(all);
        App.Windows.Changed();
    }
}
