using static Gloamhold.eStatusType;

namespace Gloamhold;

public sealed partial class StatusData
{
    const int Elements = 4;

    // "at" is the column in which the status begins. Its type is in at + 14, and its effect, whose form depends on the type, in at + 28.

    // Reads the type from a cell such as "17_201_202": type 17, triggered by the skills 201 and 202.
    static eStatusType ReadType(CsvRow row, int at)
    {
        var cell = row[at + 14];
        int cut = cell.IndexOf('_');
        return (eStatusType)(CsvRow.Number<uint>(cut < 0 ? cell : cell[..cut]) ?? throw row.BadCellAt(at + 14));
    }

    static uint[] ReadTriggerSkills(CsvRow row, int at) => ReadType(row, at) == eStatusTypeSkillAttack ? row.Uints(at + 14, '_')[1..] : [];

    static bool IsTrigger(CsvRow row, int at) => ReadType(row, at) is eStatusTypeNormalAttack or eStatusTypeSkillAttack;

    // True if the effect is a text, not a number.
    static bool HasTextEffect(CsvRow row, int at) => IsTrigger(row, at)
        || ReadType(row, at) is (>= eStatusTypeMagicProtectedPhy and <= eStatusTypeMagicProtectedToxic) or eStatusTypeForbitSkill;

    static uint[] ReadEffectIds(CsvRow row, int at) => IsTrigger(row, at) || ReadType(row, at) == eStatusTypeForbitSkill ? row.Uints(at + 28) : [];

    static byte ReadColourPart(CsvRow row, int column) => (byte)(Math.Clamp(row.Float(column), 0, 1) * 255 + .5f);

    // Combines seven cells, one for each condition; "column" is the first.
    static eStatusRemoveCondition ReadRemoveConditions(CsvRow row, int column)
    {
        int ends = 0;
        for (int i = 0; i < 7; i++)
            if (row.Uint(column + i) == 1)
                ends |= 1 << i;
        return (eStatusRemoveCondition)ends;
    }

    // Reads what happens at the end of a status, such as "1_0.2": kind 1 gives health to the owner, here 20 %.
    static (uint Kind, string Value) ReadFinish(CsvRow row, int column) =>
        row.List(column, '_') is [var kind, var value, ..] ? (CsvRow.Number<uint>(kind) ?? throw row.BadCellAt(column), value) : (0, "");

    // For each element, one of four neighbouring cells holds an effect and its share, such as "2_0.1".
    static uint[] ReadElementEffects(CsvRow row, int column) => [.. Enumerable.Range(column, Elements).Select(cell => RecordCells.ShareOr0(row[cell]).Kind)];

    static float[] ReadElementRates(CsvRow row, int column) => [.. Enumerable.Range(column, Elements).Select(cell => RecordCells.ShareOr0(row[cell]).Share)];

    // Reads a cell such as "0.1;0.05": 5 % more damage for each 10 % of lost health.
    static (float Step, float Rate) ReadDamageSteps(CsvRow row, int column) => row.List(column) is [var step, var rate]
        ? (CsvRow.Number<float>(step) ?? throw row.BadCellAt(column), CsvRow.Number<float>(rate) ?? throw row.BadCellAt(column))
        : (0, 0);
}
