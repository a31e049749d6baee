namespace Zorvane.Racing;

/// <summary>One entry of the show room's carousel.</summary>
/// <param name="AssetBundle">The bundle with the model.</param>
/// <param name="Template">The name of the model's template.</param>
/// <param name="TrackingID">The entry's number in analytics events.</param>
/// <param name="DataName">The name of a power-up's data asset; empty for a vehicle or a driver.</param>
public readonly record struct SelectorCarouselData(
    string AssetBundle,
    string Template,
    int TrackingID,
    string DataName = ""
);
