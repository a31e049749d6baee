using System.Numerics;

namespace Engine;

/// <summary>
/// A 2D cut-out character. Its parts are ordinary descendant objects that can be animated and carry attachments. The
/// character draws all their sprites itself, in the source drawing's order, so nothing sorts between them.
/// </summary>
public sealed class Character : Drawable
{
    /// <summary>The name of the root part, whose pivot is between the feet.</summary>
    public const string RootPartName = "whole";

    /// <summary>Distance in UI units from which a look target moves the pupils by their full range.</summary>
    public const float FullLookDistance = 60;

    public required CharacterData Data { get; set; }

    public required Atlas Atlas { get; set; }

    /// <summary>The part objects, in the order of <see cref="CharacterData.Parts"/>.</summary>
    [Authored]
    SceneObject[] _parts = [];

    [Authored]
    bool _facesLeft;

    PartSprite[] _sprites = [];
    CanvasGroup?[] _groups = [];
    int _treeVersion = -1;

    /// <summary>If true, the character is mirrored. The artwork faces right.</summary>
    public bool FacesLeft
    {
        get => _facesLeft;
        set
        {
            _facesLeft = value;
            if (_parts.Length > 0)
                ApplyFacing();
        }
    }

    /// <summary>The rectangles of the parts' sprites in the drawing's pose, in local space. Valid in a template too.</summary>
    public IEnumerable<Rect> RestBounds =>
        from part in Data.Parts
        from sprite in part.Sprites.Select(entry => Atlas.Find(entry.Sprite)).OfType<Sprite>()
        let min = part.Pivot - sprite.Pivot * sprite.Size
        select new Rect(_facesLeft ? -min.X - sprite.Size.X : min.X, min.Y, sprite.Size.X, sprite.Size.Y);

    /// <summary>Returns the part with this name, such as "near-arm", or null if there is none.</summary>
    public SceneObject? Part(string name)
    {
        foreach (var part in _parts)
            if (part.Name == name)
                return part.OrNull();
        return null;
    }

    protected internal override void OnCreated()
    {
        if (_parts.Length == 0)
            BuildParts();
        FindSprites();
    }

    /// <summary>Draws the running character from another atlas with the same sprites, such as a finer one.</summary>
    public void ChangeAtlas(Atlas atlas)
    {
        if (atlas == Atlas)
            return;
        Atlas = atlas;
        FindSprites();
    }

    void FindSprites()
    {
        var sprites = new List<PartSprite>();
        for (var i = 0; i < Data.Parts.Length; i++)
            foreach (var entry in Data.Parts[i].Sprites)
                if (Atlas.Find(entry.Sprite) is { } sprite)
                    sprites.Add(new PartSprite(i, entry.Order, sprite));
                else
                    World.Log.Error($"{Atlas.Name} has no sprite \"{entry.Sprite}\" for {this}");
        if (sprites.Count == 0)
            sprites.Add(new PartSprite(0, 0, Sprite.Checkerboard()));
        _sprites = [.. sprites.OrderBy(static entry => entry.Order)];
    }

    void BuildParts()
    {
        // The game moves the character's object and clips move the root part, so mirroring needs an object in between.
        var facing = new SceneObject("facing");
        var parts = new Dictionary<string, (SceneObject Part, Vector2 Pivot)>();
        foreach (var data in Data.Parts)
        {
            var (parent, parentPivot) = parts.GetValueOrDefault(data.Parent, (facing, Vector2.Zero));
            var part = new SceneObject(
                parts.Count == 0 ? RootPartName : data.Name,
                at: new Vector3(data.Pivot - parentPivot, 0),
                active: data.Visible
            );
            parent.Add(part);
            parts.Add(data.Name, (part, data.Pivot));
        }
        _parts = [.. parts.Values.Select(static entry => entry.Part)];
        Object.Add(facing);
        ApplyFacing();
    }

    void ApplyFacing() => _parts[0].Parent!.LocalScale = new Vector3(_facesLeft ? -1 : 1, 1, 1);

    /// <summary>Moves the pupils towards a world position, or back to rest for null.</summary>
    public void LookAt(Vector3? worldPosition)
    {
        for (var i = 0; i < _parts.Length; i++)
        {
            var data = Data.Parts[i];
            if (data.LookRange == Vector2.Zero || !_parts[i].Exists())
                continue;
            var eye = _parts[i].Parent!;
            var position = data.Pivot - Data.Parts[Array.IndexOf(_parts, eye)].Pivot;
            if (worldPosition is { } target)
            {
                var local = eye.PointFromWorld(target);
                var direction = new Vector2(local.X, local.Y) / FullLookDistance;
                position = direction / MathF.Max(1, direction.Length()) * data.LookRange;
            }
            _parts[i].LocalPosition = new Vector3(position, 0);
        }
    }

    protected internal override void Draw(DrawContext context)
    {
        if (Color.A <= 0)
            return;
        RefreshGroups();
        var baseColor = EffectiveColor;
        foreach (var entry in _sprites)
        {
            var part = _parts[entry.Part];
            if (!part.ActiveInTree || !entry.Sprite.Texture.Exists())
                continue;
            var color = baseColor;
            for (var group = _groups[entry.Part]; group is not null && group != Group; group = group.Outer)
                color.A *= group.Enabled ? group.Alpha : 1;
            context.DrawQuad(part.LocalToWorld, entry.Bounds, entry.Uvs, color, entry.Sprite.Texture, Material);
        }
    }

    /// <summary>Caches each part's nearest <see cref="CanvasGroup"/>, which fades the part.</summary>
    void RefreshGroups()
    {
        if (_treeVersion == World.TreeVersion)
            return;
        _treeVersion = World.TreeVersion;
        if (_groups.Length != _parts.Length)
            _groups = new CanvasGroup?[_parts.Length];
        for (var i = 0; i < _parts.Length; i++)
            _groups[i] = _parts[i].GetInParents<CanvasGroup>();
    }

    readonly struct PartSprite(int part, int order, Sprite sprite)
    {
        public readonly int Part = part;
        public readonly int Order = order;
        public readonly Sprite Sprite = sprite;
        public readonly Rect Uvs = sprite.UvRect;
        public readonly Rect Bounds = new(
            -sprite.Pivot.X * sprite.Size.X,
            -sprite.Pivot.Y * sprite.Size.Y,
            sprite.Size.X,
            sprite.Size.Y
        );
    }
}
