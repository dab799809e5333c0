using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers one kind of request, in one database transaction. The server finds the class by its <see cref="AnswersAttribute"/>.</summary>
public interface IAnswer
{
    /// <summary>Creates the class's tables in the database if they don't exist yet.</summary>
    static virtual void Prepare(Database data) { }

    JsonObject Answer(Ask ask);
}
