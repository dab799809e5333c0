/*
 * Keeps two tables in dictionaries, which are empty until the loading methods marked with Loads
 * have filled them.
 */
namespace Gloamhold;

// The tables of meetings with strangers and of advantages on layers.
public sealed partial class DataManager
{
    public readonly Dictionary<uint, LayerEventList> _layerEventDic = [];
    public readonly Dictionary<uint, LayerRichData> _dicLayerRichData = [];

    /// <summary>
    /// Returns null for a layer without an entry, so callers must check.
    /// </summary>
    public LayerRichData? GetLayerRichData(uint layer) => _dicLayerRichData.GetValueOrDefault(layer);

    [Loads(24, "@layerevent", "Load layerevent.txt failed!")]
    bool LoadLayerEvents() => Records.Load("@layerevent", _layerEventDic, static row => new LayerEventList(row));

    [Loads(41, "@layerrich", "Load LayerRichData failed!")]
    bool LoadLayerRiches() => LayerRichData.Load(_dicLayerRichData);
}
