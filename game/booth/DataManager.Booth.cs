/*
 * Keeps the summon tables as lists, in which a chest is addressed by its position while its id is
 * the number of summons it needs.
 */
namespace Gloamhold;

// The tables for summons.
public sealed partial class DataManager
{
    public readonly List<CallBoxData> _arrCallBoxData = [];
    public readonly List<CallData> _arrCallData = [];
    public readonly List<CallShopData> _arrCallShopData = [];

    /// <summary>
    /// Null outside the list, by which SummonPage hides chest views without a row.
    /// </summary>
    public CallBoxData? GetCallBoxData(int index) => _arrCallBoxData.ElementAtOrDefault(index);

    [Loads(45, "@call_box", "Load call_box.txt failed!")]
    bool LoadCallBoxes() => CallBoxData.Load(_arrCallBoxData);

    [Loads(46, "@call", "Load call.txt failed!")]
    bool LoadCalls() => CallData.Load(_arrCallData);

    [Loads(47, "@call_shop", "Load call_shop.txt failed!")]
    bool LoadCallShop() => CallShopData.Load(_arrCallShopData);
}
