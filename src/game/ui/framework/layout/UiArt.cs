namespace Zorvane;

/// <summary>
/// The sprites and materials that all views share. They stay loaded for the whole run, so that a button never appears
/// later than its view.
/// </summary>
sealed class UiArt
{
    readonly World _world = World.Current;
    readonly Atlas _atlas;

    public UiArt()
    {
        var bundle = new PermanentBundle("interface");
        _atlas = bundle.Load<Atlas>(RenderingPlatform.WithResolution("interface"));
        GreyedOutMaterial = new Material { Name = "GreyedOut", Shader = bundle.Load<Shader>("greyed-out") };
    }

    public Material GreyedOutMaterial { get; }

    public Sprite? GetSprite(string name)
    {
        var sprite = _atlas.Find(name);
        if (sprite is null)
            _world.Log.Error($"The UI atlas has no sprite \"{name}\".");
        return sprite;
    }

    /// <summary>
    /// Returns an icon: its coloured version on a cream button, otherwise its white version if there is one.
    /// </summary>
    public Sprite? GetIcon(string name, bool isOnCream) =>
        (isOnCream ? null : _atlas.Find($"icon-{name}-white")) ?? GetSprite($"icon-{name}");
}
