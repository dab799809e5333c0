using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>An announcement of the server to heroes within a range of layers, for a limited time.</summary>
/// <param name="_strTitle">The title in all languages, separated by semicolons, as is <paramref name="_strContent"/>.</param>
/// <param name="_uCnt">How often a hero sees the announcement; 0 for no limit.</param>
/// <param name="_nStartMapLevel">The first layer of the range.</param>
/// <param name="_nEndMapLevel">The first layer after the range.</param>
public sealed record CAnnounce(uint _uID, string _strTitle, string _strContent, int _uCnt, int _nStartMapLevel, int _nEndMapLevel, uint _uStartTime, uint _uEndTime)
{
    public static CAnnounce Read(JsonNode sent) => new(sent["uID"].As(0u), sent["title"].Text(), sent["content"].Text(), sent["cnt"].As(0),
        sent["startmaplevel"].As(0), sent["endmaplevel"].As(0), sent["starttime"].As(0u), sent["endtime"].As(0u));

    public string GetTitle() => DataManager.Instance().GetGameTextByStr(_strTitle, "");

    public string GetContent() => DataManager.Instance().GetGameTextByStr(_strContent, "");
}
