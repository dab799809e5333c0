namespace Gloamhold;

public sealed partial class GameApplication
{
    uint _uServerTime;
    double _serverTimeSetAt; // when the server's time was set, by the scene's clock

    public void SetServerTime(uint uTime) => (_uServerTime, _serverTimeSetAt) = (uTime, Scene.Clock.RealNow);

    /// <summary>Returns the server's time in seconds since 1970; 0 until it is known.</summary>
    public uint GetServerTime() => _uServerTime == 0 ? 0 : _uServerTime + (uint)(Scene.Clock.RealNow - _serverTimeSetAt);

    /// <summary>Returns the time by the server's clock at which the current day of the game began.</summary>
    public uint GetTodayTime() => Calendar.StartOf(Calendar.DayOf(GetServerTime()));
}
