namespace Gloamhold.Engine;

/// <summary>All parts of the skin by name.</summary>
sealed class SkinBook
{
    static readonly SkinBook _book = new();

    readonly Dictionary<string, SkinPart> _parts = [];

    SkinBook()
    {
        SkinFrames.Add(this);
        SkinButtons.Add(this);
        SkinTabs.Add(this);
        SkinSlots.Add(this);
        SkinMarks.Add(this);
        SkinBars.Add(this);
        SkinSkills.Add(this);
        SkinLights.Add(this);
        SkinStages.Add(this);
        SkinWheel.Add(this);
    }

    public static IReadOnlyDictionary<string, SkinPart> Parts => _book._parts;

    /// <summary>Adds a part whose borders keep their size when it stretches.</summary>
    public void Add(string name, float width, float height, float borderX, float borderY, float outset, Action<SkinBrush> draw, bool moods = false) =>
        _parts.Add(name, new(width, height, outset, borderX, borderY, draw, moods));

    /// <summary>Adds a part that stretches as a whole.</summary>
    public void Add(string name, float width, float height, float outset, Action<SkinBrush> draw) => Add(name, width, height, 0, 0, outset, draw);
}
