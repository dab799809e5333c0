namespace Gloamhold;

/// <summary>How a fight has ended for the hero.</summary>
public enum FightResult
{
    Won,
    Lost,
    Fled,
}
