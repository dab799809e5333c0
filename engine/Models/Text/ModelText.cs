/*
 * Splits a file into models and builds a tree of lines for each from the indentation. The stack
 * holds the current line's ancestors, with indents growing towards the top. Finish gives a model
 * its raw text once its last line is known.
 */
namespace Gloamhold.Engine;

/// <summary>The text of one model, split into lines. The first line is "model" and the name; "#" starts a comment.</summary>
sealed record ModelText(string Name, ModelLine Top, string Text)
{
    /// <summary>Splits a file into its models. Lines before the first model are faults.</summary>
    public static List<ModelText> Read(string file, string text, Action<ModelFault> fault)
    {
        var models = new List<ModelText>();
        var above = new Stack<(int Indent, ModelLine Line)>();
        string[] lines = text.Split('\n');
        int start = 0;
        for (int i = 0; i < lines.Length; i++)
        {
            // TrimEnd also removes the "\r" of Windows line ends, which the split into words would
            // leave in.
            string content = lines[i].Split('#')[0].TrimEnd();
            string[] words = content.Split((char[])[' ', '\t'], StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;
            var line = new ModelLine(file, i + 1, words);
            int indent = content.Length - content.TrimStart().Length;
            if (words[0] == "model" && indent == 0)
            {
                // Has to run before start moves on and the new model is added, as it completes the
                // previous one.
                Finish(i);
                start = i;
                above.Clear();
                // With an indent of -1 the model's line is never popped below.
                above.Push((-1, line));
                if (words.Length != 2)
                    fault(line.Fault("a model needs one name"));
                models.Add(new(words.ElementAtOrDefault(1) ?? "", line, ""));
                continue;
            }
            if (above.Count == 0)
            {
                fault(line.Fault("stands before the first \"model\""));
                continue;
            }
            // After indents 0, 2 and 4, a line at 2 pops the 4 and the old 2 and goes below the 0.
            while (above.Peek().Indent >= indent)
                above.Pop();
            above.Peek().Line.Below.Add(line);
            above.Push((indent, line));
        }
        Finish(lines.Length);
        return models;

        void Finish(int end)
        {
            if (models.Count > 0)
                models[^1] = models[^1] with { Text = string.Join('\n', lines[start..end]) + "\n" };
        }
    }
}
