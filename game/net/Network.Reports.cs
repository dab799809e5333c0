namespace Gloamhold;

// Reports of what the hero has done. Only the server's answer says what that brings.
public sealed partial class Network
{
    int _openReports;

    /// <summary>Sends a report, and repeats it if no answer comes. Until then no other hero can replace this one, so that prizes and refunds reach the right one.</summary>
    /// <param name="send">Sends the request. Calls the first callback when the server has answered, the second if no answer came.</param>
    /// <param name="unanswered">Called if the last try has failed, too.</param>
    void Report(Action<Action, Action> send, Action? unanswered, int tries = 2)
    {
        _openReports++;
        Send(tries);

        void Send(int triesLeft) => send(() => Settle(null), () =>
        {
            if (triesLeft > 1)
                Send(triesLeft - 1);
            else
                Settle(unanswered);
        });

        void Settle(Action? then)
        {
            _openReports--;
            then?.Invoke();
            CopyForCallers();
        }
    }
}
