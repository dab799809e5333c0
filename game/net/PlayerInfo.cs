namespace Gloamhold;

/// <summary>What the server tells of another player.</summary>
public sealed class PlayerInfo
{
    public uint _idPlayer, _uFace, _keyvalue, _combat, _lastUpdateTime;
    public uint _level = 1;
    public string _name = "", _playerdata = "", _strPFKey = "";
}
