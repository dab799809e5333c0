namespace Gloamhold;

/// <summary>Models in the pictures of windows.</summary>
static class ModelView
{
    /// <summary>Shows a model, and gives its figure. One that stands there already isn't disturbed.</summary>
    /// <param name="size">How much of the picture the bare model fills.</param>
    public static Figure Stand(this CameraPicture view, string model, float size = .9f) =>
        view.Figure is { Gone: false } figure && figure.Model == model ? figure : view.Show(GameApplication.Instance.Library.Models, model, size);
}
