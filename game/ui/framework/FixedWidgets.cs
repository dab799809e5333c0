namespace Gloamhold;

/// <summary>Shows a list in a fixed number of widgets.</summary>
static class FixedWidgets
{
    /// <summary>Fills one widget for each element of a list, and hides the widgets that are left over.</summary>
    public static void Fill<TPlace, T>(this IEnumerable<TPlace> places, IReadOnlyList<T> things, Action<TPlace, T> fill) where TPlace : Widget =>
        places.Fill(things, (place, thing, _) => fill(place, thing));

    /// <inheritdoc cref="Fill{TPlace, T}(IEnumerable{TPlace}, IReadOnlyList{T}, Action{TPlace, T})"/>
    public static void Fill<TPlace, T>(this IEnumerable<TPlace> places, IReadOnlyList<T> things, Action<TPlace, T, int> fill) where TPlace : Widget
    {
        foreach (var (i, place) in places.Index())
        {
            place.Active = i < things.Count;
            if (place.Active)
                fill(place, things[i], i);
        }
    }
}
