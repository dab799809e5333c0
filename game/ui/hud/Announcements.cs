namespace Gloamhold;

static class Announcements
{
    const float ShrinkSeconds = .25f, ShownSeconds = .6f, FadeSeconds = .3f;

    /// <summary>Shows a large word above everything, and fades it out.</summary>
    public static void Announce(this Widget word, string text)
    {
        word.StopTweens(); // the last word may still be fading out
        word.Text = text;
        (word.Active, word.Alpha, word.Scale) = (true, 1, new(2.2f));
        word.ScaleTo(1, ShrinkSeconds).Ease(Ease.OutBack);
        word.FadeTo(0, FadeSeconds).Delay(ShownSeconds).JumpIfHidden().Then(() => word.Active = false);
    }
}
