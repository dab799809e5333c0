using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Gloamhold.Engine;

/// <summary>
/// A database in one file. What stands in the braces of a statement is bound as a value and never becomes a part of it:
/// <c>Run($"INSERT INTO mail VALUES ({id}, {text})")</c>. Not for several threads at once.
/// </summary>
public sealed class Database : IDisposable
{
    const int ReadOnly = 8, Damaged = 11, NoDatabase = 26; // SQLite's codes
    const int Patience = 2; // seconds that it waits for another program
    const string Back = ".back";

    readonly SqliteConnection _connection;

    /// <param name="path">The file; none keeps all in memory.</param>
    public Database(string? path = null)
    {
        _connection = new(new SqliteConnectionStringBuilder { DataSource = path ?? ":memory:", Pooling = false, DefaultTimeout = Patience }.ToString());
        try
        {
            _connection.Open();
            Run($"PRAGMA journal_mode = WAL"); // a kill at any moment loses at most the batch under way
            Run($"PRAGMA synchronous = FULL"); // and so does a power cut: other files may already tell of what stands here
            Run($"PRAGMA wal_autocheckpoint = 64"); // pages of changes that may stand beside the file: a small disk needs the room for the save
        }
        catch (SqliteException)
        {
            _connection.Dispose();
            throw;
        }
    }

    /// <summary>It stands in for a file that can't be used now: all that it holds is gone when it is closed.</summary>
    public bool IsMakeshift { get; private init; }

    /// <summary>Opens a file that must not keep anybody from going on: a damaged one is set aside for what it held when it was opened before, and where none can be written a makeshift takes its place.</summary>
    /// <param name="path">The file; none keeps all in memory.</param>
    /// <param name="prepare">Makes the tables that aren't there yet.</param>
    public static Database OpenPatiently(string? path, Action<Database> prepare)
    {
        if (path is null)
            return Ready(new(), prepare);
        try
        {
            var data = Ready(Sound(path), prepare);
            data.KeepCopy(path);
            return data;
        }
        catch (SqliteException fault)
        {
            Log.Warn($"{path} is of no use: {fault.Message}");
            try
            {
                if (fault.SqliteErrorCode is Damaged or NoDatabase)
                    return SetAside(path, prepare);
            }
            catch (Exception again) when (again is SqliteException or IOException or UnauthorizedAccessException)
            {
                Log.Error("Nor can a new one take its place", again);
            }
            return Ready(new() { IsMakeshift = true }, prepare);
        }
    }

    /// <summary>Carries out a statement, and tells how many rows it has changed.</summary>
    public int Run(FormattableString statement)
    {
        using var command = Command(statement);
        return command.ExecuteNonQuery();
    }

    /// <summary>All rows that a question finds.</summary>
    public List<T> Rows<T>(FormattableString question, Func<SqliteDataReader, T> read)
    {
        using var command = Command(question);
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    /// <summary>The first value that a question finds, or <paramref name="otherwise"/>.</summary>
    public T One<T>(FormattableString question, T otherwise)
    {
        using var command = Command(question);
        return command.ExecuteScalar() is { } value and not DBNull ? (T)Convert.ChangeType(value, typeof(T)) : otherwise;
    }

    /// <summary>Either all of it is kept or nothing.</summary>
    public T Together<T>(Func<T> work)
    {
        using var batch = _connection.BeginTransaction();
        var result = work();
        batch.Commit();
        return result;
    }

    public void Dispose() => _connection.Dispose();

    static Database Sound(string path) => Ready(new(path), static data =>
    {
        if (raw.sqlite3_db_readonly(data._connection.Handle, "main") == 1)
            throw new SqliteException("Nothing can be written to it.", ReadOnly);
        if (data.One($"PRAGMA quick_check(1)", "") is not "ok")
            throw new SqliteException("It is damaged.", Damaged);
    });

    static Database Ready(Database data, Action<Database> prepare)
    {
        try
        {
            prepare(data);
            return data;
        }
        catch (SqliteException)
        {
            data.Dispose(); // else nobody could set the file aside
            throw;
        }
    }

    /// <summary>Keeps what it holds now for the day on which the file is damaged.</summary>
    void KeepCopy(string path)
    {
        string copy = path + ".new";
        Try(() =>
        {
            Run($"PRAGMA wal_checkpoint(TRUNCATE)"); // after a kill much of it may still stand beside the file
            Run($"VACUUM INTO {copy}");
            File.Move(copy, path + Back, overwrite: true);
        });
        Try(() => File.Delete(copy)); // half a copy must not fill the disk

        void Try(Action step)
        {
            try
            {
                step();
            }
            catch (Exception fault) when (fault is SqliteException or IOException or UnauthorizedAccessException)
            {
                Log.Warn($"{path} has no new copy: {fault.Message}");
            }
        }
    }

    static Database SetAside(string path, Action<Database> prepare)
    {
        string aside = $"{path}.damaged-{DateTime.Now:yyyyMMdd-HHmmss-fffffff}";
        foreach (string part in new[] { "", "-wal", "-shm" }.Where(part => File.Exists(path + part)))
            File.Move(path + part, aside + part);
        if (!File.Exists(path + Back))
            return Ready(new(path), prepare);
        File.Move(path + Back, path);
        return OpenPatiently(path, prepare);
    }

    SqliteCommand Command(FormattableString statement)
    {
        var command = _connection.CreateCommand();
        object?[] values = statement.GetArguments();
        command.CommandText = string.Format(statement.Format, [.. Enumerable.Range(0, values.Length).Select(static i => $"@{i}")]);
        for (int i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"@{i}", values[i] ?? DBNull.Value);
        return command;
    }
}
