namespace Gloamhold;

/// <summary>Words that are called out over everything.</summary>
static class Announcements
{
    const float Come = .25f, Stay = .6f, Go = .3f;

    /// <summary>Shows a word large and for a moment.</summary>
    public static void Announce(this Widget word, string text)
    {
        word.StopTweens(); // the last one may still be there
        word.Text = text;
        (word.Active, word.Alpha, word.Scale) = (true, 1, new(2.2f));
        word.ScaleTo(1, Come).Ease(Ease.OutBack);
        word.FadeTo(0, Go).Delay(Stay).Then(() => word.Active = false);
    }
}
