/*
 * Keeps the pet offers in step with the server. When the version it sends differs from the one
 * held, the list is requested; the answer brings the new version and, if it has a list, replaces
 * the offers.
 */
using System.Text.Json.Nodes;
using static Gloamhold.eNetworkError;

namespace Gloamhold;

// The pets that can be bought for shards.
public sealed partial class Network
{
    string _strPetRechageVersion = "";

    public void RequestPetRechageList() =>
        Ask("/getpetrechagelist.php", new() { ["rc"] = "petrechagelist", ["version"] = _strPetRechageVersion }, eRequestMonsterCardSwitchFailed, answer =>
        {
            if (answer["petlist"] is { } offers)
            {
                // ReadIds drops zeros, so without a hero the fallback 0 matches no offer.
                CPetRechange[] own = [.. from offer in offers as JsonArray ?? [] where ReadIds(offer?["serverid"]).Contains(Hero?._idServer ?? 0) select ReadOffer(offer)];
                Data._ListPetRechangeList.Clear();
                Data._ListPetRechangeList.AddRange(own);
            }
            // Set last: if reading an offer throws, the old version stays and the next differing
            // one triggers another request.
            _strPetRechageVersion = answer["version"].Text();
        });

    static CPetRechange ReadOffer(JsonNode offer) => new(offer["id"].As(0u), offer["starttime"].As(0u), offer["endtime"].As(0u), [.. ReadIds(offer["petidlist"])]);

    static IEnumerable<uint> ReadIds(JsonNode? list) => ServerLists.Ids(list.Text()).Where(static number => number != 0);

    [Hears("pet_rechange_version")]
    void OnPetVersion(JsonNode value)
    {
        if (value.Text() != _strPetRechageVersion)
            RequestPetRechageList();
    }
}
