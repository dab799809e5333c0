namespace Gloamhold;

/// <summary>A meeting with all its pages.</summary>
public sealed class LayerEventItemGroup
{
    /// <summary>The pages by number. The meeting begins with page 0.</summary>
    public Dictionary<uint, LayerEventItem> dicGroup { get; } = [];

    /// <summary>Loads the pages of a meeting. False if there is no such meeting.</summary>
    public bool Load(uint id)
    {
        GameApplication.Instance.LoadCsv("@layereventitem").Read(row =>
        {
            if (row.Uint(0) != id)
                return;
            var page = new LayerEventItem(row);
            if (!dicGroup.TryAdd(page.serialID, page))
                throw row.BadCellAt(2, $"the event {id} has two pages {page.serialID}");
        });
        return dicGroup.ContainsKey(0);
    }
}
