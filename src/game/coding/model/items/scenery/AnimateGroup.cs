namespace Zorvane.Core.Items;

/// <summary>
/// On a backdrop: moves when the hero has reached the exit, with all scenery that joins it, and can change a value that all
/// shaders read.
/// </summary>
public sealed class AnimateGroup : Component
{
    public string AnimationTriggerToPlay = "";

    /// <summary>"" for none.</summary>
    public string ShaderVariableToTween = "";
    public float ShaderVariableToTweenStartValue;
    public float ShaderVariableToTweenTarget;

    /// <summary>In seconds.</summary>
    public float ShaderVariableToTweenDuration;

    Animator? _animator;
    Tween? _shaderTween;

    protected override void OnCreated()
    {
        _animator = Object.GetBelow<Animator>(inactiveToo: true);
        ResetShaderVariable();
        if (World.Find<GameEngine>() is not { } engine)
            return;
        engine.GameCelebrate.Add(ActorCompleted);
        engine.LevelRewinding.Add(ResetShaderVariable);
    }

    void ResetShaderVariable()
    {
        _shaderTween?.Stop();
        if (ShaderVariableToTween != "")
            World.Drawing.Values.Set(ShaderVariableToTween, ShaderVariableToTweenStartValue);
    }

    void ActorCompleted()
    {
        _animator?.Trigger(AnimationTriggerToPlay);
        if (ShaderVariableToTween != "")
            _shaderTween = World.Tweens.Start(
                World.Drawing.Values,
                values => values.GetFloat(ShaderVariableToTween),
                (values, value) => values.Set(ShaderVariableToTween, value),
                ShaderVariableToTweenTarget,
                ShaderVariableToTweenDuration,
                owner: this
            );
    }
}
