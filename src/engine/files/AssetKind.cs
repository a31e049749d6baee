namespace Engine;

/// <summary>A kind of asset that bundles hold: its type in the game, and how it is read and released.</summary>
public sealed class AssetKind
{
    /// <summary>
    /// All kinds, by their name in a bundle's index. A new kind needs an entry here and a folder in the baker.
    /// </summary>
    public static readonly Dictionary<string, AssetKind> All = new()
    {
        ["atlas"] = Of(
            ReadAtlas,
            name => new Atlas(name, []) { Placeholder = Sprite.Checkerboard() },
            atlas => atlas.Release()
        ),
        ["bytes"] = Of(file => file.Bytes, _ => []),
        ["character"] = Of(ReadJson<CharacterData>, _ => CharacterData.Placeholder),
        ["clip"] = Of(
            file => ReadJson<AnimationClip>(file) with { Name = file.Name },
            name => new AnimationClip { Name = name }
        ),
        ["shader"] = Of(
            file => Shader.Parse(file.Path, file.Text),
            name => new Shader(name, "vec4 shade() { return tint; }")
        ),
        ["sound"] = Of(
            file => new SoundClip(file.Name, file.Bytes, file.Path),
            name => new SoundClip(name),
            clip => clip.Release()
        ),
        ["text"] = Of(file => file.Text, _ => ""),
        ["texture"] = Of(ReadTexture, name => ImageCodec.Checkerboard(64, 64, name), texture => texture.Release()),
    };

    public required Type AssetType { get; init; }
    public required Func<AssetFile, object?> Read { get; init; }

    /// <summary>Creates the placeholder that is used when the asset of the given name is damaged.</summary>
    public required Func<string, object?> Placeholder { get; init; }

    /// <summary>
    /// Releases an asset, even if it is still referenced, when its bundle is unloaded together with its assets.
    /// </summary>
    public required Action<object> Release { get; init; }

    /// <summary>Returns the kind for JSON data that is deserialized to the given type.</summary>
    public static AssetKind Data(Type type) =>
        new()
        {
            AssetType = type,
            Read = file => Json.Read(file.Text, type),
            Placeholder = _ => Json.Read("{}", type),
            Release = _ => { },
        };

    /// <summary>Returns a placeholder for an asset whose bundle can't be opened.</summary>
    public static T PlaceholderFor<T>(string name)
        where T : class => (T)All.Values.First(kind => kind.AssetType == typeof(T)).Placeholder(name)!;

    static AssetKind Of<T>(Func<AssetFile, T> read, Func<string, T> standIn, Action<T>? release = null)
        where T : class =>
        new()
        {
            AssetType = typeof(T),
            Read = read,
            Placeholder = standIn,
            Release = asset => release?.Invoke((T)asset),
        };

    static T ReadJson<T>(AssetFile file) =>
        Json.Read<T>(file.Text) ?? throw new InvalidDataException("The file is empty.");

    static Texture ReadTexture(AssetFile file)
    {
        var texture = ImageCodec.Decode(file.Bytes, file.Path);
        texture.Name = file.Name;
        return texture;
    }

    static Atlas ReadAtlas(AssetFile file)
    {
        var data = ReadJson<AtlasData>(file);
        var pages = data.Pages.Select(page => ReadPage(file.Sibling(page.File), page)).ToArray();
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
    /// Reads an atlas page. Pages are raw pixels, which the bundle compresses better than an image format and unpacks
    /// four times as fast. A damaged page becomes a checkerboard of the same size.
    /// </summary>
    static Texture ReadPage(AssetFile file, AtlasPage page)
    {
        try
        {
            return new Texture(page.Width, page.Height, file.Bytes, file.Path) { Mipmaps = true };
        }
        catch (Exception failure)
        {
            file.ReportDamage(failure);
            return ImageCodec.Checkerboard(page.Width, page.Height, file.Path);
        }
    }
}
