namespace Gloamhold;

/// <summary>A kind of artifact.</summary>
public sealed class ArtifactData(CsvRow row)
{
    public const int OrderCount = 6;

    public readonly uint id = row.Uint(0);
    public readonly string _icon = row.Text(1);
    public readonly uint _name = row.UintOr0(2);
    public readonly uint _desc = row.UintOr0(3);
    public readonly uint _chipID = row.UintOr0(4); // the item that pays for stars
    public readonly string _upgradeChipCount = row.Text(5); // the price of each star, in star gems
    public readonly string _lvUp = row.Text(6); // the price of each level, in polish
    public readonly string[] _rightForStars = [.. Enumerable.Range(8, 8).Select(row.Text)]; // a cell for each slot: "2_68032_68042;…" gives colour 2 one of two advantages
    public readonly (uint Least, uint Most)[] _attrsForOrders = [.. row.Pairs(16)]; // the range of an attribute's value, by colour
    public readonly string _break = row.Text(17); // the items from breaking an artifact down, for each colour: "50_4_51_1;…"
    public readonly string[] _attrsRand = [.. Enumerable.Range(18, OrderCount).Select(row.Text)]; // a cell for each colour: "3_2_60_3_40;…" gives attribute 3 quality 2 or 3, by weight
    public readonly uint[] _arrRightRewiew = row.Uints(24); // the text of each slot, shown where there is no advantage yet

    /// <summary>Draws the quality of a new artifact's attribute, 1 to 6, by the weights for the artifact's colour; 0 if it lacks the attribute.</summary>
    /// <param name="kind">The number of the attribute, 1 to 5.</param>
    public int DrawGrade(uint order, uint kind, Dice dice)
    {
        foreach (string entry in _attrsRand[order - 1].Split(';'))
        {
            uint[] numbers = ParseNumbers(entry);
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

    /// <summary>Draws the advantage in a slot of a new artifact; 0 if its colour has none there.</summary>
    public uint DrawRight(uint order, int slot, Dice dice) => GetRightEntry(order, slot) is { } rights ? rights[dice.Whole(1, rights.Length)] : 0;

    public bool HasRight(uint order, int slot) => GetRightEntry(order, slot) is not null;

    public IEnumerable<(uint Id, int Count)> GetPieces(uint order) =>
        ParseNumbers(_break.Split(';').ElementAtOrDefault((int)order - 1) ?? "").Chunk(2).Where(static pair => pair.Length == 2).Select(static pair => (pair[0], (int)pair[1]));

    /// <summary>The colour, followed by the advantages that can be drawn for the slot; null if the colour has none there.</summary>
    uint[]? GetRightEntry(uint order, int slot) => _rightForStars[slot].Split(';').Select(ParseNumbers).LastOrDefault(entry => entry.Length > 1 && entry[0] == order);

    static uint[] ParseNumbers(string entry) => [.. entry.Split('_').Select(static part => uint.TryParse(part, out uint number) ? number : 0)];

    public static bool Load(Dictionary<uint, ArtifactData> map) => Records.Load("@artifact", map, row => new(row));

    public string GetName() => Records.Text(_name);

    public string GetDesc() => Records.Text(_desc);
}
