namespace Gloamhold;

/// <summary>A word of the console, and what it does with the hero who plays.</summary>
/// <param name="Takes">What is typed behind the word; what stands in brackets may be left out.</param>
public sealed record Command(string Word, string Takes, Action<Player, CommandLine> Do)
{
    public override string ToString() => $"{Word} {Takes}".TrimEnd();
}
