namespace Zorvane;

/// <summary>The stand-in for native code that a desktop lacks: it records the calls and grants nothing.</summary>
public sealed class RecordingPlugin : IDevicePlugin
{
    /// <summary>Each call as "Class.Method(arguments)".</summary>
    public List<string> Calls { get; } = [];

    public object? Call(string className, string methodName, params object[] arguments)
    {
        Calls.Add($"{className}.{methodName}({string.Join(", ", arguments)})");
        return null;
    }

    public bool RequestPermission(string permission) => false;
}
