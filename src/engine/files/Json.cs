using System.Collections;
using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Engine;

/// <summary>
/// Reads and writes the game's two JSON formats. Both store an object's public fields (and a record's properties) by
/// name, enums as numbers and vectors as x, y, z. Both ignore unknown keys and throw a <see cref="JsonException"/> for
/// invalid JSON. They differ in how they treat null and in the order of inherited fields.
/// </summary>
public static class Json
{
    static readonly JsonSerializerSettings _mapper = Settings(new FieldResolver());
    static readonly JsonSerializerSettings _fields = Settings(new NeverNullFieldResolver());

    /// <summary>
    /// Serializes a value with its own fields before inherited ones. Nulls are written; circular references are
    /// omitted.
    /// </summary>
    public static string Write(object? value, bool indented = false) =>
        JsonConvert.SerializeObject(value, indented ? Formatting.Indented : Formatting.None, _mapper);

    /// <summary>Deserializes a value; missing keys keep their defaults. Returns null for an empty text.</summary>
    public static T? Read<T>(string text) => JsonConvert.DeserializeObject<T>(WithoutBom(text), _mapper);

    public static object? Read(string text, Type type) =>
        JsonConvert.DeserializeObject(WithoutBom(text), type, _mapper);

    /// <summary>
    /// Deserializes a file that may be damaged: a value that doesn't fit its field counts as missing, or in a list as
    /// null. Throws a <see cref="JsonException"/> for invalid JSON.
    /// </summary>
    /// <param name="skipInvalid">Called with the JSON path of each such value. Returning false makes the read
    /// throw.</param>
    public static T? Read<T>(string text, Func<string, bool> skipInvalid)
    {
        var mapper = JsonSerializer.Create(_mapper);
        mapper.Error += (_, error) =>
        {
            error.ErrorContext.Handled = skipInvalid(error.ErrorContext.Path);
            // Later items keep their indices.
            if (error.CurrentObject is IList list && !list.GetType().GetGenericArguments()[0].IsValueType)
                list.Add(null);
        };
        // Parsed completely first: the serializer can't recover from an error in the middle of a text.
        using var reader = new JsonTextReader(new StringReader(WithoutBom(text)))
        {
            DateParseHandling = DateParseHandling.None,
        };
        var document = JToken.ReadFrom(reader);
        if (reader.Read())
            throw new JsonReaderException($"Unexpected content after the JSON value: {reader.Value}");
        return document.ToObject<T>(mapper);
    }

    /// <summary>
    /// Serializes a value on one line, inherited fields first; null strings and lists are written as empty. Nested
    /// objects are included only if their class is marked <see cref="SerializableAttribute"/>.
    /// </summary>
    public static string WriteFields(object value) => JsonConvert.SerializeObject(value, Formatting.None, _fields);

    /// <summary>
    /// Deserializes the format of <see cref="WriteFields"/>. Missing keys keep their defaults, but strings and lists
    /// are never null.
    /// </summary>
    public static T ReadFields<T>(string text) =>
        JsonConvert.DeserializeObject<T>(WithoutBom(text), _fields)
        ?? throw new JsonSerializationException("The text is empty.");

    // Some editors start a file with a byte-order mark, which decoding keeps.
    static string WithoutBom(string text) => text.TrimStart('\uFEFF');

    static JsonSerializerSettings Settings(IContractResolver resolver) =>
        new()
        {
            ContractResolver = resolver,
            Culture = CultureInfo.InvariantCulture,
            DateParseHandling = DateParseHandling.None,
            EqualityComparer = ReferenceEqualityComparer.Instance,
            ObjectCreationHandling = ObjectCreationHandling.Replace,
            ReferenceLoopHandling = ReferenceLoopHandling.Ignore,
        };

    class FieldResolver : DefaultContractResolver
    {
        protected virtual bool InheritedFirst => false;

        protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization _)
        {
            var hierarchy = new List<Type>();
            for (var owner = type; owner is not null && owner != typeof(object); owner = owner.BaseType)
                hierarchy.Add(owner);
            if (InheritedFirst)
                hierarchy.Reverse();
            return [.. hierarchy.SelectMany(MembersOf).Select(Property)];
        }

        static IEnumerable<MemberInfo> MembersOf(Type owner)
        {
            const BindingFlags Own = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;
            var fields = owner.GetFields(Own).Where(field => !field.IsDefined(typeof(NonSerializedAttribute)));
            // The compiler generates this method for every record, class or struct.
            var isRecord = owner.GetMethod("PrintMembers", BindingFlags.NonPublic | BindingFlags.Instance) is not null;
            var properties = isRecord ? owner.GetProperties(Own).Where(property => property.CanWrite) : [];
            return properties.Concat<MemberInfo>(fields).OrderBy(member => member.MetadataToken);
        }

        JsonProperty Property(MemberInfo member)
        {
            var property = CreateProperty(member, MemberSerialization.Fields);
            property.Readable = property.Writable = true;
            if (member.DeclaringType!.Namespace == "System.Numerics")
                property.PropertyName = member.Name.ToLowerInvariant();
            return property;
        }
    }

    sealed class NeverNullFieldResolver : FieldResolver
    {
        protected override bool InheritedFirst => true;

        protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization members)
        {
            var properties = base.CreateProperties(type, members).Where(IsSerialized).ToList();
            foreach (var property in properties)
                property.ValueProvider = new NeverNullValueProvider(property.ValueProvider!, property.PropertyType!);
            return properties;
        }

        protected override JsonObjectContract CreateObjectContract(Type type)
        {
            var contract = base.CreateObjectContract(type);
            contract.OnDeserializedCallbacks.Add(
                (target, _) =>
                {
                    foreach (var property in contract.Properties)
                        property.ValueProvider!.SetValue(target, property.ValueProvider.GetValue(target));
                }
            );
            return contract;
        }

        static bool IsSerialized(JsonProperty property)
        {
            var type = property.PropertyType!;
            type = type.GetElementType() ?? (type.IsGenericType ? type.GetGenericArguments()[^1] : type);
            return type.IsValueType || type.IsDefined(typeof(SerializableAttribute), false);
        }
    }

    /// <summary>Reads and writes a field, replacing a null string or collection with an empty one.</summary>
    sealed class NeverNullValueProvider(IValueProvider field, Type type) : IValueProvider
    {
        public object? GetValue(object target) => field.GetValue(target) ?? Empty();

        public void SetValue(object target, object? value) => field.SetValue(target, value ?? Empty());

        object? Empty() =>
            type == typeof(string) ? ""
            : type.IsArray ? Array.CreateInstance(type.GetElementType()!, 0)
            : type.IsAssignableTo(typeof(ICollection)) ? Activator.CreateInstance(type)
            : null;
    }
}
