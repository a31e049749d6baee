namespace Zorvane;

/// <summary>The bridge to the device's native code, whose static methods are called by class and method name.</summary>
public interface IDevicePlugin
{
    /// <summary>
    /// Calls a native method and returns its int or bool result, or null if it has none. Throws if the method is
    /// unknown or fails.
    /// </summary>
    object? Call(string className, string methodName, params object[] arguments);

    /// <summary>Returns whether a permission is granted, asking the player if that is still undecided.</summary>
    bool RequestPermission(string permission);
}
