namespace Engine;

/// <summary>Puts a class's frame hooks before (below 0) or after (above 0) all others.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FrameOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
