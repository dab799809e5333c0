namespace Gloamhold;

// Tips for the player while he waits.
public sealed partial class DataManager
{
    const uint LastTip = 99;

    public readonly List<CTipsData> _ListTipsData = [];

    static Dice Dice => GameApplication.Instance.Scene.Dice;

    /// <summary>Returns the id of a random tip for the title; 0 at the very first start, which has a text of its own.</summary>
    public static uint GetRandomTip(bool firstLoading)
    {
        var tips = new List<uint>();
        for (uint id = 1; id <= LastTip && !firstLoading; id++)
            if (Find(id) is not null)
                tips.Add(id);
        return tips.Count > 0 ? tips[Dice.Whole(0, tips.Count)] : 0;
    }

    /// <summary>Returns a random tip for heroes who have come as deep as this one; empty if there is none.</summary>
    public string GetTipData()
    {
        uint deepest = Hero?.GetMaxMapLev() ?? 0, tip = 0;
        foreach (var range in _ListTipsData)
            if (range._uStartLevel <= deepest && deepest <= range._uEndLevel)
                tip = (uint)Dice.Whole((int)range._uStartTipsID, (int)range._uEndTipsID); // the end of a range is exclusive, unless it equals the start
        return tip != 0 ? GetGameText(tip, "") : "";
    }

    [Loads(22, "@tips", "LoadTipsData failed!")]
    bool LoadTips() => CTipsData.Load(_ListTipsData);
}
