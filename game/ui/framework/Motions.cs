namespace Gloamhold;

/// <summary>Little movements that draw the eye to something that has just changed.</summary>
static class Motions
{
    /// <summary>It is suddenly so large, and finds back to its size.</summary>
    public static void Leap(this Widget widget, float from, float seconds, Ease ease = Ease.OutBack)
    {
        widget.Scale = new(from);
        widget.ScaleTo(1, seconds).Ease(ease).Real().JumpIfHidden();
    }

    /// <summary>It shines up, and fades.</summary>
    public static void Flash(this Widget light, float seconds, float alpha = .9f)
    {
        light.Alpha = alpha;
        light.FadeTo(0, seconds).Real().JumpIfHidden();
    }
}
