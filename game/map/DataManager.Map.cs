namespace Gloamhold;

// The layers, and what happens on them.
public sealed partial class DataManager
{
    public readonly LayerEventDic _layerEventDic = new();
    public readonly Dictionary<uint, LayerRichData> _dicLayerRichData = [];

    public LayerRichData? GetLayerRichData(uint layer) => _dicLayerRichData.GetValueOrDefault(layer);

    /// <summary>The floor plan of a layer, or null.</summary>
    public static CsvReader? LoadMapSceneCfg(int idScene, bool special) =>
        GameApplication.Instance.LoadCsv($"{(special ? "@special_scene" : "@scene")} ({idScene})") is var plan && plan.isValid() ? plan : null;

    [Loads(24, "@layerevent", "Load layerevent.txt failed!")]
    bool LoadLayerEvents() => _layerEventDic.Load();

    [Loads(41, "@layerrich", "Load LayerRichData failed!")]
    bool LoadLayerRiches() => LayerRichData.Load(_dicLayerRichData);
}
