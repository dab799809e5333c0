namespace Gloamhold;

/// <summary>Marks a field of <see cref="DataManager"/> that belongs to one hero. It is reset when another hero plays.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class OfHeroAttribute : Attribute;
