namespace Zorvane.Core.Data;

/// <summary>The cell and section in which a star, an emblem or an easter egg has been placed.</summary>
public readonly record struct PlacedCollectable(int X, int Y, int Section);
