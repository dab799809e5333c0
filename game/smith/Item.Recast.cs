namespace Gloamhold;

// Recasting the properties of gear.
public sealed partial class Item
{
    /// <summary>Draws a replacement for a property, without changing the property yet. Returns null if there is nothing to draw from.</summary>
    internal Recast? DrawProperty(int property, Player hero)
    {
        var trial = Clone(hero);
        trial.GenerateRandomAttr((uint)property, hero);
        if (trial._arrRandomFlashTimes[property] == _arrRandomFlashTimes[property])
            return null; // each draw is counted, so nothing was drawn
        _arrRandomFlashTimes[property]++;
        return new(hero.GetGearId(this), property, trial._arrRandomType[property], trial._arrRandomVal[property], trial._arrRandomPercent[property]);
    }

    internal void ApplyRecast(Recast drawn, IPlayer hero)
    {
        (_arrRandomType[drawn.Property], _arrRandomVal[drawn.Property], _arrRandomPercent[drawn.Property]) = (drawn.Kind, drawn.Value, drawn.Percent);
        ReCalaculateAttr(hero);
    }
}
