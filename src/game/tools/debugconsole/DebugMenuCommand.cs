using System.Reflection;

namespace Tarnwick.debug;

/// <summary>
/// Marks a public method that the debug console's page may call. It is either static without parameters, or a
/// component's method whose parameters are strings.
/// </summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class DebugMenuCommandAttribute : Attribute;

/// <summary>Lists and calls the methods of some types that are marked with <see cref="DebugMenuCommandAttribute"/>.</summary>
public sealed class DebugMenu(IEnumerable<Type> types)
{
    const BindingFlags OwnPublic =
        BindingFlags.Public | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    readonly MethodInfo[] _methods =
    [
        .. types
            .SelectMany(type => type.GetMethods(OwnPublic))
            .Where(method => method.IsDefined(typeof(DebugMenuCommandAttribute), inherit: false)),
    ];

    /// <summary>Returns a line for each method, such as "Skip[System.String]".</summary>
    public string List() =>
        string.Concat(
            _methods.Select(method =>
                $"{method.Name}[{string.Join(',', method.GetParameters().Select(p => p.ParameterType.FullName))}]\n"
            )
        );

    /// <summary>Calls every listed method of a name. The name and the arguments are separated by commas.</summary>
    public void Call(string command, World world)
    {
        var parts = command.Split(',');
        foreach (var method in _methods.Where(method => method.Name == parts[0]))
        {
            var type = method.DeclaringType!;
            var count = method.GetParameters().Length;
            world.Log.Info($"{method.Name} {parts.Length} {type.Name} {count}");
            if (count == 0)
                method.Invoke(null, null);
            else if (parts.Length == count + 1)
                method.Invoke(world.FindAll<Component>().FirstOrDefault(type.IsInstanceOfType), [.. parts[1..]]);
        }
    }
}
