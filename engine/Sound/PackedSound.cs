namespace Gloamhold.Engine;

/// <summary>A sound as the bundle holds it. It stays packed in memory; who plays it unpacks a tenth of a second at a time.</summary>
/// <param name="data">A tune is long, and is still being read when it begins; it is silent until it has come.</param>
sealed class PackedSound(string name, Task<byte[]> data)
{
    public string Name => name;

    public bool IsComing => !data.IsCompleted;

    public byte[] Data => data.Result;

    /// <summary>The samples of each side; 0 if it can't be played.</summary>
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
