using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Gloamhold.Engine;

/// <summary>An SQLite database. Values in a statement's braces are bound as parameters, so they never become SQL: <c>Run($"INSERT INTO mail VALUES ({id}, {text})")</c>. Not thread-safe.</summary>
public sealed class Database : IDisposable
{
    const int ReadOnly = 8, Damaged = 11, NoDatabase = 26; // SQLite's error codes
    const int LockTimeout = 2; // seconds
    const string BackupSuffix = ".back";

    readonly SqliteConnection _connection;

    /// <param name="path">The file; null for a database in memory.</param>
    public Database(string? path = null)
    {
        _connection = new(new SqliteConnectionStringBuilder { DataSource = path ?? ":memory:", Pooling = false, DefaultTimeout = LockTimeout }.ToString());
        try
        {
            _connection.Open();
            Run($"PRAGMA journal_mode = WAL"); // if the game is killed, only the open transaction is lost
            Run($"PRAGMA synchronous = FULL"); // a power cut must not undo a committed transaction: other files may already refer to it
            Run($"PRAGMA wal_autocheckpoint = 64"); // pages; keeps the log file small, because a full disk needs the room for the save
        }
        catch (SqliteException)
        {
            _connection.Dispose();
            throw;
        }
    }

    /// <summary>True if this database replaces a file that can't be used now. It is in memory, so its content is lost when it is closed.</summary>
    public bool IsTemporary { get; private init; }

    /// <summary>Opens a database in any case. A damaged file is renamed and replaced by its last backup or a new file. If no file can be used, a temporary database in memory takes its place.</summary>
    /// <param name="path">The file; null for a database in memory.</param>
    /// <param name="prepare">Creates the tables that don't exist yet.</param>
    public static Database OpenOrReplace(string? path, Action<Database> prepare)
    {
        if (path is null)
            return PrepareOrClose(new(), prepare);
        try
        {
            var data = PrepareOrClose(OpenChecked(path), prepare);
            data.WriteBackup(path);
            return data;
        }
        catch (SqliteException fault)
        {
            Log.Warn($"{path} is of no use: {fault.Message}");
            try
            {
                if (fault.SqliteErrorCode is Damaged or NoDatabase)
                    return ReplaceDamaged(path, prepare);
            }
            catch (Exception again) when (again is SqliteException or IOException or UnauthorizedAccessException)
            {
                Log.Error("Nor can a new one take its place", again);
            }
            return PrepareOrClose(new() { IsTemporary = true }, prepare);
        }
    }

    /// <summary>Executes a statement and returns the number of changed rows.</summary>
    public int Run(FormattableString statement)
    {
        using var command = Command(statement);
        return command.ExecuteNonQuery();
    }

    /// <summary>Returns all rows that a query finds.</summary>
    public List<T> Rows<T>(FormattableString query, Func<SqliteDataReader, T> read)
    {
        using var command = Command(query);
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    /// <summary>Returns the first value that a query finds, or <paramref name="otherwise"/> if there is none.</summary>
    public T FirstValue<T>(FormattableString query, T otherwise)
    {
        using var command = Command(query);
        return command.ExecuteScalar() is { } value and not DBNull ? (T)Convert.ChangeType(value, typeof(T)) : otherwise;
    }

    /// <summary>Runs statements in a transaction: if one fails, none of them has an effect.</summary>
    public T RunInTransaction<T>(Func<T> work)
    {
        using var batch = _connection.BeginTransaction();
        var result = work();
        batch.Commit();
        return result;
    }

    public void Dispose() => _connection.Dispose();

    static Database OpenChecked(string path) => PrepareOrClose(new(path), static data =>
    {
        if (raw.sqlite3_db_readonly(data._connection.Handle, "main") == 1)
            throw new SqliteException("Nothing can be written to it.", ReadOnly);
        if (data.FirstValue($"PRAGMA quick_check(1)", otherwise: "") is not "ok")
            throw new SqliteException("It is damaged.", Damaged);
    });

    static Database PrepareOrClose(Database data, Action<Database> prepare)
    {
        try
        {
            prepare(data);
            return data;
        }
        catch (SqliteException)
        {
            data.Dispose(); // an open file could not be renamed
            throw;
        }
    }

    /// <summary>Writes a backup of the file, which replaces it if it is damaged later.</summary>
    void WriteBackup(string path)
    {
        string copy = path + ".new";
        Try(() =>
        {
            Run($"PRAGMA wal_checkpoint(TRUNCATE)"); // after a kill, many changes may still be in the log file
            Run($"VACUUM INTO {copy}");
            File.Move(copy, path + BackupSuffix, overwrite: true);
        });
        Try(() => File.Delete(copy)); // an incomplete copy must not fill the disk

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

    static Database ReplaceDamaged(string path, Action<Database> prepare)
    {
        string aside = $"{path}.damaged-{DateTime.Now:yyyyMMdd-HHmmss-fffffff}";
        foreach (string part in new[] { "", "-wal", "-shm" }.Where(part => File.Exists(path + part)))
            File.Move(path + part, aside + part);
        if (!File.Exists(path + BackupSuffix))
            return PrepareOrClose(new(path), prepare);
        File.Move(path + BackupSuffix, path);
        return OpenOrReplace(path, prepare);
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
