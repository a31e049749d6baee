using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The driver as a flat character, who cheers at objectives, mega stars and the finish, and winces at hits.</summary>
public sealed partial class DriverDisplay : Component
{
    const string IdleInGame = nameof(IdleInGame);
    const string Celebrating = nameof(Celebrating);

    // Animator triggers, and the face clip that goes with each.
    public List<string> SuccessTriggers = [];
    public List<string> SuccessFaceAnimations = [];
    public List<string> FailTriggers = [];
    public List<string> FailFaceAnimations = [];

    /// <summary>Moves the driver so that the face is in the middle of the window.</summary>
    public Vector3 DrivingCameraOffset;

    /// <summary>How far a short driver is raised to look over a vehicle's hull in the result.</summary>
    public float CushionHeight;

    [Authored]
    Animator _animator = null!;

    [Authored]
    CharacterFaceAnimator _faceAnimator = null!;

    public void Setup(RacingGameEngine engine)
    {
        Object.LocalPosition += DrivingCameraOffset;
        engine.OnObjectivesCollected.Add(HandleCollected);
        engine.OnMegaStarsCollected.Add(HandleCollected);
        engine.OnCrossedFinish.Add(Cheer);
        engine.OnVehicleHitObject.Add(Dismay);
    }

    /// <summary>Makes the driver, seated in the result's vehicle, jump for joy from now on.</summary>
    public void Celebrate()
    {
        Object.LocalPosition += Vector3.UnitY * CushionHeight;
        _animator.Set(Celebrating, true);
    }

    void HandleCollected(int total) => Cheer();

    void Cheer() => React(SuccessTriggers, SuccessFaceAnimations);

    void Dismay() => React(FailTriggers, FailFaceAnimations);

    void React(List<string> triggers, List<string> faces)
    {
        var index = World.Random.Next(triggers.Count);
        _animator.Trigger(triggers[index]);
        _faceAnimator.PlayAnimation(faces[index], force: false);
    }
}
