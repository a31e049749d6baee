using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane.LevelEditor;

/// <summary>Renders small pictures of templates, once for each, until the scene changes.</summary>
public sealed class ModelPreviews : Component
{
    /// <summary>Width and height of a preview, in pixels.</summary>
    public const int Size = 64;

    const int Layer = 30;

    /// <summary>The distance between two models, and from the first to the level, in world units.</summary>
    const float Spacing = 50;

    readonly Dictionary<SceneObject, Sprite> _previews = [];

    /// <summary>Returns a template's preview, which is filled in when the next frame is rendered.</summary>
    public static Sprite? Of(SceneObject? template)
    {
        if (template is null)
            return null;
        var world = World.Current;
        var renderer = world.Find<ModelPreviews>() ?? world.Create(nameof(ModelPreviews)).Add<ModelPreviews>();
        if (!renderer._previews.TryGetValue(template, out var preview))
            renderer._previews[template] = preview = renderer.Render(template);
        return preview;
    }

    Sprite Render(SceneObject template)
    {
        var stage = new SceneObject(template.Name, at: new Vector3(_previews.Count * Spacing, -100 * Spacing, 0));
        var model = template.Copy(stage);
        // A model without a body is shown with its cell and a margin.
        var area = GameItem.SpriteArea(model, bodyOnly: true) ?? new Rect(-0.6f, -0.6f, 1.2f, 1.2f);
        // Only the look enters the world, so none of the template's behaviour runs.
        foreach (var part in model.GetAllInChildren<Component>(includeInactive: true))
            if (part is not Drawable or ParticleEmitter or TrailRenderer)
                part.Destroy(immediately: true);
        model.SetLayer(Layer, includeChildren: true);

        var camera = new Camera
        {
            Order = -1,
            HalfHeight = MathF.Max(area.Width, area.Height) / 2,
            LayerMask = 1u << Layer,
            Background = Widgets.Ink.WithAlpha(0),
            Target = new RenderTexture(Size, Size, template.Name),
        };
        // A slow machine skips rendering, so it isn't known beforehand in which frame the picture is taken.
        camera.Drawn.Add(_ => World.Post(() => stage.OrNull()?.Destroy()));
        stage.Add(new SceneObject("Camera", at: new Vector3(area.Min + area.Size / 2, -Spacing)) { camera });
        Object.Add(stage);
        return Sprite.FromTexture(camera.Target, pixelsPerUnit: 100);
    }
}
