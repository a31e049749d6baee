using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

/// <summary>
/// How full a tank is, and how it shows that. One fill too many empties it. When time runs backwards, it empties fill by
/// fill.
/// </summary>
sealed partial class FillLevel : TimeRewinder
{
    /// <summary>From 0, empty, to 1.</summary>
    public const string MATERIAL_ANIMATE_PROPERTY = "_FillAmount";

    const float Seconds = 0.5f;

    /// <summary>When time runs backwards.</summary>
    const float SecondsBack = 0.15f;

    readonly List<int> _recorded = [];
    int _limit;
    List<SceneObject> _marks = [];
    Material? _material;

    /// <summary>Fills that are in.</summary>
    public int Amount { get; private set; }

    /// <summary>The last fill has left it at another level than full.</summary>
    public bool IsWrong { get; private set; }

    public bool IsFull => Amount == _limit;

    public void Setup(int limit, List<SceneObject> marks, Material? material) =>
        (_limit, _marks, _material) = (limit, marks, material);

    public void Add()
    {
        Amount = Amount < _limit ? Amount + 1 : 0;
        IsWrong = !IsFull;
        Show(Seconds);
    }

    public void Reset()
    {
        (Amount, IsWrong) = (0, false);
        Show(0);
    }

    public override void Record() => _recorded.Add(Amount);

    public override void Rewind()
    {
        if (_recorded is not [.., var last])
            return;
        _recorded.RemoveAt(_recorded.Count - 1);
        if (last == Amount)
            return;
        Amount = last;
        Show(SecondsBack);
    }

    /// <summary>Of copies that share a material, each shows its own level from now on.</summary>
    public static Material? OwnMaterial(SceneObject tank, Material? shared)
    {
        foreach (var drawable in tank.GetAllBelow<Drawable>(inactiveToo: true))
            if (shared is not null && drawable.Material == shared)
                return drawable.OwnMaterial;
        return shared;
    }

    void Show(float seconds)
    {
        if (_material is not null)
        {
            World.Tweens.Stop(_material);
            _material.ValueTo(MATERIAL_ANIMATE_PROPERTY, (float)Amount / Math.Max(1, _limit), seconds);
        }
        for (var i = 0; i < _marks.Count; i++)
            _marks[i].Active = i < Amount;
    }
}
