namespace Gloamhold.Engine;

/// <summary>A line of a model's text with the lines that are indented below it.</summary>
sealed class ModelLine(string file, int number, string[] words)
{
    public string File => file;
    public int Number => number;
    public string[] Words => words;
    public List<ModelLine> Below { get; } = [];

    public ModelFault Fault(string what) => new(file, number, what);
}
