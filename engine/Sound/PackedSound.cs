namespace Gloamhold.Engine;

/// <summary>A compressed sound from the bundle. It stays compressed in memory; while it plays, a tenth of a second is decoded at a time.</summary>
/// <param name="data">The compressed data. Music is long and may still be loading when it begins; until then it is silent.</param>
sealed class PackedSound(string name, Task<byte[]> data)
{
    public string Name => name;

    public bool IsLoading => !data.IsCompleted;

    public byte[] Data => data.Result;

    /// <summary>The number of samples for each stereo channel; 0 if the data can't be played.</summary>
    public int Length
    {
        get
        {
            if (field < 0)
                field = Qoa.Length(Data);
            return field;
        }
    } = -1;
}
