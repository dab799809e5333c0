/*
 * Holds the named values and functions that formulas can use. ReadLine turns a line into an entry:
 * a curve or a head with brackets becomes a function, a bare name a value, and FormulaReader
 * compiles what stands right of the "=". Compiled formulas come back through Find and Call when
 * they run, so a line may use names that are defined further down, and an unknown name is a fault
 * only then. A later entry replaces an earlier one of its name, even a built-in function.
 */
namespace Gloamhold.Pack;

/// <summary>
/// The formulas of assets/tables/balance.txt: <c>name(a, b) = formula</c>, <c>name = formula</c>, and <c>curve name 1:5 10:40 60:900</c>, which
/// grows by the same factor with each step between two points and is constant beyond the ends. <c>line</c> grows by the same amount instead.
/// </summary>
sealed class Balance
{
    readonly Dictionary<string, Func<object[], object>> _functions = new()
    {
        ["min"] = static values => values.Min(Value.ToNumber),
        ["max"] = static values => values.Max(Value.ToNumber),
        ["floor"] = static values => Math.Floor(Value.ToNumber(values[0])),
        ["ceil"] = static values => Math.Ceiling(Value.ToNumber(values[0])),
        ["round"] = static values => Math.Round(Value.ToNumber(values[0]), values.Length > 1 ? (int)Value.ToNumber(values[1]) : 0, MidpointRounding.AwayFromZero),
        ["sqrt"] = static values => Math.Sqrt(Value.ToNumber(values[0])),
        ["nice"] = static values => RoundToPrice(Value.ToNumber(values[0])),
        ["count"] = static values => (double)((List<ListRow>)values[0]).Count,
    };
    /// <summary>
    /// Holds finished values from Add beside Formula delegates from ReadLine; Find tells them apart
    /// by their type.
    /// </summary>
    readonly Dictionary<string, object> _values = [];

    /// <param name="numbers">The numbers of the schema's names by kind, for formulas such as <c>number('slot', 'armour')</c>.</param>
    public Balance(IReadOnlyDictionary<string, Dictionary<string, int>> numbers) =>
        _functions["number"] = values => (double)(numbers.GetValueOrDefault((string)values[0])?.TryGetValue((string)values[1], out int number) == true
            ? number : throw new TableFault($"there is no {values[0]} \"{values[1]}\""));

    public void Add(string name, object value) => _values[name] = value;

    public void ReadLine(string line)
    {
        if (line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [("curve" or "line") and var kind, var curve, .. var points])
        {
            (double X, double Y)[] curvePoints = [.. points.Select(point => point.Split(':') is [var x, var y]
                ? (Value.ToNumber(Value.Parse(x)), Value.ToNumber(Value.Parse(y)))
                : throw new TableFault($"\"{point}\" is no point such as 10:400"))];
            if (curvePoints.Length < 2)
                throw new TableFault("a curve has two points at least");
            _functions[curve] = values => Interpolate(curvePoints, Value.ToNumber(values[0]), curved: kind == "curve");
            return;
        }
        // The first = ends the head, so the formula itself may compare: "rich = gold >= 100" is
        // split before "gold".
        int equals = line.IndexOf('=');
        if (equals < 0)
            throw new TableFault("is neither \"name = formula\" nor a curve");
        string[] head = line[..equals].Split(['(', ',', ')'], StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        var formula = FormulaReader.Read(line[(equals + 1)..].Trim(), this);
        string[] arguments = head[1..];
        // "cost()" and "cost" leave the same single word in head, so the line itself must tell a
        // function without arguments from a value.
        if (!line[..equals].Contains('('))
            _values[head[0]] = formula;
        else
            _functions[head[0]] = values =>
            {
                if (values.Length != arguments.Length)
                    throw new TableFault($"{head[0]} takes {arguments.Length} values, not {values.Length}");
                // Starting from the empty scope hides the caller's loop variables and lets: the
                // formula sees its arguments and the names of the balance.
                var scope = Scope.Empty;
                for (int i = 0; i < values.Length; i++)
                    scope = scope.With(arguments[i], values[i]);
                return formula(scope);
            };
    }

    /// <summary>
    /// A formula is calculated anew at each use, so it follows later changes to the names in it.
    /// </summary>
    public object Find(string name) => _values.GetValueOrDefault(name) switch
    {
        Formula formula => formula(Scope.Empty),
        { } value => value,
        null => throw new TableFault($"there is no \"{name}\""),
    };

    public object Call(string name, object[] values) => _functions.TryGetValue(name, out var call) ? call(values) : throw new TableFault($"there is no formula \"{name}\"");

    /// <summary>Rounds to a number that looks like a price: two significant digits, the second one even from 100 on.</summary>
    static double RoundToPrice(double value)
    {
        // This also keeps zero and negative numbers away from the logarithm.
        if (value < 10)
            return Math.Round(value, MidpointRounding.AwayFromZero);
        // For 347 the step is 10 * 2 = 20, and 17.35 steps round to 17, which gives 340. For 47.3
        // the step is 1, which gives 47.
        double step = Math.Pow(10, Math.Floor(Math.Log10(value)) - 1) * (value >= 100 ? 2 : 1);
        return Math.Round(value / step, MidpointRounding.AwayFromZero) * step;
    }

    /// <summary>
    /// The points must stand in ascending order of X, because the first and last are taken as the
    /// limits.
    /// </summary>
    static double Interpolate((double X, double Y)[] points, double x, bool curved)
    {
        x = Math.Clamp(x, points[0].X, points[^1].X);
        // At the first point the index found is 0; Max makes it 1, so that there is a point before
        // it.
        int next = Math.Max(1, Array.FindIndex(points, point => point.X >= x));
        var (from, to) = (points[next - 1], points[next]);
        double share = (x - from.X) / (to.X - from.X);
        return curved ? from.Y * Math.Pow(to.Y / from.Y, share) : from.Y + (to.Y - from.Y) * share;
    }
}
