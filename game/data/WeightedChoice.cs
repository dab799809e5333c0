namespace Gloamhold;

/// <summary>Draws from a list in which each entry has a weight: twice the weight is twice the chance.</summary>
static class WeightedChoice
{
    /// <summary>Returns a random entry; null or 0 if all weights are 0.</summary>
    /// <param name="dice">The random numbers to use; null for those of <see cref="GameApplication.GetRandom"/>.</param>
    public static T? Draw<T>(IReadOnlyCollection<T> all, Func<T, int> weight, Dice? dice = null)
    {
        int left = (dice ?? GameApplication.Instance.GetRandom()).Whole(0, all.Sum(weight));
        return all.FirstOrDefault(one => (left -= weight(one)) < 0);
    }
}
