namespace Gloamhold;

// The war for the mines.
public sealed partial class DataManager
{
    public readonly List<MineWarData> _arrMineWar = [];

    /// <summary>How the war stands; nothing until the world has told of it.</summary>
    public MineWar? _mineWar;

    /// <summary>Something has happened to him there of which he hasn't heard yet.</summary>
    public bool _hasMineWarLog;

    [Loads(13, "@minewar", "Load minewar.txt failed!")]
    bool LoadMineWar() => Records.Load("@minewar", _arrMineWar, static row => new MineWarData(row));
}
