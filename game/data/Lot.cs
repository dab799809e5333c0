namespace Gloamhold;

/// <summary>Draws one of several, each as often as it weighs.</summary>
static class Lot
{
    /// <summary>Null if nothing weighs anything.</summary>
    public static T? Draw<T>(IReadOnlyCollection<T> all, Func<T, int> weight) where T : class
    {
        int left = GameApplication.Instance.GetRandom().Whole(0, all.Sum(weight));
        return all.FirstOrDefault(one => (left -= weight(one)) < 0);
    }
}
