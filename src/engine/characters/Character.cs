using System.Numerics;

namespace Engine;

/// <summary>
/// A drawn character. Its parts are objects below its own, found by name and free to be moved or to carry something;
/// it paints them itself, in the order in which it was drawn, so that nothing comes between them.
/// </summary>
public sealed class Character : Drawable
{
    /// <summary>The part that holds all others and stands between the feet.</summary>
    public const string Whole = "whole";

    /// <summary>How near something has to be, in interface units, for the eyes not to be turned all the way.</summary>
    const float NearSight = 60;

    public required CharacterData Data { get; set; }

    public required Atlas Atlas { get; set; }

    /// <summary>One for each of the data's parts.</summary>
    [Authored]
    SceneObject[] _parts = [];

    [Authored]
    bool _facesLeft;

    Picture[] _pictures = [];
    CanvasGroup?[] _groups = [];
    int _treeVersion = -1;

    /// <summary>They are drawn facing right.</summary>
    public bool FacesLeft
    {
        get => _facesLeft;
        set
        {
            _facesLeft = value;
            if (_parts.Length > 0)
                Turn();
        }
    }

    /// <summary>A part such as "near-arm"; none when this character has no such part.</summary>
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
        var pictures = new List<Picture>();
        for (var i = 0; i < Data.Parts.Length; i++)
            foreach (var picture in Data.Parts[i].Pictures)
                if (Atlas.Find(picture.Sprite) is { } sprite)
                    pictures.Add(new Picture(i, picture.Order, sprite));
                else
                    World.Log.Error($"{Atlas.Name} has no picture \"{picture.Sprite}\" for {this}");
        if (pictures.Count == 0)
            pictures.Add(new Picture(0, 0, Sprite.OfChecks()));
        _pictures = [.. pictures.OrderBy(static picture => picture.Order)];
    }

    void BuildParts()
    {
        // Its own object is the game's to move and "whole" the clips'; facing left needs one between them.
        var facing = new SceneObject("facing");
        var parts = new Dictionary<string, (SceneObject Part, Vector2 Pivot)>();
        foreach (var data in Data.Parts)
        {
            var (parent, from) = parts.GetValueOrDefault(data.Parent, (facing, Vector2.Zero));
            var part = new SceneObject(
                parts.Count == 0 ? Whole : data.Name,
                at: new Vector3(data.Pivot - from, 0),
                active: data.Visible
            );
            parent.Add(part);
            parts.Add(data.Name, (part, data.Pivot));
        }
        _parts = [.. parts.Values.Select(static entry => entry.Part)];
        Object.Add(facing);
        Turn();
    }

    void Turn() => _parts[0].Parent!.LocalScale = new Vector3(_facesLeft ? -1 : 1, 1, 1);

    /// <summary>Turns the eyes towards a place in the world, or straight ahead again.</summary>
    public void LookAt(Vector3? place)
    {
        for (var i = 0; i < _parts.Length; i++)
        {
            var data = Data.Parts[i];
            if (data.Reach == Vector2.Zero || !_parts[i].Exists())
                continue;
            var eye = _parts[i].Parent!;
            var at = data.Pivot - Data.Parts[Array.IndexOf(_parts, eye)].Pivot;
            if (place is { } target)
            {
                var way = eye.PointFromWorld(target);
                var direction = new Vector2(way.X, way.Y) / NearSight;
                at = direction / MathF.Max(1, direction.Length()) * data.Reach;
            }
            _parts[i].LocalPosition = new Vector3(at, 0);
        }
    }

    protected internal override void Draw(Painter painter)
    {
        if (Color.A <= 0)
            return;
        FindGroups();
        var whole = ShownColor;
        foreach (var picture in _pictures)
        {
            var part = _parts[picture.Part];
            if (!part.ActiveInTree || !picture.Sprite.Texture.Exists())
                continue;
            var color = whole;
            for (var group = _groups[picture.Part]; group is not null && group != Group; group = group.Outer)
                color.A *= group.Enabled ? group.Alpha : 1;
            painter.Quad(part.ToWorld, picture.Place, picture.TexturePlace, color, picture.Sprite.Texture, Material);
        }
    }

    /// <summary>A part fades like anything else: by a group on it or above it.</summary>
    void FindGroups()
    {
        if (_treeVersion == World.TreeVersion)
            return;
        _treeVersion = World.TreeVersion;
        if (_groups.Length != _parts.Length)
            _groups = new CanvasGroup?[_parts.Length];
        for (var i = 0; i < _parts.Length; i++)
            _groups[i] = _parts[i].GetAbove<CanvasGroup>();
    }

    readonly struct Picture(int part, int order, Sprite sprite)
    {
        public readonly int Part = part;
        public readonly int Order = order;
        public readonly Sprite Sprite = sprite;
        public readonly Rect TexturePlace = sprite.TexturePlace;
        public readonly Rect Place = new(
            -sprite.Pivot.X * sprite.Size.X,
            -sprite.Pivot.Y * sprite.Size.Y,
            sprite.Size.X,
            sprite.Size.Y
        );
    }
}
