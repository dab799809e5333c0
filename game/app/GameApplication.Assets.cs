namespace Gloamhold;

public sealed partial class GameApplication
{
    /// <summary>Fetches a table by its name with a leading "@", such as "@item".</summary>
    public CsvReader LoadCsv(string path) => new(path, Assets.Bytes(path));
}
