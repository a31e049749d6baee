using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

/// <summary>Chooses a colour with a slider each for red, green and blue.</summary>
public sealed class ColorPicker : Component
{
    const float MaxChannel = 255;

    [Authored]
    Slider _red = null!;

    [Authored]
    Slider _green = null!;

    [Authored]
    Slider _blue = null!;

    [Authored]
    Image _swatch = null!;

    public Signal<Color> Changed { get; } = new();

    /// <summary>The chosen colour. Setting it raises <see cref="Changed"/> too.</summary>
    [NotAuthored]
    public Color Value
    {
        get => new(_red.Value / MaxChannel, _green.Value / MaxChannel, _blue.Value / MaxChannel);
        set
        {
            _red.SetSilently(value.R * MaxChannel);
            _green.SetSilently(value.G * MaxChannel);
            _blue.SetSilently(value.B * MaxChannel);
            Report();
        }
    }

    protected override void OnCreated()
    {
        foreach (var slider in (Slider[])[_red, _green, _blue])
            slider.Changed.Add(_ => Report());
    }

    void Report() => Changed.Raise(_swatch.Color = Value);

    internal static SceneObject Template(float x, float y)
    {
        var picker = new ColorPicker();
        return Box("ColorPicker", At(x, y, 330, 120), Cream)
            .With(picker)
            .With(
                Channel("Red", 12, "#FF5D5D").Bind(out picker._red),
                Channel("Green", 44, "#5CCB5F").Bind(out picker._green),
                Channel("Blue", 76, "#4CC3FF").Bind(out picker._blue),
                Picture("Swatch", At(252, 14, 64, 92), "box").Bind(out picker._swatch)
            );

        static SceneObject Channel(string name, float top, string color) =>
            SliderBar(name, At(12, top, 230, 32), 0, MaxChannel, Color.Hex(color));
    }
}
