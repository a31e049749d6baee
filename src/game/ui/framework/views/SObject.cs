using System.Collections;
using System.Numerics;

namespace Lattix;

/// <summary>
/// A bag of named values that is passed to a view when it opens. Each value type has its own table, so an int and a
/// string may share a key. Reading a missing key returns an empty value.
/// </summary>
public sealed class SObject
{
    /// <summary>
    /// Key of the bool that makes an overlay block the input of the screen and the overlays already open.
    /// </summary>
    public const string DisableInputsOnOverlay = "Lattix:DisableInputsOnOverlay";

    Dictionary<string, int>? _intDict;
    Dictionary<string, float>? _floatDict;
    Dictionary<string, string>? _stringDict;
    Dictionary<string, bool>? _boolDict;
    Dictionary<string, Vector3>? _vectorDict;
    Dictionary<string, List<object>>? _objectListDict;
    Dictionary<string, object[]>? _objectArrayDict;
    Dictionary<string, object>? _objectDict;
    Dictionary<string, Action>? _actionDict;

    IDictionary?[] Tables =>
        [
            _intDict,
            _floatDict,
            _stringDict,
            _boolDict,
            _vectorDict,
            _objectListDict,
            _objectArrayDict,
            _objectDict,
            _actionDict,
        ];

    public void AddInt(string key, int value) => Add(ref _intDict, key, value);

    public void AddFloat(string key, float value) => Add(ref _floatDict, key, value);

    public void AddString(string key, string value) => Add(ref _stringDict, key, value);

    public void AddBool(string key, bool value) => Add(ref _boolDict, key, value);

    public void AddVector(string key, Vector3 value) => Add(ref _vectorDict, key, value);

    public void AddObjectList(string key, List<object> value) => Add(ref _objectListDict, key, value);

    public void AddObjectArray(string key, object[] value) => Add(ref _objectArrayDict, key, value);

    public void AddObject(string key, object value) => Add(ref _objectDict, key, value);

    public void AddAction(string key, Action value) => Add(ref _actionDict, key, value);

    public int GetInt(string key) => Get(_intDict, key, 0);

    public float GetFloat(string key) => Get(_floatDict, key, 0);

    public string GetString(string key) => Get(_stringDict, key, "");

    public bool GetBool(string key) => Get(_boolDict, key, false);

    public Vector3 GetVector(string key)
    {
        if (_vectorDict is null)
            World.Current.Log.Info("Vector dict is null");
        return Get(_vectorDict, key, Vector3.Zero);
    }

    public List<object> GetObjectList(string key) => Get(_objectListDict, key, []);

    public object[] GetObjectArray(string key) => Get(_objectArrayDict, key, []);

    /// <summary>
    /// Returns the object for a key, or a plain <c>object</c> (never null) if there is none. Test the result with
    /// <c>as</c> or <c>is</c>.
    /// </summary>
    public object GetObject(string key) => Get(_objectDict, key, new object());

    public Action? GetAction(string key) => Get(_actionDict, key, null!);

    /// <summary>Returns true if a value of any type is stored under the key.</summary>
    public bool HasKey(string key) => Tables.Any(table => table?.Contains(key) == true);

    public void Clean()
    {
        foreach (var table in Tables)
            table?.Clear();
    }

    static void Add<T>(ref Dictionary<string, T>? table, string key, T value) => (table ??= [])[key] = value;

    static T Get<T>(Dictionary<string, T>? table, string key, T fallback)
    {
        if (table is null)
            return fallback;
        if (table.TryGetValue(key, out var value))
            return value;
        World.Current.Log.Warning("No value could be found for key: " + key);
        return fallback;
    }
}
