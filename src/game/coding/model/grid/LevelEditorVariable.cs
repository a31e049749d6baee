namespace Zorvane.Core;

/// <summary>Marks a public field of an item that a level sets for each cell.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LevelEditorVariable : Attribute;
