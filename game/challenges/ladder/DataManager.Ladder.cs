/*
 * Holds the training ladder's rungs, which other code looks up by number.
 */
namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly Dictionary<uint, TrainPveData> _dicTrainData = [];

    [Loads(52, "@trainpve", "Load trainpve.txt failed!")]
    bool LoadTrainings() => TrainPveData.Load(_dicTrainData);
}
