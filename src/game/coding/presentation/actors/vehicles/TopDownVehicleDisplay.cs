namespace Zorvane;

/// <summary>Displays a vehicle seen from above. "Move" is only a trigger here, set when it changes rows.</summary>
public sealed class TopDownVehicleDisplay : AbstractRideDisplay;
