namespace Engine;

/// <summary>One kind of thing that bundles hold: what it becomes in the game, and how.</summary>
public sealed class AssetKind
{
    /// <summary>By the kind's name in the bundle. A new kind is one line here, and a folder in the baker.</summary>
    public static readonly Dictionary<string, AssetKind> All = new()
    {
        ["atlas"] = Of(ReadAtlas, () => new Atlas("", []), atlas => atlas.Release()),
        ["bytes"] = Of(file => file.Bytes, () => []),
        ["character"] = Of(file => Json.Read<CharacterData>(file.Text)!, () => new CharacterData([])),
        ["clip"] = Of(
            file => Json.Read<AnimationClip>(file.Text)! with { Name = file.Name },
            () => new AnimationClip()
        ),
        ["shader"] = Of(
            file => new Shader(file.Path, file.Text),
            () => new Shader("", "vec4 shade() { return tint; }")
        ),
        ["sound"] = Of(
            file => new SoundClip(file.Name, file.Bytes, file.Path),
            () => new SoundClip(""),
            clip => clip.Release()
        ),
        ["text"] = Of(file => file.Text, () => ""),
        ["texture"] = Of(ReadTexture, () => PictureCodec.Checks(64, 64, ""), texture => texture.Release()),
    };

    public required Type Class { get; init; }
    public required Func<AssetFile, object?> Read { get; init; }

    /// <summary>What the game goes on with when the file is damaged.</summary>
    public required Func<object?> StandIn { get; init; }

    /// <summary>Takes the thing away from whoever still holds it, when its bundle goes with all it gave.</summary>
    public required Action<object> Release { get; init; }

    /// <summary>Data becomes an object of the class that it says it is.</summary>
    public static AssetKind Data(Type type) =>
        new()
        {
            Class = type,
            Read = file => Json.Read(file.Text, type),
            StandIn = () => Json.Read("{}", type),
            Release = _ => { },
        };

    static AssetKind Of<T>(Func<AssetFile, T> read, Func<T> standIn, Action<T>? release = null)
        where T : class =>
        new()
        {
            Class = typeof(T),
            Read = read,
            StandIn = standIn,
            Release = thing => release?.Invoke((T)thing),
        };

    static Texture ReadTexture(AssetFile file)
    {
        var texture = PictureCodec.Decode(file.Bytes, file.Path);
        texture.Name = file.Name;
        return texture;
    }

    static Atlas ReadAtlas(AssetFile file)
    {
        var data = Json.Read<AtlasData>(file.Text)!;
        var pages = data.Pages.Select(page => ReadPage(file.Beside(page.File), page)).ToArray();
        return new Atlas(
            file.Name,
            data.Sprites.Select(sprite => new Sprite
            {
                Name = sprite.Name,
                Texture = pages[sprite.Page],
                Region = sprite.Region,
                Size = sprite.Size,
                Pivot = sprite.Pivot,
                Border = sprite.Border,
            })
        );
    }

    /// <summary>
    /// Bare pixels, since the bundle packs them better than a picture format and unpacks them four times as fast.
    /// A page that can't be read gets checks of its size, so that each sprite shows some.
    /// </summary>
    static Texture ReadPage(AssetFile file, AtlasPage page)
    {
        try
        {
            return new Texture(page.Width, page.Height, file.Bytes, file.Path) { Mipmaps = true };
        }
        catch (Exception failure)
        {
            World.Current.Log.Error($"{file.Path} is damaged: {failure.Message}");
            return PictureCodec.Checks(page.Width, page.Height, file.Path);
        }
    }
}
