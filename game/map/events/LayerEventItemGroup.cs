namespace Gloamhold;

/// <summary>An event with all its pages.</summary>
public sealed class LayerEventItemGroup
{
    /// <summary>By number; 0 is the one it begins with.</summary>
    public Dictionary<uint, LayerEventItem> dicGroup { get; } = [];

    /// <summary>False if there is no such event.</summary>
    public bool Load(uint id)
    {
        GameApplication.Instance.LoadCsv("@layereventitem").Read(row =>
        {
            if (row.Uint(0) != id)
                return;
            var page = new LayerEventItem(row);
            if (!dicGroup.TryAdd(page.serialID, page))
                throw row.Bad(2, $"the event {id} has two pages {page.serialID}");
        });
        return dicGroup.ContainsKey(0);
    }
}
