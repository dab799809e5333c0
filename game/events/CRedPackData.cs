namespace Gloamhold;

/// <summary>The times at which red packets are filled, and what can be in them.</summary>
public sealed class CRedPackData
{
    public readonly List<uint> _Clocks = [], _TimeStamps = []; // hours of each day, and server times
    public readonly List<CRedPackLayer> _Layers = [];

    /// <summary>What can be in red packets for heroes within a range of layers.</summary>
    public sealed record CRedPackLayer(uint _minLayer, uint _maxLayer, CRedPackLayer.CRedPackOrder[] _orders)
    {
        /// <summary>Returns the number of the first draw with this item and count; 0 if there is none.</summary>
        public uint GetItemOrder(uint idItem, int count) => Array.Find(_orders, order => order._items.Any(item => (item._uItemID, item._nItemNum) == (idItem, count)))?._order ?? 0;

        public CItemInfo? Draw() =>
            WeightedChoice.Draw(_orders, static order => (int)order._weight)?._items is { Length: > 0 } items ? items[GameApplication.Instance.GetRandom().Whole(0, items.Length)] : null;

        /// <param name="_weight">The chance of the draw, relative to the others.</param>
        public sealed record CRedPackOrder(uint _order, uint _weight, CItemInfo[] _items);
    }

    /// <summary>Returns when the packets are filled next; 0 if not again today.</summary>
    public uint NextTime() => Times().Where(static time => time > Now).DefaultIfEmpty().Min();

    /// <summary>Returns when the packets were filled last; 0 if not yet today.</summary>
    public uint CurTime() => Times().Where(static time => time <= Now).DefaultIfEmpty().Max();

    public CRedPackLayer? GetRedPackLayer(uint curLayer) => _Layers.Find(layer => layer._minLayer <= curLayer && curLayer <= layer._maxLayer);

    static uint Now => GameApplication.Instance.GetServerTime();

    IEnumerable<uint> Times() => [.. _Clocks.Select(static hour => GameApplication.Instance.GetTodayTime() + hour * Calendar.Hour), .. _TimeStamps];
}
