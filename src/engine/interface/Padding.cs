namespace Engine;

/// <summary>The rim that a layout group leaves free, in interface units.</summary>
public readonly record struct Padding(float Left, float Right, float Top, float Bottom)
{
    public Padding(float all)
        : this(all, all, all, all) { }
}
