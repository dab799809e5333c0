namespace Gloamhold.Tests;

/// <summary>Tests around the one running game, which therefore go one after the other.</summary>
[CollectionDefinition("game", DisableParallelization = true)]
public sealed class GameCollection;
