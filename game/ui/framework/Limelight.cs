namespace Gloamhold;

/// <summary>Shows one companion or offer on a stage made of the template "limelight".</summary>
static class Limelight
{
    const float RaysTurnSeconds = 15;

    /// <summary>Prepares the stage. Call it once, when the window has its layout.</summary>
    public static void PrepareStage(this Widget stage)
    {
        stage["rays"].SpinForever();
        var view = stage.Get<CameraPicture>("view");
        view.Add(new Dancing(view));
    }

    /// <summary>Makes the rays behind something turn without end.</summary>
    public static void SpinForever(this Widget rays) => rays.TurnBy(new(0, 0, 360), RaysTurnSeconds).Times(0).Real();

    /// <summary>Shows a model on the stage. A new one begins with a dance.</summary>
    /// <param name="attacks">A new model attacks instead of dancing, if it can.</param>
    public static void ShowModel(this Widget stage, string name, string model, Action<Figure>? dress = null, bool attacks = false)
    {
        var view = stage.Get<CameraPicture>("view");
        (stage["name"].Text, stage["icon"].Active, view.Active) = (name, false, true);
        var (before, figure) = (view.Figure, view.Stand(model, size: 1.05f));
        if (figure != before && !(attacks && figure.Animator.Play("ATTACK1")))
            view.Get<Dancing>()!.Dance();
        dress?.Invoke(figure);
    }

    /// <summary>Shows an icon, for something that has no model.</summary>
    public static void ShowPicture(this Widget stage, string name, string icon)
    {
        (stage["name"].Text, stage["icon"].Icon) = (name, icon);
        (stage["icon"].Active, stage["view"].Active) = (true, false);
    }
}
