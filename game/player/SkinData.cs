/*
 * Describes one skin per table row and loads the rows into a map. Names and descriptions are kept
 * as text ids, which are looked up at each call.
 */
namespace Gloamhold;

/// <summary>A skin that the hero can wear.</summary>
public sealed class SkinData(CsvRow row)
{
    public readonly uint id = row.Uint(0);
    public readonly uint _name = row.UintOr0(1);
    public readonly string _icon = row.Text(2);
    public readonly string _prefab = row.Text(3);
    public readonly uint _desc = row.UintOr0(5);
    public readonly uint[] _right = row.UintsUnless0(6); // advantages, which count even while the skin isn't worn
    /// <summary>
    /// The second number means nothing without the first: 40 is a layer for Layer but a VIP level
    /// for Vip.
    /// </summary>
    public readonly (SkinSource Way, uint Value) _from = ((SkinSource)row.PairOr0(7).First, row.PairOr0(7).Second);
    public readonly string _strDeathSound = row.Text(8);
    public readonly bool _dance = row[9] is not "0";

    public static bool Load(Dictionary<uint, SkinData> map) => Records.Load("@skin", map, row => new(row));

    public string GetName() => Records.Text(_name);

    public string GetDesc() => Records.Text(_desc);
}
