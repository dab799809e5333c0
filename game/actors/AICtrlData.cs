namespace Gloamhold;

/// <summary>The row of a monster's trick: its conditions, and the statuses and the skill that follow.</summary>
public sealed class AICtrlData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint[] _selfStatus = row.Uints(1);
    public readonly uint[] _targetStatus = row.Uints(2);
    public readonly uint _skill = row.UintOr0(3);
    public readonly uint _nameID = row.UintOr0(4);
    public readonly uint _descID = row.UintOr0(5);
    public readonly string _icon = row.Text(6);
    public readonly float _hpMax = ReadHealthRange(row[7]).Most; // highest share of health at which the trick works
    public readonly float _hpMin = ReadHealthRange(row[7]).Least;
    public readonly float _delay = row.FloatOr0(8); // total seconds that the monster's health must have been within these limits
    public readonly int _selfDamageCount = row.IntOr0(9); // hits in a row that the monster must have taken
    public readonly int _targetDamageCount = row.IntOr0(10);
    public readonly float _selfSafeTime = row.FloatOr0(11); // seconds without a hit
    public readonly float _targetSafeTime = row.FloatOr0(12);
    public readonly uint _selfStatusHas = row.UintOr0(13); // the trick waits while the monster has this status
    public readonly uint _targetStatusHas = row.UintOr0(14);
    public readonly int _triggerCount = row.IntOr0(15); // how often one monster can use the trick
    public readonly float _cooldown = row.FloatOr0(16);

    public static bool Load(Dictionary<uint, AICtrlData> map) => Records.Load("@ai_ctrl", map, row => new(row));

    static (float Most, float Least) ReadHealthRange(ReadOnlySpan<char> cell)
    {
        int cut = cell.IndexOf('_');
        return cut < 0 || cell[(cut + 1)..].Contains('_') ? (1, 0) : (RecordCells.FloatOr0(cell[..cut]), RecordCells.FloatOr0(cell[(cut + 1)..]));
    }
}
