namespace Zorvane;

/// <summary>Marks a picture that lies behind everything else. The guide may stand in front of it.</summary>
public sealed class Backdrop : Component;
