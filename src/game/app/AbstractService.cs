namespace Tarnwick;

/// <summary>A part of the game that lives as long as the program; <see cref="Services"/> makes it and knows where it is.</summary>
public abstract class AbstractService : Component
{
    /// <summary>Called once, right after it was made. Only services made before it are there.</summary>
    public abstract void Setup();
}
