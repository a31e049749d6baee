namespace Zorvane;

/// <summary>A named parameter of an analytics event: a string, an integer or a float.</summary>
public struct TrackingParams
{
    public string paramName;
    public string stringValue = "";

    int _intValue = -1;
    float _floatValue = -1;

    public TrackingParams(string name, string value)
    {
        paramName = name;
        stringValue = value;
    }

    public TrackingParams(string name, int value)
    {
        paramName = name;
        intValue = value;
    }

    public TrackingParams(string name, float value)
    {
        paramName = name;
        floatValue = value;
    }

    public bool HasInt { get; private set; }

    public bool HasFloat { get; private set; }

    public int intValue
    {
        readonly get => _intValue;
        set => (_intValue, HasInt) = (value, true);
    }

    public float floatValue
    {
        readonly get => _floatValue;
        set => (_floatValue, HasFloat) = (value, true);
    }

    /// <summary>
    /// The value to send: the float if set, else the integer, else the string. Null if all are unset or empty.
    /// </summary>
    internal readonly object? Value =>
        HasFloat ? (double)_floatValue
        : HasInt ? (long)_intValue
        : string.IsNullOrEmpty(stringValue) ? null
        : stringValue;
}
