namespace Gloamhold;

/// <summary>A command of the console: its word, and what it does to the hero.</summary>
/// <param name="Takes">The arguments, as the console shows them. Those in brackets can be left out.</param>
public sealed record Command(string Word, string Takes, Action<Player, CommandLine> Do)
{
    public override string ToString() => $"{Word} {Takes}".TrimEnd();
}
