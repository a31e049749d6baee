namespace Engine;

/// <summary>
/// Marks a field that <see cref="SceneObject.Copy"/> copies although it is private or holds a delegate. On an
/// auto-property write <c>[field: Authored]</c>.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>
/// Marks a field or auto-property as run-time state: <see cref="SceneObject.Copy"/> neither copies it nor reports its
/// value as lost.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotAuthoredAttribute : Attribute;
