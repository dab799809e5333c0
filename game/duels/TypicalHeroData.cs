namespace Gloamhold;

/// <summary>What a hero is expected to have when he comes to a layer.</summary>
public sealed class TypicalHeroData(CsvRow row)
{
    public readonly uint _layer = row.Uint(0);
    public readonly uint _level = row.Uint(1);
    public readonly uint _tier = row.Uint(2); // of his gear …
    public readonly uint _fresh = row.Uint(3); // … which so many pieces have; the others are a tier behind
    public readonly uint _rolls = row.Uint(4); // of a piece until he keeps it
    public readonly uint _strengthen = row.Uint(5);
    public readonly uint _enchant = row.Uint(6);
    public readonly uint _jewel = row.Uint(7); // its step; 0 for none
    public readonly uint _petGrade = row.Uint(8);
    public readonly uint _wing = row.Uint(9); // all steps together
    public readonly uint _artifact = row.Uint(10); // its colour; 0 for none
    public readonly uint _polish = row.Uint(11);
    public readonly uint _power = row.Uint(12);

    public static bool Load(List<TypicalHeroData> list) => Records.Load("@typicalhero", list, row => new(row));
}
