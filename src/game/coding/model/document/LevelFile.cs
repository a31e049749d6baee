using Newtonsoft.Json;

namespace Zorvane.Core.Data;

/// <summary>Reads and writes levels as they lie in their files.</summary>
public static class LevelFile
{
    /// <summary>Null when the text is no level; then the problem says why.</summary>
    public static GridData? Read(string text, out string problem)
    {
        problem = "";
        try
        {
            if (Json.Read<GridData>(text) is { } data)
                return data;
            problem = "the file is empty";
        }
        catch (JsonException failure)
        {
            problem = failure.Message;
        }
        return null;
    }

    public static string Write(GridData data) => Json.Write(data, indented: true);
}
