namespace Zorvane.Core.Items;

/// <summary>
/// The ribbon below a treasure that hangs too high for the hero. It has a bow for each time that he must grow.
/// </summary>
public sealed class GrowRibbon : Component
{
    const int MaxBows = 2;

    /// <summary>How many times the hero must grow; 0 for no ribbon.</summary>
    [LevelEditorVariable]
    public int Grows;

    Treasure? _treasure;
    SpriteRenderer _picture = null!;

    /// <summary>The value of <see cref="Grows"/> that the picture shows.</summary>
    int _shown;

    internal static SceneObject Template()
    {
        // Behind the hero and the items in the row below.
        var ribbon = LevelArt.SpriteObject("ribbon", "Ribbon1", order: LevelArt.GroundOrder - 1);
        ribbon.Add(new GrowRibbon());
        return ribbon;
    }

    protected override void OnCreated()
    {
        _treasure = Object.GetInParents<Treasure>();
        _picture = Object.Require<SpriteRenderer>();
        Show();
    }

    protected override void OnFrame() => Show();

    void Show()
    {
        _picture.Enabled = Grows > 0 && _treasure?.IsCollected != true;
        if (!_picture.Enabled || _shown == Grows)
            return;
        _shown = Grows;
        _picture.Sprite = LevelArt.Sprite($"Ribbon{Math.Min(Grows, MaxBows)}");
    }
}
