using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

/// <summary>
/// Tracks and displays how full a tank is. Filling a full tank empties it. During a rewind the fills are undone one by
/// one.
/// </summary>
sealed partial class FillLevel : TimeRewinder
{
    /// <summary>Name of the material value for the fill level, from 0 (empty) to 1 (full).</summary>
    public const string MATERIAL_ANIMATE_PROPERTY = "_FillAmount";

    const float FillSeconds = 0.5f;

    /// <summary>Duration of a level change during a rewind, in seconds.</summary>
    const float RewindSeconds = 0.15f;

    readonly List<int> _samples = [];
    int _limit;
    List<SceneObject> _indicators = [];
    Material? _material;

    /// <summary>Number of fills currently in the tank.</summary>
    public int Amount { get; private set; }

    /// <summary>True if the most recent fill didn't leave the tank exactly full.</summary>
    public bool IsWrong { get; private set; }

    public bool IsFull => Amount == _limit;

    public void Setup(int limit, List<SceneObject> indicators, Material? material) =>
        (_limit, _indicators, _material) = (limit, indicators, material);

    public void Add()
    {
        Amount = Amount < _limit ? Amount + 1 : 0;
        IsWrong = !IsFull;
        Show(FillSeconds);
    }

    public void Reset()
    {
        (Amount, IsWrong) = (0, false);
        Show(0);
    }

    public override void Record() => _samples.Add(Amount);

    public override void Rewind()
    {
        if (_samples is not [.., var last])
            return;
        _samples.RemoveAt(_samples.Count - 1);
        if (last == Amount)
            return;
        Amount = last;
        Show(RewindSeconds);
    }

    /// <summary>
    /// Gives a tank its own copy of a shared material and returns it, so that each tank can show its own level.
    /// </summary>
    public static Material? OwnMaterial(SceneObject tank, Material? shared)
    {
        foreach (var drawable in tank.GetAllInChildren<Drawable>(includeInactive: true))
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
        for (var i = 0; i < _indicators.Count; i++)
            _indicators[i].Active = i < Amount;
    }
}
