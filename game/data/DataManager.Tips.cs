namespace Gloamhold;

// What the player reads while he waits.
public sealed partial class DataManager
{
    const uint LastTip = 99;

    public readonly List<CTipsData> _ListTipsData = [];

    static Dice Dice => GameApplication.Instance.Scene.Dice;

    /// <summary>The id of a tip for the title; the very first start has its own.</summary>
    public static uint GetRandomTip(bool firstLoading)
    {
        var tips = new List<uint>();
        for (uint id = 1; id <= LastTip && !firstLoading; id++)
            if (Find(id) is not null)
                tips.Add(id);
        return tips.Count > 0 ? tips[Dice.Whole(0, tips.Count)] : 0;
    }

    /// <summary>A tip for a hero who has come as deep as ours.</summary>
    public string GetTipData()
    {
        uint deepest = Hero?.GetMaxMapLev() ?? 0, tip = 0;
        foreach (var band in _ListTipsData)
            if (band._uStartLevel <= deepest && deepest <= band._uEndLevel)
                tip = (uint)Dice.Whole((int)band._uStartTipsID, (int)band._uEndTipsID); // never the last one, unless it is the only one
        return tip != 0 ? GetGameText(tip, "") : "";
    }

    [Loads(22, "@tips", "LoadTipsData failed!")]
    bool LoadTips() => CTipsData.Load(_ListTipsData);
}
