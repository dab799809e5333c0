namespace Gloamhold;

/// <summary>What a hero usually has when he comes to a layer. Rivals are made from it.</summary>
public sealed class TypicalHeroData(CsvRow row)
{
    public readonly uint _layer = row.Uint(0);
    public readonly uint _level = row.Uint(1);
    public readonly uint _tier = row.Uint(2); // of his best gear
    public readonly uint _fresh = row.Uint(3); // the number of pieces in that tier; the others are one tier lower
    public readonly uint _rolls = row.Uint(4); // how often each piece of gear is recast; the best result counts
    public readonly uint _strengthen = row.Uint(5);
    public readonly uint _enchant = row.Uint(6);
    public readonly uint _jewel = row.Uint(7); // the level of his jewels; 0 for none
    public readonly uint _petGrade = row.Uint(8);
    public readonly uint _wing = row.Uint(9); // the number of upgrades, over all grades
    public readonly uint _artifact = row.Uint(10); // the colour of his artifact; 0 for none
    public readonly uint _polish = row.Uint(11); // the level of his artifact
    public readonly uint _power = row.Uint(12);

    public static bool Load(List<TypicalHeroData> list) => Records.Load("@typicalhero", list, row => new(row));
}
