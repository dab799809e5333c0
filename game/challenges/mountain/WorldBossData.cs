namespace Gloamhold;

/// <summary>One variant of the bosses that all heroes fight together: Mount Hiccup, and those of the sealed land. Stronger heroes meet stronger variants.</summary>
public sealed class WorldBossData(CsvRow row)
{
    const int PrizeSteps = 6, FirstGuardColumn = 5, FirstPrizeColumn = FirstGuardColumn + 2 * MonsterAttackInfo.GuardCount, FirstTowerColumn = FirstPrizeColumn + 2 * PrizeSteps + 3;

    public readonly uint _height = row.Uint(0); // the number of the variant
    public readonly uint _layer = row.Uint(1); // the layer from which heroes meet these guards of Mount Hiccup
    public readonly uint _power = row.Uint(2); // the power from which heroes meet these bosses
    public readonly uint _monster = row.Uint(3);
    public readonly long _health = CsvRow.Number<long>(row[4]) ?? throw row.BadCellAt(4);
    public readonly (uint One, uint Other)[] _guards = // the two monsters of each guard, which take turns daily
        [.. Enumerable.Range(0, MonsterAttackInfo.GuardCount).Select(i => (row.Uint(FirstGuardColumn + 2 * i), row.Uint(FirstGuardColumn + 2 * i + 1)))];

    /// <summary>The prizes for one fight, each with the least damage that earns them.</summary>
    public readonly (long Damage, string Prizes)[] _prizes = [.. Enumerable.Range(0, PrizeSteps).Select(static i => FirstPrizeColumn + 2 * i)
        .Select(column => (CsvRow.Number<long>(row[column]) ?? throw row.BadCellAt(column), row.Text(column + 1)))];

    public readonly uint _buff = row.Uint(FirstPrizeColumn + 2 * PrizeSteps); // a status that helps the hero
    public readonly uint[] _tricks = row.Uints(FirstPrizeColumn + 2 * PrizeSteps + 1);

    public readonly uint _coin = row.Uint(FirstPrizeColumn + 2 * PrizeSteps + 2); // the factor for gold prices in the celebration shop

    /// <summary>The monsters on the towers of the sealed land, with their tricks.</summary>
    public readonly (uint Monster, uint[] Tricks)[] _towers =
        [.. Enumerable.Range(0, SealedLandInfo.TowerCount).Select(i => (row.Uint(FirstTowerColumn + 2 * i), row.Uints(FirstTowerColumn + 2 * i + 1)))];

    public readonly uint _weatherMonster = row.Uint(FirstTowerColumn + 2 * SealedLandInfo.TowerCount); // the monster id of Grandmother Weather, the last boss of the sealed land
    public readonly uint[] _elementTricks = row.Uints(FirstTowerColumn + 2 * SealedLandInfo.TowerCount + 1); // Grandmother Weather's trick against each element
    public readonly uint[] _constantTricks = row.Uints(FirstTowerColumn + 2 * SealedLandInfo.TowerCount + 2); // the tricks that Grandmother Weather uses in every fight

    /// <summary>Returns the prizes as the server sends them: for each step its number, least and most damage, item ids and counts.</summary>
    public string FormatPrizes() => string.Join(';', _prizes.Select((prize, i) =>
        $"{i + 1}_{prize.Damage}_{(i + 1 < PrizeSteps ? _prizes[i + 1].Damage - 1 : long.MaxValue)}_{prize.Prizes.Replace(';', '_')}"));

    /// <summary>Returns the prizes for this damage, such as "1_50;2_300"; empty for none.</summary>
    public string PrizeFor(long damage) => damage < 1 ? "" : _prizes.LastOrDefault(prize => prize.Damage <= damage).Prizes ?? "";

    public static bool Load(List<WorldBossData> list) => Records.Load("@worldboss", list, row => new(row));
}
