namespace Gloamhold;

/// <summary>Puts one thing into the light of the template "limelight": who has come, or what is offered.</summary>
static class Limelight
{
    const float RaysSeconds = 15; // for a turn

    /// <summary>Once, when the window's layout stands.</summary>
    public static void Light(this Widget stage)
    {
        stage["rays"].Radiate();
        var view = stage.Get<CameraPicture>("view");
        view.Add(new Dancing(view));
    }

    /// <summary>Lets the rays behind something turn, from now on.</summary>
    public static void Radiate(this Widget rays) => rays.TurnBy(new(0, 0, 360), RaysSeconds).Times(0).Real();

    /// <summary>Shows a model, which is glad to be there.</summary>
    /// <param name="dress">What it wears or holds.</param>
    /// <param name="strikes">It shows first how it fights, if it does.</param>
    public static void ShowModel(this Widget stage, string name, string model, Action<Figure>? dress = null, bool strikes = false)
    {
        var view = stage.Get<CameraPicture>("view");
        (stage["name"].Text, stage["icon"].Active, view.Active) = (name, false, true);
        var (before, figure) = (view.Figure, view.Stand(model, size: 1.05f));
        if (figure != before && !(strikes && figure.Animator.Play("ATTACK1")))
            view.Get<Dancing>()!.Dance();
        dress?.Invoke(figure);
    }

    /// <summary>Shows what has no model.</summary>
    public static void ShowPicture(this Widget stage, string name, string icon)
    {
        (stage["name"].Text, stage["icon"].Icon) = (name, icon);
        (stage["icon"].Active, stage["view"].Active) = (true, false);
    }
}
