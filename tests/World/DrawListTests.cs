/*
 * Checks how a DrawList sorts the figures of a scene: solid ones in groups of equal models, half
 * transparent ones as ghosts, and those that show through walls in a list of their own. Figures
 * that the camera cannot see are left out. The same list is collected several times, so each count
 * also shows that nothing remains from the time before.
 */
using System.Numerics;

namespace Gloamhold.Tests;

public class DrawListTests
{
    readonly Scene _scene = new();
    readonly ModelLibrary _models = new(new()); // without files, the library returns a gem for every model
    readonly DrawList _list = new();

    [Fact]
    public void Equal_figures_are_drawn_together_and_hidden_ones_not_at_all()
    {
        var camera = new Node("camera", _scene.Root) { Position = new(0, 5, -20) }.Add(new Camera { Layers = 1 });
        camera.Node.LookAt(Vector3.Zero);
        var figures = Enumerable.Range(0, 3).Select(i => AddFigure(new(i, 0, 0))).ToList();
        AddFigure(new(0, 0, -30)); // behind the camera
        // The camera's Layers are bits: 1 stands for layer 0 alone, so a figure on layer 1 is not
        // drawn.
        AddFigure(Vector3.Zero).Node.Layer = 1;
        AddFigure(Vector3.Zero).Node.Active = false;
        AddFigure(Vector3.Zero).Alpha = 0;
        _scene.Step(.1f);
        _scene.WaitForBackground();
        _scene.Step(.1f);

        Collect();
        Assert.Equal(3, Assert.Single(_list.Figures).Figures.Count);

        figures[1].Alpha = .5f;
        figures[2].PutOn("behind walls", new Guise { SeeThrough = Colour.Of(0xff0000) });
        Collect();
        // The figure with the guise counts twice, among the solid figures and behind walls.
        Assert.Equal((2, 1, 1), (Assert.Single(_list.Figures).Figures.Count, _list.Ghosts.Count, _list.BehindWalls.Count));

        (figures[0].Node.Position, figures[0].Alpha) = (new(0, 0, -5), .5f);
        (figures[2].Node.Position, figures[2].Alpha) = (new(0, 0, 5), .5f);
        // The first figure is now the nearest and the last the farthest, so the order in which
        // they were added would be wrong.
        Collect();
        Assert.Equal(_list.Ghosts.Select(static ghost => ghost.Distance).OrderDescending(), _list.Ghosts.Select(static ghost => ghost.Distance)); // the farthest first, so that near figures cover the others
        Assert.Equal(3, _list.Ghosts.Count);

        void Collect()
        {
            var view = new WorldView();
            view.Update(_scene, camera);
            _list.Collect(_scene, camera, view, Quality.Fantastic, isWorld: true);
        }
    }

    Figure AddFigure(Vector3 place) => new Node("figure", _scene.Root) { Position = place }.Add(new Figure(_models, "gem"));
}
