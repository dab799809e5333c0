using System.Reflection;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>What the server can switch off or tune without a new build. Ask at the moment of use: nobody is told when something changes.</summary>
public static partial class GameSwitch
{
    const uint DefaultRaidTime = 600;

    static readonly List<(string? Key, FieldInfo Switch, object? Default)> _switches;

    // Only here all switches have their first values, in whichever file they stand.
    static GameSwitch() => _switches =
        [.. typeof(GameSwitch).GetFields().Select(field => (field.GetCustomAttribute<SwitchKeyAttribute>()?.Key, field, field.GetValue(null)))];

    /// <summary>The list that was applied last; nothing before the first one.</summary>
    [SwitchKey("version")] public static string _strSwitchVersion = "";

    /// <summary>Everything as the game is built.</summary>
    public static void Init()
    {
        foreach (var (_, field, start) in _switches)
            field.SetValue(null, start);
    }

    /// <summary>Takes over what a list of the server names and leaves the rest. What makes no sense switches its feature off.</summary>
    /// <param name="today">The day as the server counts it.</param>
    public static void Apply(JsonObject list, uint today)
    {
        var (tips, rides) = (_storeTipsID, _rideSwitch);
        foreach (var (key, field, _) in _switches)
            if (key is not null && list.TryGetPropertyValue(key, out var value))
                field.SetValue(null, Read(value.Text(), field.FieldType));
        if (_storeTipsID == 0)
            _storeTipsID = tips;
        if (IsTrue(list["hideSkipADUI"].Text()))
            _hideSkipADUI = today;
        if (_raidTime == 0)
            _raidTime = DefaultRaidTime;
        if (_rideSwitch != rides)
            SwitchRide();
    }

    // What the hero's ride gives him comes and goes at once.
    static void SwitchRide()
    {
        if (DataManager.Instance().Hero is not { } hero)
            return;
        if (hero._dicRide.TryGetValue(hero._curRideID, out var ride))
            if (_rideSwitch)
                ride.Mount();
            else
                ride.Unmount();
        hero.CalaculatePlayerAttr();
    }

    static object Read(string text, Type type) => type switch
    {
        _ when type == typeof(bool) => IsTrue(text),
        _ when type == typeof(int) => RecordCells.NumberOr0<int>(text),
        _ when type == typeof(uint) => RecordCells.NumberOr0<uint>(text),
        _ when type == typeof(uint[]) => text.Split(';').Select(RecordCells.NumberOr0<uint>).Where(id => id != 0).ToArray(),
        _ => text,
    };

    static bool IsTrue(string text) => text.Trim().Equals("true", StringComparison.OrdinalIgnoreCase);
}
