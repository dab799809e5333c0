using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The hero's results in one race.</summary>
public sealed class SpecialLevelRecordInfo
{
    const int Chests = 3;

    public RandomData._UINT _id, _rank, _uHistoryBestRank;
    public RandomData._UINT _uBestRecord, _curBestRecord; // of all time, and of this week
    public RandomData._UINT _uCurGetReward; // all that the hero has been paid for this race
    public readonly ArrayTemplate_UINT _uGetBox = new(Chests); // 1 for an opened chest

    public JsonArray PackJsonData()
    {
        var data = new JsonArray(_id.ToString(), _rank.ToString(), _uHistoryBestRank.ToString(), _uBestRecord.ToString(), _curBestRecord.ToString(), _uCurGetReward.ToString());
        for (int chest = 0; chest < Chests; chest++)
            data.Add(_uGetBox[chest] == 0 ? "0" : "1");
        return data;
    }

    public void UnpackFromJsonData(JsonNode? data)
    {
        var saved = data as JsonArray ?? [];
        (_id.data, _rank.data, _uHistoryBestRank.data) = (At(0), At(1), At(2));
        (_uBestRecord.data, _curBestRecord.data, _uCurGetReward.data) = (At(3), At(4), At(5));
        for (int chest = 0; chest < Chests; chest++)
            _uGetBox[chest] = At(6 + chest);

        uint At(int index) => saved.ElementAtOrDefault(index).As(0u);
    }
}
