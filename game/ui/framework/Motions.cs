namespace Gloamhold;

/// <summary>Short animations for a widget that has just changed.</summary>
static class Motions
{
    /// <summary>Sets the scale of a widget and lets it return to 1.</summary>
    public static void ScaleBackFrom(this Widget widget, float from, float seconds, Ease ease = Ease.OutBack)
    {
        widget.Scale = new(from);
        widget.ScaleTo(1, seconds).Ease(ease).Real().JumpIfHidden();
    }

    /// <summary>Lights up a widget, and fades it out.</summary>
    public static void Flash(this Widget light, float seconds, float alpha = .9f)
    {
        light.Alpha = alpha;
        light.FadeTo(0, seconds).Real().JumpIfHidden();
    }
}
