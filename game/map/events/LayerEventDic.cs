/*
 * Reads the table of layer events into a dictionary by layer, where GetData answers null for an
 * unlisted layer.
 */
namespace Gloamhold;

/// <summary>The events of all layers.</summary>
public sealed class LayerEventDic
{
    public Dictionary<uint, LayerEventList> _dicData { get; } = [];

    public bool Load() => Records.Load("@layerevent", _dicData, row => new(row));

    public LayerEventList? GetData(uint layer) => _dicData.GetValueOrDefault(layer);
}
