namespace Gloamhold.Engine;

/// <summary>The languages of the game, in the order of the columns of its texts.</summary>
public enum Language { English = 1, Simplified, Traditional, Russian }
