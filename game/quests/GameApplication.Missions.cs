namespace Gloamhold;

// New missions, as he hears of them.
public sealed partial class GameApplication
{
    /// <summary>Not while he sees them come.</summary>
    void TellOfMissions()
    {
        if (!IsAtTitle && !Windows.IsOpen<uiMission>())
            Windows.HintText("1065");
    }
}
