namespace Gloamhold;

/// <summary>Shows models in the pictures of windows.</summary>
static class ModelView
{
    /// <summary>Shows a model and returns its figure. If the model is shown already, its figure stays as it is.</summary>
    /// <param name="size">The share of the picture that the model fills without wings and weapons.</param>
    public static Figure Stand(this CameraPicture view, string model, float size = .9f) =>
        view.Figure is { Gone: false } figure && figure.Model == model ? figure : view.Show(GameApplication.Instance.Library.Models, model, size);
}
