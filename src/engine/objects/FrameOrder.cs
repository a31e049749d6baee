namespace Engine;

/// <summary>Orders a component class's per-frame hooks: lower values run first, and the default is 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FrameOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
