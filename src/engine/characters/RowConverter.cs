using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>Writes a small record as a list of its values, so that a table of them is one readable line.</summary>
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

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        writer.WriteStartArray();
        foreach (var parameter in value!.GetType().GetConstructors().Single().GetParameters())
            serializer.Serialize(writer, value.GetType().GetProperty(parameter.Name!)!.GetValue(value));
        writer.WriteEndArray();
    }
}
