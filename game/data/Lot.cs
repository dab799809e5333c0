namespace Gloamhold;

/// <summary>Draws one of several, each as often as it weighs.</summary>
static class Lot
{
    /// <summary>Nothing if nothing weighs anything.</summary>
    /// <param name="dice">The rules' own if none are given.</param>
    public static T? Draw<T>(IReadOnlyCollection<T> all, Func<T, int> weight, Dice? dice = null)
    {
        int left = (dice ?? GameApplication.Instance.GetRandom()).Whole(0, all.Sum(weight));
        return all.FirstOrDefault(one => (left -= weight(one)) < 0);
    }
}
