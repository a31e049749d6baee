namespace Zorvane.Core.Items;

/// <summary>How full a tank is, and how it shows that. One fill too many empties it.</summary>
sealed partial class FillLevel(int limit, List<SceneObject> marks, Material? material)
{
    /// <summary>From 0, empty, to 1.</summary>
    public const string MATERIAL_ANIMATE_PROPERTY = "_FillAmount";

    const float Seconds = 0.5f;

    /// <summary>Fills that are in.</summary>
    public int Amount { get; private set; }

    /// <summary>The last fill has left it at another level than full.</summary>
    public bool IsWrong { get; private set; }

    public bool IsFull => Amount == limit;

    public void Add()
    {
        Amount = Amount < limit ? Amount + 1 : 0;
        IsWrong = !IsFull;
        material?.ValueTo(MATERIAL_ANIMATE_PROPERTY, (float)Amount / limit, Seconds);
        ShowMarks();
    }

    public void Reset()
    {
        (Amount, IsWrong) = (0, false);
        if (material is not null)
        {
            World.Current.Tweens.Stop(material);
            material.Set(MATERIAL_ANIMATE_PROPERTY, 0);
        }
        ShowMarks();
    }

    /// <summary>Of copies that share a material, each shows its own level from now on.</summary>
    public static Material? OwnMaterial(SceneObject tank, Material? shared)
    {
        foreach (var drawable in tank.GetAllBelow<Drawable>(inactiveToo: true))
            if (shared is not null && drawable.Material == shared)
                return drawable.OwnMaterial;
        return shared;
    }

    void ShowMarks()
    {
        for (var i = 0; i < marks.Count; i++)
            marks[i].Active = i < Amount;
    }
}
