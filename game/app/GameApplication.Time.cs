namespace Gloamhold;

// The server's clock.
public sealed partial class GameApplication
{
    uint _uServerTime;
    double _told; // when it was

    public void SetServerTime(uint uTime) => (_uServerTime, _told) = (uTime, Scene.Clock.RealNow);

    /// <summary>Seconds since 1970 as the server counts them; 0 while it has not told them yet.</summary>
    public uint GetServerTime() => _uServerTime == 0 ? 0 : _uServerTime + (uint)(Scene.Clock.RealNow - _told);

    /// <summary>When this day of the game began.</summary>
    public uint GetTodayTime() => Calendar.StartOf(Calendar.DayOf(GetServerTime()));
}
