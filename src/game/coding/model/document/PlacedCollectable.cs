namespace Zorvane.Core.Data;

/// <summary>Where in a level a star, an emblem or an egg has been placed.</summary>
public readonly record struct PlacedCollectable(int X, int Y, int Section);
