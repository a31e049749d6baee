namespace Lattix;

/// <summary>What one view hands to the next: values by kind and name.</summary>
public sealed class SObject { }
