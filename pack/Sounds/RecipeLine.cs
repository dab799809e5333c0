namespace Gloamhold.Pack;

/// <summary>A line of a recipe without its comment, and its number in the file.</summary>
readonly record struct RecipeLine(int Number, string Text);
