using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers one kind of request, in one batch with all that it keeps. The server finds it by its <see cref="AnswersAttribute"/>.</summary>
public interface IAnswer
{
    /// <summary>Makes the tables in which it keeps things, if they aren't there yet.</summary>
    static virtual void Prepare(Database data) { }

    JsonObject Answer(Ask ask);
}
