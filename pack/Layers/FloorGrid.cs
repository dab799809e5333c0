namespace Gloamhold.Pack;

/// <summary>A coarse grid of a plan's floor. It tells how alike two plans look, even if one is turned or mirrored.</summary>
sealed class FloorGrid
{
    /// <summary>Players confuse two plans that differ by less than this.</summary>
    public const double MinDifference = .13;

    const int FieldsPerSide = 10, FieldSize = Drawing.Size / FieldsPerSide, Orientations = 8;

    readonly double[] _floorShares = new double[FieldsPerSide * FieldsPerSide];

    public FloorGrid(Drawing plan)
    {
        for (int block = 0; block < Drawing.Blocks; block++)
            if (!Signs.Walls.Contains(plan[block]))
                _floorShares[block / Drawing.Size / FieldSize * FieldsPerSide + block % Drawing.Size / FieldSize] += 1d / (FieldSize * FieldSize);
    }

    /// <summary>Returns how much the floor of two plans differs, from 0 to 1, in the orientation in which they match best.</summary>
    public double DifferenceTo(FloorGrid other)
    {
        double least = 1;
        for (int turn = 0; turn < Orientations; turn++)
        {
            double sum = 0;
            for (int row = 0; row < FieldsPerSide; row++)
                for (int column = 0; column < FieldsPerSide; column++)
                    sum += Math.Abs(_floorShares[row * FieldsPerSide + column] - other.FloorShareAt(row, column, turn));
            least = Math.Min(least, sum / _floorShares.Length);
        }
        return least;
    }

    double FloorShareAt(int row, int column, int turn)
    {
        if (turn % 2 == 1)
            (row, column) = (column, row);
        if (turn / 2 % 2 == 1)
            row = FieldsPerSide - 1 - row;
        return _floorShares[row * FieldsPerSide + (turn / 4 == 1 ? FieldsPerSide - 1 - column : column)];
    }
}
