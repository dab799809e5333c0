namespace Gloamhold;

// Runs what is typed into the console.
public sealed partial class uiManager
{
    /// <summary>Runs a line of the console. Only the player's own input may be run, never text from the server or from other players.</summary>
    /// <returns>The answer to show; empty if there is none.</returns>
    public string RunCMD(string line)
    {
        Log.Info($"{nameof(uiManager)}.{nameof(RunCMD)} {line}");
        var commandLine = new CommandLine(line);
        if (Commands.Find(commandLine.Word) is not { } command)
            return $"{commandLine.Word}?";
        if (_game.IsAtTitle && !Of<uiHome>().IsArriving || _game.GetPlayer() is not { } hero)
            return "Nobody has come in yet.";
        try
        {
            command.Run(hero, commandLine);
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            return command.ToString();
        }
        catch (InvalidDataException fault)
        {
            return fault.Message;
        }
        Changed();
        return commandLine.Answer;
    }
}
