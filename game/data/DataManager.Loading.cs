using System.Reflection;

namespace Gloamhold;

// Reads all tables when the game starts, in small steps between which frames are drawn.
public sealed partial class DataManager
{
    const int LoadStepCount = 57;

    /// <summary>The loaders of each step. Every feature marks its own with <see cref="LoadsAttribute"/>; some steps have none.</summary>
    static readonly ILookup<int, (LoadsAttribute Table, Func<DataManager, bool> Load)> _loaders =
    (
        from method in typeof(DataManager).GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)
        let table = method.GetCustomAttribute<LoadsAttribute>()
        where table is not null
        orderby table.Table
        select (table, method.CreateDelegate<Func<DataManager, bool>>())
    ).ToLookup(static loader => loader.table.Step);

    uint _uLoadStep;

    public bool IsLoadingFinish() => _uLoadStep == LoadStepCount;

    /// <summary>Returns the progress of loading, from 0 to 1.</summary>
    public float GetLoadingPercent() => (float)_uLoadStep / LoadStepCount;

    /// <summary>Runs the next step. If a table can't be read, this is logged, and the table stays empty.</summary>
    public void UpdateLoading()
    {
        if (IsLoadingFinish())
            return;
        foreach (var (table, load) in _loaders[(int)_uLoadStep])
            RunLoader(table, load);
        if (!IsSaveLocked) // the last step is repeated until the save can be read
            _uLoadStep++;
    }

    [Loads(55, "the indices", "The tables' indices could not be made!")]
    bool MakeIndices()
    {
        foreach (var field in typeof(DataManager).GetFields())
            (field.GetValue(this) as IIndexed)?.Prepare();
        return true;
    }

    [Loads(56, "the save", "LoadUserData failed!")]
    bool LoadSave() => LoadUserData();

    void RunLoader(LoadsAttribute table, Func<DataManager, bool> load)
    {
        try
        {
            if (!load(this))
                Log.Error(table.Failure);
        }
        catch (Exception fault) when (fault is not BundleDamaged)
        {
            Log.Error($"{table.Failure} ({table.Table})", fault);
        }
    }
}
