namespace Zorvane.Racing;

/// <summary>A colour of the palette with its shadow and highlight tones. Models name paints, never colours.</summary>
public readonly record struct Paint(Color Base, Color Shadow, Color Light)
{
    public static readonly Paint Night = Of("#2B1E4A", "#2B1E4A", "#2B1E4A");
    public static readonly Paint Cream = Of("#FFF6E3", "#EFD6B2", "#FFFFFF");
    public static readonly Paint Sun = Of("#FFC93C", "#F59B31", "#FFEB94");
    public static readonly Paint Ember = Of("#FF8A3D", "#E35F41", "#FFBE7A");
    public static readonly Paint Coral = Of("#FF5D5D", "#D63D64", "#FFA596");
    public static readonly Paint Berry = Of("#C6397B", "#932A76", "#EC7CA8");
    public static readonly Paint Grape = Of("#7B4FE0", "#5737B8", "#AE93F8");
    public static readonly Paint Lilac = Of("#B69EEE", "#8F6AE5", "#D6C8F6");
    public static readonly Paint Sky = Of("#4CC3FF", "#2F93E2", "#B0EAFF");
    public static readonly Paint Lagoon = Of("#16B8A6", "#0D8892", "#7BE6D0");
    public static readonly Paint Mint = Of("#8AD7C4", "#64B8B0", "#8AD7C4");
    public static readonly Paint Leaf = Of("#5CCB5F", "#35A565", "#B2F08E");
    public static readonly Paint Bush = Of("#45B25C", "#2A8560", "#9BE284");
    public static readonly Paint Moss = Of("#2E8B57", "#1F6A57", "#5CB878");
    public static readonly Paint Grass = Of("#86D866", "#5FBF62", "#A0E476");
    public static readonly Paint Sand = Of("#F2D7A0", "#D8AC7A", "#FFF0CF");
    public static readonly Paint Clay = Of("#B5713C", "#8C4D42", "#D99A60");
    public static readonly Paint Wood = Of("#E0B882", "#C08A5C", "#F7DFB4");
    public static readonly Paint Stone = Of("#9AA4C2", "#747DA8", "#CBD3E8");
    public static readonly Paint Slate = Of("#55608A", "#3D4371", "#8793BC");
    public static readonly Paint White = Of("#FFFFFF", "#D3DAF2", "#FFFFFF");
    public static readonly Paint Pink = Of("#FFB3C7", "#EC7CA8", "#FFE6EC");
    public static readonly Paint Tin = Of("#CBD3E8", "#9AA4C2", "#FFFFFF");
    public static readonly Paint Quay = Of("#F8E6C2", "#D3B396", "#FFF6E3");
    public static readonly Paint Foam = Of("#E9FCFF", "#B0EAFF", "#FFFFFF");
    public static readonly Paint Snow = Of("#FFFFFF", "#C5D0F5", "#FFFFFF");
    public static readonly Paint Ice = Of("#A6ECFF", "#62C4F2", "#FFFFFF");
    public static readonly Paint Fir = Of("#3F8A96", "#2F6584", "#3F8A96");
    public static readonly Paint Lamplight = Of("#FFD27A", "#FFB45E", "#FFF6E3");

    /// <summary>The paint without its highlight, for flat or long shapes, on which that would flash or smear.</summary>
    public Paint Matt => this with { Light = Base };

    /// <summary>The base tone from every side, for what lies on the ground, is painted on or shines.</summary>
    public Paint Flat => new(Base, Base, Base);

    /// <summary>The shadow tone from every side.</summary>
    public Paint Shaded => new(Shadow, Shadow, Shadow);

    /// <summary>The highlight tone from every side.</summary>
    public Paint Lit => new(Light, Light, Light);

    public Paint Mixed(Paint other, float fraction) =>
        new(
            Color.Lerp(Base, other.Base, fraction),
            Color.Lerp(Shadow, other.Shadow, fraction),
            Color.Lerp(Light, other.Light, fraction)
        );

    public static Paint Of(string color, string shadow, string light) =>
        new(Color.Hex(color), Color.Hex(shadow), Color.Hex(light));
}
