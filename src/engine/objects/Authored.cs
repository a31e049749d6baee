namespace Engine;

/// <summary>A private field that a copy of its component takes along, as it takes all public ones.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>A public field or property that is run-time state: a copy starts it fresh.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotAuthoredAttribute : Attribute;
