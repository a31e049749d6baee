namespace Zorvane;

/// <summary>What the device itself can do, on a phone in another language: static methods of its classes, called by name.</summary>
public interface IDevicePlugin
{
    /// <summary>Gives a number, yes or no, or nothing; throws when there is no such method or it fails.</summary>
    object? Call(string className, string methodName, params object[] arguments);

    /// <summary>Asks the player, unless that has been settled.</summary>
    bool RequestPermission(string permission);
}
