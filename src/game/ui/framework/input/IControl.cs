namespace Lattix;

/// <summary>
/// Marks a component whose object the player can tap or drag. The guide doesn't stand in front of such objects.
/// </summary>
public interface IControl;
