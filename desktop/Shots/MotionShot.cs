/*
 * Lays out one row per clip and one column per moment, on a single board. Each cell holds its own
 * figure, whose animator is stopped and then moved to its share of the clip.
 */
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>Clips as rows of moments, for whoever draws them.</summary>
static class MotionShot
{
    const int Moments = 6;

    static readonly (string Model, string Clip)[] _rows =
    [
        ("hero", "RUN"), ("hero", "ATTACK1"), ("hero", "DUNT"), ("hero", "BEAT"), ("hero", "DEATH"), ("slime", "ATTACK1"), ("slime", "DUNT"),
    ];

    public static void Build(Stage stage, Canvas canvas, WorldLibrary library)
    {
        var board = new Board(stage, canvas, width: 12);
        for (int row = 0; row < _rows.Length; row++)
        {
            var (model, state) = _rows[row];
            var clip = library.Models[model].Clips[state];
            for (int i = 0; i < Moments; i++)
            {
                // A loop ends where it begins, so its six moments stop at 5/6; other clips run
                // from 0 to 1 in steps of .2 to show the last pose.
                float part = i / (float)(clip.Loops ? Moments : Moments - 1);
                // The first cell names the row; the others give the seconds passed, such as 0.30
                // for .2 of a clip of 1.5 seconds.
                string name = i == 0 ? $"{model} {state}" : $"{part * clip.Length:0.00}";
                var figure = board.Place(70 + i * 116, 160 + row * 175, name, yaw: -50).Add(new Figure(library.Models, model));
                if (model == "hero")
                    figure.Wear("CAPE cape1 WEAPON sword2 LSHIELD knightshield");
                figure.Animator.Speed = 0;
                figure.Animator.Play(state);
                figure.Animator.Jump(part);
            }
        }
    }
}
