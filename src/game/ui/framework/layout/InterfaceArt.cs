namespace Zorvane;

/// <summary>
/// The sprites and materials that all views share. They stay loaded for the whole run, so that a button never appears
/// later than its view.
/// </summary>
sealed class InterfaceArt
{
    readonly World _world = World.Current;
    readonly Atlas _atlas;

    public InterfaceArt()
    {
        var bundle = new PermanentBundle("interface");
        _atlas = bundle.Load<Atlas>(RenderingPlatform.Sized("interface"));
        Asleep = new Material { Name = "Asleep", Shader = bundle.Load<Shader>("asleep") };
    }

    public Material Asleep { get; }

    public Sprite? Piece(string name)
    {
        var sprite = _atlas.Find(name);
        if (sprite is null)
            _world.Log.Error($"The UI atlas has no sprite \"{name}\".");
        return sprite;
    }

    /// <summary>
    /// Returns an icon: its coloured version on a cream button, otherwise its white version if there is one.
    /// </summary>
    public Sprite? Icon(string name, bool isOnCream) =>
        (isOnCream ? null : _atlas.Find($"icon-{name}-white")) ?? Piece($"icon-{name}");
}
