namespace Zorvane;

/// <summary>
/// The pieces that every screen is built of. They are always there, so that no button comes later than its screen.
/// </summary>
sealed class InterfaceArt
{
    readonly World _world = World.Current;
    readonly Atlas _pieces;

    public InterfaceArt()
    {
        var bundle = Bundle.Open(Path.Combine(_world.Files.Shipped, "interface"));
        T Load<T>(string name)
            where T : class => bundle?.Load<T>(name) ?? AssetKind.StandInFor<T>(name);
        _pieces = Load<Atlas>($"interface_{RenderingPlatform.Current}");
        Asleep = new Material { Name = "Asleep", Shader = Load<Shader>("asleep") };
    }

    public Material Asleep { get; }

    public Sprite? Piece(string name)
    {
        var piece = _pieces.Find(name);
        if (piece is null)
            _world.Log.Error($"There is no interface piece \"{name}\".");
        return piece;
    }

    /// <summary>On cream a sign has its own colours; on others it is white, where it has been drawn so.</summary>
    public Sprite? Icon(string name, bool isOnCream) =>
        (isOnCream ? null : _pieces.Find($"icon-{name}-white")) ?? Piece($"icon-{name}");
}
