namespace Zorvane;

/// <summary>
/// The drawables of one fading menu part, with their original colours. The fade value, the tint, runs from 0 (shown) to
/// 1 (hidden).
/// </summary>
public sealed class TintedSprites
{
    readonly Material _material = MenuArt.CreateMaterial("menu-fade");
    readonly List<Drawable> _drawables;
    readonly List<Color> _colors = [];

    /// <summary>Collects the sprites below an object, including inactive ones, and optionally its active texts.</summary>
    public TintedSprites(SceneObject root, bool withTexts)
    {
        _drawables = root.GetAllInChildren<Drawable>(includeInactive: true);
        _drawables.RemoveAll(static drawable => drawable is not (Image or SpriteRenderer));
        if (withTexts)
            _drawables.AddRange(root.GetAllInChildren<Text>());
        CacheColors();
    }

    /// <summary>Takes the current colours as the ones to fade from.</summary>
    public void CacheColors()
    {
        _colors.Clear();
        _colors.AddRange(_drawables.Select(static drawable => drawable.Color));
    }

    public void CacheColor(Drawable drawable)
    {
        if (_drawables.IndexOf(drawable) is >= 0 and var index)
            _colors[index] = drawable.Color;
    }

    /// <summary>Leaves a drawable to other code, with its original colour.</summary>
    public void Exclude(Drawable drawable)
    {
        if (_drawables.IndexOf(drawable) is not (>= 0 and var index))
            return;
        drawable.Color = _colors[index];
        if (drawable.Material == _material)
            drawable.Material = null;
        _drawables.RemoveAt(index);
        _colors.RemoveAt(index);
    }

    /// <summary>Fades the drawables by scaling all four channels of their colours.</summary>
    public void Apply(float tint)
    {
        var shown = 1 - Math.Clamp(tint, 0, 1);
        Apply(tint, new Color(shown, shown, shown, shown));
    }

    /// <summary>Passes the tint to the sprites' material, and multiplies the original colours by a colour.</summary>
    public void Apply(float tint, Color factor)
    {
        _material.Set("_Tint", tint);
        for (var i = 0; i < _drawables.Count; i++)
        {
            var drawable = _drawables[i];
            drawable.Color = _colors[i] * factor;
            // A shown sprite goes back to the default material, so that it batches with its neighbours.
            if (drawable is not Text && (drawable.Material is null || drawable.Material == _material))
                drawable.Material = tint > 0 ? _material : null;
        }
    }
}
