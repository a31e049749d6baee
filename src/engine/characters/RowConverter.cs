using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// Reads a small record from a JSON array of its constructor arguments, so that a list of records fits on one line.
/// </summary>
sealed class RowConverter : JsonConverter
{
    public override bool CanConvert(Type type) => true;

    public override object ReadJson(JsonReader reader, Type type, object? existingValue, JsonSerializer serializer)
    {
        var row = JArray.Load(reader);
        var constructor = type.GetConstructors().Single();
        var values = constructor
            .GetParameters()
            .Select(
                (parameter, i) =>
                    i < row.Count ? row[i].ToObject(parameter.ParameterType, serializer) : parameter.DefaultValue
            );
        return constructor.Invoke([.. values]);
    }

    public override bool CanWrite => false;

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        throw new NotSupportedException();
}
