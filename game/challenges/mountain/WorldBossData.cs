namespace Gloamhold;

/// <summary>Those whom all heroes fight together, as heroes of one strength find them.</summary>
public sealed class WorldBossData(CsvRow row)
{
    const int Steps = 6, FirstGuard = 5, FirstStep = FirstGuard + 2 * MonsterAttackInfo.Guards, FirstTower = FirstStep + 2 * Steps + 3;

    public readonly uint _height = row.Uint(0);
    public readonly uint _layer = row.Uint(1); // who has come so deep meets these guards
    public readonly uint _power = row.Uint(2); // who is so strong meets this monster
    public readonly uint _monster = row.Uint(3);
    public readonly long _health = CsvRow.Number<long>(row[4]) ?? throw row.Bad(4);
    public readonly (uint One, uint Other)[] _guards =
        [.. Enumerable.Range(0, MonsterAttackInfo.Guards).Select(i => (row.Uint(FirstGuard + 2 * i), row.Uint(FirstGuard + 2 * i + 1)))];

    /// <summary>What he pays for one fight, from how much damage on.</summary>
    public readonly (long Damage, string Prizes)[] _prizes = [.. Enumerable.Range(0, Steps).Select(static i => FirstStep + 2 * i)
        .Select(column => (CsvRow.Number<long>(row[column]) ?? throw row.Bad(column), row.Text(column + 1)))];

    public readonly uint _buff = row.Uint(FirstStep + 2 * Steps); // helps the hero
    public readonly uint[] _tricks = row.Uints(FirstStep + 2 * Steps + 1);

    public readonly uint _coin = row.Uint(FirstStep + 2 * Steps + 2); // what a gold price of the celebration shop counts there

    /// <summary>Who stands on the towers of the sealed land, and what each can do.</summary>
    public readonly (uint Monster, uint[] Tricks)[] _towers =
        [.. Enumerable.Range(0, SealedLandInfo.Towers).Select(i => (row.Uint(FirstTower + 2 * i), row.Uints(FirstTower + 2 * i + 1)))];

    public readonly uint _weather = row.Uint(FirstTower + 2 * SealedLandInfo.Towers); // who knits behind them …
    public readonly uint[] _answers = row.Uints(FirstTower + 2 * SealedLandInfo.Towers + 1); // … her answer to each element …
    public readonly uint[] _habits = row.Uints(FirstTower + 2 * SealedLandInfo.Towers + 2); // … and what she does in every fight

    /// <summary>The prizes as the world tells them: step, least and most damage, and what there is for that.</summary>
    public string TellPrizes() => string.Join(';', _prizes.Select((prize, i) =>
        $"{i + 1}_{prize.Damage}_{(i + 1 < Steps ? _prizes[i + 1].Damage - 1 : long.MaxValue)}_{prize.Prizes.Replace(';', '_')}"));

    /// <summary>What he pays for so much: "1_50;2_300", or nothing.</summary>
    public string PrizeFor(long damage) => damage < 1 ? "" : _prizes.LastOrDefault(prize => prize.Damage <= damage).Prizes ?? "";

    public static bool Load(List<WorldBossData> list) => Records.Load("@worldboss", list, row => new(row));
}
