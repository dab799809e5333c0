using System.Reflection;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Settings that the server can change without a new build. Read them when they are needed: no event reports a change.</summary>
public static partial class GameSwitch
{
    const uint DefaultRaidTime = 600;

    static readonly List<(string? Key, FieldInfo Switch, object? Default)> _switches;

    // A static constructor runs after the fields of all partial files have their defaults.
    static GameSwitch() => _switches =
        [.. typeof(GameSwitch).GetFields().Select(field => (field.GetCustomAttribute<SwitchKeyAttribute>()?.Key, field, field.GetValue(null)))];

    /// <summary>The version of the list that was applied last; empty before the first one.</summary>
    [SwitchKey("version")] public static string _strSwitchVersion = "";

    /// <summary>Resets all switches to their defaults.</summary>
    public static void Init()
    {
        foreach (var (_, field, defaultValue) in _switches)
            field.SetValue(null, defaultValue);
    }

    /// <summary>Applies the switches in a list from the server, and leaves the others. An invalid value switches its feature off.</summary>
    /// <param name="today">The start of the current day by the server's clock.</param>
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
            UpdateRide();
    }

    // Adds or removes the effects of the hero's ride at once.
    static void UpdateRide()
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
