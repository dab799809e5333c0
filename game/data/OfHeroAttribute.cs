namespace Gloamhold;

/// <summary>A field of <see cref="DataManager"/> that speaks of the hero who plays. When another one comes, it begins anew.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class OfHeroAttribute : Attribute;
