/*
 * Tests that each CameraPicture draws its own model and nothing else, though the models share one
 * scene. What DrawList collects for a camera counts as seen, so nothing has to be rendered. The
 * helper Seen does this for both pictures and for an ordinary camera.
 */
namespace Gloamhold.Tests;

public class CameraPictureTests
{
    readonly Hand _hand = new();

    [Fact]
    public void Each_picture_shows_its_own_model_which_no_other_camera_sees()
    {
        var models = new ModelLibrary(new()); // without files, the library returns a gem for every model
        var window = _hand.Open("""<view name="left" at="l 0 0 300 300"/><view name="right" at="r 0 0 300 300"/>""");
        Figure left = window.Get<CameraPicture>("left").Show(models, "a"), right = window.Get<CameraPicture>("right").Show(models, "b");
        // Repeated calls give the right picture many chances to land on the place of the left
        // model. Afterwards its camera must see only the latest figure.
        for (int page = 0; page < 20; page++)
        {
            right = window.Get<CameraPicture>("right").Show(models, "b");
            Assert.NotEqual(left.Node.WorldPosition, right.Node.WorldPosition);
        }
        // Only 5 units from the left model, so that distance isn't what hides it.
        var world = new Node("camera", _hand.Canvas.Scene.Root) { Position = left.Node.WorldPosition - new System.Numerics.Vector3(0, 0, 5) }.Add(new Camera());
        window.Scale = new(.1f); // like a window that grows while it opens
        _hand.Wait();
        // The background work has to be finished first; the frames after it let the scene use the
        // results.
        _hand.Canvas.Scene.WaitForBackground();
        _hand.Wait();

        Assert.Equal([left], Seen(window.Get<CameraPicture>("left").Camera!));
        Assert.Equal([right], Seen(window.Get<CameraPicture>("right").Camera!));
        Assert.Empty(Seen(world));

        window.DestroyNow();
        Assert.True(left.Gone && right.Gone);
    }

    List<Figure> Seen(Camera camera)
    {
        var (view, list) = (new WorldView(), new DrawList());
        // Collect reads the view, so it has to be updated for the same camera first.
        view.Update(_hand.Canvas.Scene, camera);
        list.Collect(_hand.Canvas.Scene, camera, view, Quality.Fantastic, isWorld: false);
        return [.. list.Figures.SelectMany(copies => copies.Figures)];
    }
}
