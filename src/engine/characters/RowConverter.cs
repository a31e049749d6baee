using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>Reads a small record from a list of its values, so that a table of them is one readable line.</summary>
sealed class RowConverter : JsonConverter
{
    public override bool CanConvert(Type type) => true;

    public override object ReadJson(JsonReader reader, Type type, object? before, JsonSerializer serializer)
    {
        var row = JArray.Load(reader);
        var maker = type.GetConstructors().Single();
        var values = maker
            .GetParameters()
            .Select(
                (value, i) => i < row.Count ? row[i].ToObject(value.ParameterType, serializer) : value.DefaultValue
            );
        return maker.Invoke([.. values]);
    }

    public override bool CanWrite => false;

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        throw new NotSupportedException();
}
