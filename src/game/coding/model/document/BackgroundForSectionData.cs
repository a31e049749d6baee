using System.Numerics;

namespace Zorvane.Core.Data;

/// <summary>The scenery behind one stage; its templates are in the level's bundle.</summary>
public sealed class BackgroundForSectionData
{
    /// <summary>None for an empty name.</summary>
    public string? SelectedBackground;
    public Vector3 BackgroundOffset;

    /// <summary>As in "#FFF5D6".</summary>
    public string? LightingColor;
    public List<BackgroundItemPlacementData>? BackgroundItemData;
}

/// <summary>A piece of decoration.</summary>
public sealed class BackgroundItemPlacementData
{
    public string? ItemName;
    public Vector3 ItemPosition;
    public Vector3 ItemRotation;
}
