namespace Gloamhold;

static class Announcements
{
    const float Come = .25f, Stay = .6f, Go = .3f;

    /// <summary>Shows a large word above everything, and fades it out.</summary>
    public static void Announce(this Widget word, string text)
    {
        word.StopTweens(); // the last word may still be fading out
        word.Text = text;
        (word.Active, word.Alpha, word.Scale) = (true, 1, new(2.2f));
        word.ScaleTo(1, Come).Ease(Ease.OutBack);
        word.FadeTo(0, Go).Delay(Stay).Then(() => word.Active = false);
    }
}
