namespace Gloamhold;

/// <summary>Surprises at set times: every day at some hours, and once at some moments.</summary>
public sealed class CRedPackData
{
    public readonly List<uint> _Clocks = [], _TimeStamps = [];
    public readonly List<CRedPackLayer> _Layers = [];

    /// <summary>What heroes of some depths can draw.</summary>
    public sealed record CRedPackLayer(uint _minLayer, uint _maxLayer, CRedPackLayer.CRedPackOrder[] _orders)
    {
        /// <summary>The first of the draws that holds so many of a thing; 0 if none does.</summary>
        public uint GetItemOrder(uint idItem, int count) => Array.Find(_orders, order => order._items.Any(item => (item._uItemID, item._nItemNum) == (idItem, count)))?._order ?? 0;

        /// <summary>One of the things that can be in it; null if there is nothing.</summary>
        public CItemInfo? Draw() =>
            Lot.Draw(_orders, static order => (int)order._weight)?._items is { Length: > 0 } items ? items[GameApplication.Instance.GetRandom().Whole(0, items.Length)] : null;

        /// <param name="_weight">How often it comes up, against the others.</param>
        public sealed record CRedPackOrder(uint _order, uint _weight, CItemInfo[] _items);
    }

    /// <summary>When the next one comes; 0 if none does.</summary>
    public uint NextTime() => Times().Where(static time => time > Now).DefaultIfEmpty().Min();

    /// <summary>When the last one came; 0 if none did.</summary>
    public uint CurTime() => Times().Where(static time => time <= Now).DefaultIfEmpty().Max();

    public CRedPackLayer? GetRedPackLayer(uint curLayer) => _Layers.Find(layer => layer._minLayer <= curLayer && curLayer <= layer._maxLayer);

    static uint Now => GameApplication.Instance.GetServerTime();

    IEnumerable<uint> Times() => [.. _Clocks.Select(static hour => GameApplication.Instance.GetTodayTime() + hour * Calendar.Hour), .. _TimeStamps];
}
