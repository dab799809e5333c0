namespace Gloamhold;

/// <summary>The dialog in the booth that sells wheel tickets, one for each gem.</summary>
sealed class TicketDialog
{
    const int TicketsPerStep = 100;

    readonly Widget _dialog, _count;
    readonly Button _buy;
    int _ticketCount;

    public TicketDialog(Widget dialog)
    {
        (_dialog, _count, _buy) = (dialog, dialog["count"], dialog.Get<Button>("buy"));
        dialog["close"].Clicked = Close;
        dialog["less"].Clicked = () => _ticketCount = Math.Max(0, _ticketCount - TicketsPerStep);
        dialog["more"].Clicked = () => _ticketCount = (int)Math.Min(_ticketCount + TicketsPerStep, Math.Max(_ticketCount, Hero.GetGem()));
        _buy.Clicked = () =>
        {
            Hero.BuySlotTickets(_ticketCount);
            Close();
        };
    }

    public bool IsOpen => _dialog.Active;

    static Player Hero => GameApplication.Instance.GetPlayer()!;

    /// <summary>Opens the dialog with <see cref="TicketsPerStep"/> tickets, or fewer if the hero lacks the gems.</summary>
    public void Open() => Open((int)Math.Min(TicketsPerStep, Hero.GetGem()));

    public void Open(int tickets) => (_ticketCount, _dialog.Active) = (tickets, true);

    public void Close() => _dialog.Active = false;

    public void Refresh()
    {
        _count.Text = _buy["price/txt"].Text = GameApplication.GetKMBTxt(_ticketCount);
        _buy.Enabled = _ticketCount > 0;
    }
}
