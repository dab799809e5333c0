namespace Gloamhold.Pack;

/// <summary>A coarse grid of a plan's floor. It tells how alike two plans look, even if one is turned or mirrored.</summary>
sealed class Outline
{
    /// <summary>Players confuse two plans that differ by less than this.</summary>
    public const double Distinct = .13;

    const int Fields = 10, Field = Drawing.Size / Fields, Turns = 8;

    readonly double[] _floor = new double[Fields * Fields];

    public Outline(Drawing plan)
    {
        for (int block = 0; block < Drawing.Blocks; block++)
            if (!Signs.Walls.Contains(plan[block]))
                _floor[block / Drawing.Size / Field * Fields + block % Drawing.Size / Field] += 1d / (Field * Field);
    }

    /// <summary>Returns how much the floor of two plans differs, from 0 to 1, in the orientation in which they match best.</summary>
    public double Unlike(Outline other)
    {
        double least = 1;
        for (int turn = 0; turn < Turns; turn++)
        {
            double sum = 0;
            for (int row = 0; row < Fields; row++)
                for (int column = 0; column < Fields; column++)
                    sum += Math.Abs(_floor[row * Fields + column] - other.Turned(row, column, turn));
            least = Math.Min(least, sum / _floor.Length);
        }
        return least;
    }

    double Turned(int row, int column, int turn)
    {
        if (turn % 2 == 1)
            (row, column) = (column, row);
        if (turn / 2 % 2 == 1)
            row = Fields - 1 - row;
        return _floor[row * Fields + (turn / 4 == 1 ? Fields - 1 - column : column)];
    }
}
