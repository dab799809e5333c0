namespace Gloamhold;

// Properties that are drawn anew.
public sealed partial class Item
{
    /// <summary>Draws a new property for one that it has, without changing anything yet. Null if there is nothing to draw from.</summary>
    internal Recast? DrawProperty(int property, Player hero)
    {
        var trial = Clone(hero);
        trial.GenerateRandomAttr((uint)property, hero);
        if (trial._arrRandomFlashTimes[property] == _arrRandomFlashTimes[property])
            return null;
        _arrRandomFlashTimes[property]++;
        return new(hero.NumberOf(this), property, trial._arrRandomType[property], trial._arrRandomVal[property], trial._arrRandomPercent[property]);
    }

    internal void Take(Recast drawn, IPlayer hero)
    {
        (_arrRandomType[drawn.Property], _arrRandomVal[drawn.Property], _arrRandomPercent[drawn.Property]) = (drawn.Kind, drawn.Value, drawn.Percent);
        ReCalaculateAttr(hero);
    }
}
