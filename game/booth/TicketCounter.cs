namespace Gloamhold;

/// <summary>The dialog in the booth that sells wheel tickets, one for each gem.</summary>
sealed class TicketCounter
{
    const int Bundle = 100; // tickets

    readonly Widget _dialog, _count;
    readonly Button _buy;
    int _wanted;

    public TicketCounter(Widget dialog)
    {
        (_dialog, _count, _buy) = (dialog, dialog["count"], dialog.Get<Button>("buy"));
        dialog["close"].Clicked = Close;
        dialog["less"].Clicked = () => _wanted = Math.Max(0, _wanted - Bundle);
        dialog["more"].Clicked = () => _wanted = (int)Math.Min(_wanted + Bundle, Math.Max(_wanted, Hero.GetGem()));
        _buy.Clicked = () =>
        {
            Hero.BuySlotTickets(_wanted);
            Close();
        };
    }

    public bool IsOpen => _dialog.Active;

    static Player Hero => GameApplication.Instance.GetPlayer()!;

    /// <summary>Opens the dialog with a bundle of tickets, or as many as the hero has gems for.</summary>
    public void Open() => Open((int)Math.Min(Bundle, Hero.GetGem()));

    public void Open(int tickets) => (_wanted, _dialog.Active) = (tickets, true);

    public void Close() => _dialog.Active = false;

    public void Refresh()
    {
        _count.Text = _buy["price/txt"].Text = GameApplication.GetKMBTxt(_wanted);
        _buy.Enabled = _wanted > 0;
    }
}
