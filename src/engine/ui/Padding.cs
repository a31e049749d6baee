namespace Engine;

/// <summary>The space inside the edges of a layout group, in UI units.</summary>
public readonly record struct Padding(float Left, float Right, float Top, float Bottom)
{
    public Padding(float all)
        : this(all, all, all, all) { }
}
