using System.Numerics;

namespace Zorvane.Core.Data;

/// <summary>The background of one section. Its templates come from the level's bundle.</summary>
public sealed class BackgroundForSectionData
{
    /// <summary>Template name of the backdrop; null or empty for no background.</summary>
    public string? SelectedBackground;
    public Vector3 BackgroundOffset;

    /// <summary>Tint of the background as a hex colour, such as "#FFF5D6".</summary>
    public string? LightingColor;
    public List<BackgroundItemPlacementData>? BackgroundItemData;

    public BackgroundForSectionData Clone() =>
        new()
        {
            SelectedBackground = SelectedBackground,
            BackgroundOffset = BackgroundOffset,
            LightingColor = LightingColor,
            BackgroundItemData = BackgroundItemData?.ConvertAll(static item => item.Clone()),
        };
}

/// <summary>The template name, local position and rotation of one background decoration.</summary>
public sealed class BackgroundItemPlacementData
{
    public string? ItemName;
    public Vector3 ItemPosition;
    public Vector3 ItemRotation;

    public BackgroundItemPlacementData Clone() => (BackgroundItemPlacementData)MemberwiseClone();
}
