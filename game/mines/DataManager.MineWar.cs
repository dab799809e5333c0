namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly List<MineWarData> _arrMineWar = [];

    [Loads(13, "@minewar", "Load minewar.txt failed!")]
    bool LoadMineWar() => Records.Load("@minewar", _arrMineWar, static row => new MineWarData(row));
}
