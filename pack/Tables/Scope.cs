namespace Gloamhold.Pack;

/// <summary>The names that a formula can use. Each scope adds one name to those of its outer scope.</summary>
sealed record Scope(Scope? Outer, string Name, object Value)
{
    public static readonly Scope Empty = new(null, "", "");

    public Scope With(string name, object value) => new(this, name, value);

    /// <summary>The rows of lists that have names here, the innermost first.</summary>
    public IEnumerable<ListRow> ListRows
    {
        get
        {
            for (var scope = this; scope is not null; scope = scope.Outer)
                if (scope.Value is ListRow row)
                    yield return row;
        }
    }

    public object? Find(string name)
    {
        for (var scope = this; scope is not null; scope = scope.Outer)
            if (scope.Name == name)
                return scope.Value;
        return null;
    }
}
