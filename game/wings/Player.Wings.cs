namespace Gloamhold;

public sealed partial class Player
{
    /// <summary>The material that the hero has spent on his wings.</summary>
    [Saved] public RandomData._INT _nWingCost;
}
