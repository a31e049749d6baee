namespace Zorvane.Core;

/// <summary>Marks a public field of an item whose value a level can set per cell.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LevelEditorVariable : Attribute;
