namespace Gloamhold;

/// <summary>A command of the console: its word, and what it does to the hero.</summary>
/// <param name="Arguments">The arguments, as the console shows them. Those in brackets can be left out.</param>
public sealed record Command(string Word, string Arguments, Action<Player, CommandLine> Run)
{
    public override string ToString() => $"{Word} {Arguments}".TrimEnd();
}
