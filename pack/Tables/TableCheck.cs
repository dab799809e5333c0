namespace Gloamhold.Pack;

/// <summary>Turns names in cells into numbers, and collects references to check them once all tables are read.</summary>
sealed class TableCheck(Schema schema, Packing packing)
{
    readonly Dictionary<(string Kind, string Name), TableRow> _needs = [];

    public TableRow Row { private get; set; } = null!;

    /// <summary>Returns what the packed table holds for a name or a reference.</summary>
    /// <exception cref="TableFault">There is no such name.</exception>
    public string Find(string kind, string text)
    {
        if (schema.Names.TryGetValue(kind, out var names))
            return names.TryGetValue(text, out int value) ? $"{value}"
                : int.TryParse(text, out int number) && names.ContainsValue(number) ? text
                : throw new TableFault($"there is no {kind} \"{text}\"; there are {string.Join(", ", names.Keys)}");
        if (text is not ("" or "0"))
            _needs.TryAdd((kind, text), Row);
        return text;
    }

    /// <summary>Checks all references, once every table is read.</summary>
    /// <param name="ids">The ids of each table.</param>
    public void Finish(IReadOnlyDictionary<string, HashSet<string>> ids)
    {
        foreach (var ((kind, name), row) in _needs)
            if (schema.Tables.ContainsKey(kind) || schema.Either.ContainsKey(kind))
            {
                if (!schema.Either.GetValueOrDefault(kind, [kind]).Any(table => Has(table, name, ids)))
                    packing.Fault(row.File, row.Line, $"there is no {kind} \"{name}\"");
            }
            else
                packing.Need(kind is "model" or "sound" ? "entry" : kind, kind switch
                {
                    "model" => name + ".model",
                    "sound" => name + ".qoa",
                    _ => name,
                }, row.File, row.Line);
    }

    public bool Knows(string table, string id) =>
        _needs.ContainsKey((table, id)) || schema.Either.Any(either => either.Value.Contains(table) && _needs.ContainsKey((either.Key, id)));

    bool Has(string table, string name, IReadOnlyDictionary<string, HashSet<string>> ids) =>
        ids.GetValueOrDefault(table)?.Contains(name) == true
        || schema.Tables[table].Known is var (from, to) && double.TryParse(name, out double id) && id >= from && id <= to;
}
