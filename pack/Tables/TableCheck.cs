/*
 * Resolve runs for cells while tables are being built. It turns names from the schema's lists into
 * numbers at once, and only stores other references, since their target may not be read yet.
 * CheckReferences and IsReferenced therefore give right answers only after the last table is
 * built. References to tables are looked up among the ids; other kinds are handed to Packing as
 * needs.
 */
namespace Gloamhold.Pack;

/// <summary>Turns names in cells into numbers, and collects references to check them once all tables are read.</summary>
sealed class TableCheck(Schema schema, Packing packing)
{
    /// <summary>
    /// Holds the first row that uses each name, so a missing name is reported once however many
    /// cells use it.
    /// </summary>
    readonly Dictionary<(string Kind, string Name), TableRow> _references = [];

    public TableRow CurrentRow { private get; set; } = null!;

    /// <summary>Returns what the packed table holds for a name or a reference.</summary>
    public string Resolve(string kind, string text)
    {
        // If a list holds fire = 3, "fire" gives "3" and "3" stays as it is, but "4" is a fault
        // unless another name has that value.
        if (schema.Names.TryGetValue(kind, out var names))
            return names.TryGetValue(text, out int value) ? $"{value}"
                : int.TryParse(text, out int number) && names.ContainsValue(number) ? text
                : throw new TableFault($"there is no {kind} \"{text}\"; there are {string.Join(", ", names.Keys)}");
        // An empty cell and "0" refer to nothing.
        if (text is not ("" or "0"))
            _references.TryAdd((kind, text), CurrentRow);
        return text;
    }

    /// <summary>Checks all references, once every table is read.</summary>
    public void CheckReferences(IReadOnlyDictionary<string, HashSet<string>> ids)
    {
        foreach (var ((kind, name), row) in _references)
            if (schema.Tables.ContainsKey(kind) || schema.AlternativeTables.ContainsKey(kind))
            {
                // One table with the id is enough for a kind with alternatives; a plain table is
                // its own only choice.
                if (!schema.AlternativeTables.GetValueOrDefault(kind, [kind]).Any(table => HasId(table, name, ids)))
                    packing.ReportFault(row.Origin, $"there is no {kind} \"{name}\"");
            }
            else
                packing.Need(kind is "model" or "sound" ? "entry" : kind, kind switch
                {
                    "model" => name + ".model",
                    "sound" => name + ".qoa",
                    _ => name,
                }, row.Origin);
    }

    /// <summary>
    /// A row also counts as used when the reference names a group that its table belongs to.
    /// </summary>
    public bool IsReferenced(string table, string id) =>
        _references.ContainsKey((table, id)) || schema.AlternativeTables.Any(either => either.Value.Contains(table) && _references.ContainsKey((either.Key, id)));

    /// <summary>
    /// Both ends of the range are valid: with 3..9, the ids 3 and 9 need no row, but 10 does.
    /// </summary>
    bool HasId(string table, string name, IReadOnlyDictionary<string, HashSet<string>> ids) =>
        ids.GetValueOrDefault(table)?.Contains(name) == true
        || schema.Tables[table].IdsWithoutRow is var (from, to) && double.TryParse(name, out double id) && id >= from && id <= to;
}
