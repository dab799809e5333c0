namespace Gloamhold;

/// <summary>A thing of the king's household.</summary>
public sealed class ArtifactData(CsvRow row)
{
    public const int Orders = 6;

    public readonly uint id = row.Uint(0);
    public readonly string _icon = row.Text(1);
    public readonly uint _name = row.UintOr0(2);
    public readonly uint _desc = row.UintOr0(3);
    public readonly uint _chipID = row.UintOr0(4); // what raises its stars
    public readonly string _upgradeChipCount = row.Text(5);
    public readonly string _lvUp = row.Text(6);
    public readonly string[] _rightForStars = [.. Enumerable.Range(8, 8).Select(row.Text)];
    public readonly (uint Least, uint Most)[] _attrsForOrders = [.. row.Pairs(16)]; // what an attribute of each colour is worth
    public readonly string _break = row.Text(17);
    public readonly string[] _attrsRand = [.. Enumerable.Range(18, Orders).Select(row.Text)];
    public readonly uint[] _arrRightRewiew = row.Uints(24);

    /// <summary>Draws how good an attribute of a new one is, by the weights of its colour; 0 for nothing.</summary>
    /// <param name="kind">1 to 5.</param>
    public int DrawGrade(uint order, uint kind, Dice dice)
    {
        foreach (string entry in _attrsRand[order - 1].Split(';'))
        {
            uint[] numbers = Numbers(entry);
            if (numbers.Length == 0 || numbers[0] != kind)
                continue;
            var grades = numbers[1..].Chunk(2).Where(static pair => pair.Length == 2).ToArray();
            long drawn = dice.Whole(0, (int)grades.Sum(static pair => pair[1]));
            uint grade = Array.Find(grades, pair => (drawn -= pair[1]) < 0)?[0] ?? 0;
            if (grade >= 1 && grade <= _attrsForOrders.Length)
                return (int)grade;
        }
        return 0;
    }

    /// <summary>Draws the advantage in a place of a new one; 0 if its colour has none there.</summary>
    public uint DrawRight(uint order, int slot, Dice dice) => RightsOf(order, slot) is { } rights ? rights[dice.Whole(1, rights.Length)] : 0;

    /// <summary>Those of a colour have an advantage in that place.</summary>
    public bool HasRight(uint order, int slot) => RightsOf(order, slot) is not null;

    /// <summary>What one of that colour is broken down into.</summary>
    public IEnumerable<(uint Id, int Count)> GetPieces(uint order) =>
        Numbers(_break.Split(';').ElementAtOrDefault((int)order - 1) ?? "").Chunk(2).Where(static pair => pair.Length == 2).Select(static pair => (pair[0], (int)pair[1]));

    /// <summary>The colour, and the advantages of which one comes.</summary>
    uint[]? RightsOf(uint order, int slot) => _rightForStars[slot].Split(';').Select(Numbers).LastOrDefault(entry => entry.Length > 1 && entry[0] == order);

    static uint[] Numbers(string entry) => [.. entry.Split('_').Select(static part => uint.TryParse(part, out uint number) ? number : 0)];

    public static bool Load(Dictionary<uint, ArtifactData> map) => Records.Load("@artifact", map, row => new(row));

    public string GetName() => Records.Text(_name);

    public string GetDesc() => Records.Text(_desc);
}
