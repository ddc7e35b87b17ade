using System.Data.Common;

namespace Quenta.Server.Data;

/// <summary>
/// One transaction. Values in the braces of a statement become parameters, never a part of its text. Each entry of a list becomes one, and
/// each row of a table becomes one in parentheses.
/// </summary>
public sealed class Work(DbConnection connection, DbTransaction? transaction, CancellationToken stop)
{
    public async Task<int> Run(FormattableString statement)
    {
        await using var command = Command(statement);
        return await command.ExecuteNonQueryAsync(stop);
    }

    public async Task<List<T>> All<T>(FormattableString statement, Func<Row, T> read)
    {
        await using var command = Command(statement);
        await using var reader = await command.ExecuteReaderAsync(stop);
        var row = new Row(reader);
        var result = new List<T>();
        while (await reader.ReadAsync(stop)) result.Add(read(row));
        return result;
    }

    public async Task<T?> First<T>(FormattableString statement, Func<Row, T> read) => (await All(statement, read)).FirstOrDefault();

    private DbCommand Command(FormattableString statement)
    {
        var command = connection.CreateCommand();
        command.Transaction = transaction;
        var names = statement.GetArguments().Select(argument => argument switch
        {
            string[] list => List(list),
            object[][] table => string.Join(", ", table.Select(row => $"({List(row)})")),
            _ => Add(argument),
        });
        command.CommandText = string.Format(null, statement.Format, [.. names]);
        return command;

        string List(object[] entries) => string.Join(", ", entries.Select(Add));

        string Add(object? argument)
        {
            var parameter = command.CreateParameter();
            parameter.ParameterName = $"@p{command.Parameters.Count}";
            parameter.Value = argument switch
            {
                // Numbers are the only kind of flag that both databases support.
                bool flag => flag ? 1L : 0L,
                int number => (long)number,
                // PostgreSQL doesn't accept this character, and no real text contains it.
                string text => text.Replace("\0", ""),
                _ => argument ?? DBNull.Value,
            };
            command.Parameters.Add(parameter);
            return parameter.ParameterName;
        }
    }
}

/// <summary>The current row. Columns are read by their index.</summary>
public readonly struct Row(DbDataReader reader)
{
    public string Text(int column) => reader.GetString(column);

    public long Number(int column) => reader.GetInt64(column);

    public bool Flag(int column) => reader.GetInt64(column) != 0;
}
