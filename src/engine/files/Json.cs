using System.Collections;
using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Engine;

/// <summary>
/// The game's two forms of JSON. Both hold the public fields of an object (and the properties of a record) by name,
/// enumerations as numbers, vectors as x, y, z; both pass over unknown keys and throw a <see cref="JsonException"/>
/// at text that isn't JSON. They differ in what is absent and in where inherited fields stand.
/// </summary>
public static class Json
{
    static readonly JsonSerializerSettings Mapper = Settings(new FieldResolver());
    static readonly JsonSerializerSettings Fields = Settings(new FilledFieldResolver());

    /// <summary>Own fields first, inherited ones last; what is absent is null; references in a circle are left out.</summary>
    public static string Write(object? value, bool indented = false) =>
        JsonConvert.SerializeObject(value, indented ? Formatting.Indented : Formatting.None, Mapper);

    /// <summary>Missing keys leave the fields as a new object has them. Null for an empty text.</summary>
    public static T? Read<T>(string text) => JsonConvert.DeserializeObject<T>(text, Mapper);

    public static object? Read(string text, Type type) => JsonConvert.DeserializeObject(text, type, Mapper);

    /// <summary>
    /// For files that may be damaged: a value that doesn't fit its field counts as missing, and in a list as null. Throws a
    /// <see cref="JsonException"/> only at text that isn't JSON, or when there are too many.
    /// </summary>
    /// <param name="passOver">Is told where such a value stands; false ends the reading.</param>
    public static T? Read<T>(string text, Func<string, bool> passOver)
    {
        var mapper = JsonSerializer.Create(Mapper);
        mapper.Error += (_, error) =>
        {
            error.ErrorContext.Handled = passOver(error.ErrorContext.Path);
            // Those behind it keep their places.
            if (error.CurrentObject is IList list && !list.GetType().GetGenericArguments()[0].IsValueType)
                list.Add(null);
        };
        // Read as a whole first: in the middle of a text the mapper couldn't know where to go on.
        using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
        var whole = JToken.ReadFrom(reader);
        if (reader.Read())
            throw new JsonReaderException($"Something follows the end of it: {reader.Value}");
        return whole.ToObject<T>(mapper);
    }

    /// <summary>
    /// Inherited fields first, on one line; absent texts and lists are empty ones. Records inside the value take part
    /// only when they are marked <see cref="SerializableAttribute"/>.
    /// </summary>
    public static string WriteFields(object value) => JsonConvert.SerializeObject(value, Formatting.None, Fields);

    /// <summary>Missing keys leave the fields as a new object has them, but no text or list is ever null.</summary>
    public static T ReadFields<T>(string text) =>
        JsonConvert.DeserializeObject<T>(text, Fields) ?? throw new JsonSerializationException("The text is empty.");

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
            var line = new List<Type>();
            for (var owner = type; owner is not null && owner != typeof(object); owner = owner.BaseType)
                line.Add(owner);
            if (InheritedFirst)
                line.Reverse();
            return [.. line.SelectMany(MembersOf).Select(Property)];
        }

        static IEnumerable<MemberInfo> MembersOf(Type owner)
        {
            const BindingFlags Own = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;
            var fields = owner.GetFields(Own).Where(field => !field.IsDefined(typeof(NonSerializedAttribute)));
            // Every record, class or struct, has this method from the compiler.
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

    sealed class FilledFieldResolver : FieldResolver
    {
        protected override bool InheritedFirst => true;

        protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization members)
        {
            var properties = base.CreateProperties(type, members).Where(TakesPart).ToList();
            foreach (var property in properties)
                property.ValueProvider = new Filled(property.ValueProvider!, property.PropertyType!);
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

        static bool TakesPart(JsonProperty property)
        {
            var type = property.PropertyType!;
            type = type.GetElementType() ?? (type.IsGenericType ? type.GetGenericArguments()[^1] : type);
            return type.IsValueType || type.IsDefined(typeof(SerializableAttribute), false);
        }
    }

    /// <summary>A field whose text or list is never absent.</summary>
    sealed class Filled(IValueProvider field, Type type) : IValueProvider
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
