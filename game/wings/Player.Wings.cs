namespace Gloamhold;

// What he has put into his wings.
public sealed partial class Player
{
    /// <summary>Material that went into them.</summary>
    [Saved] public RandomData._INT _nWingCost;
}
