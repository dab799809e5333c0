using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Something that the world announces to heroes of some depths, for a while.</summary>
/// <param name="_strTitle">In all languages, as <paramref name="_strContent"/> is.</param>
/// <param name="_uCnt">How often a hero sees it; 0 for always.</param>
/// <param name="_nStartMapLevel">The least depth of such a hero.</param>
/// <param name="_nEndMapLevel">The first depth that is too deep.</param>
public sealed record CAnnounce(uint _uID, string _strTitle, string _strContent, int _uCnt, int _nStartMapLevel, int _nEndMapLevel, uint _uStartTime, uint _uEndTime)
{
    public static CAnnounce Read(JsonNode sent) => new(sent["uID"].As(0u), sent["title"].Text(), sent["content"].Text(), sent["cnt"].As(0),
        sent["startmaplevel"].As(0), sent["endmaplevel"].As(0), sent["starttime"].As(0u), sent["endtime"].As(0u));

    public string GetTitle() => DataManager.Instance().GetGameTextByStr(_strTitle, "");

    public string GetContent() => DataManager.Instance().GetGameTextByStr(_strContent, "");
}
