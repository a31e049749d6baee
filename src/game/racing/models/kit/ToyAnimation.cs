namespace Zorvane.Racing;

/// <summary>Creates the animators of toys that do one thing.</summary>
public static class ToyAnimation
{
    /// <summary>Creates an animator that rests until its one state is played, or the trigger of that name is set.</summary>
    public static Animator Once(string state, params (string Part, ClipTrack Track)[] tracks) =>
        new()
        {
            Graph = new(new AnimationState("Idle", new AnimationTransition(state, When: state, Blend: 0)), new(state)),
            Clips =
            [
                new AnimationClip { Name = "Idle" },
                new AnimationClip { Name = state, Tracks = tracks.ToDictionary(each => each.Part, each => each.Track) },
            ],
        };
}
