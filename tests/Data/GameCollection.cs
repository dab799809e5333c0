namespace Gloamhold.Tests;

/// <summary>Tests that create a game. They run one after the other, because there can be only one game at a time.</summary>
[CollectionDefinition("game", DisableParallelization = true)]
public sealed class GameCollection;
