namespace Zorvane.Core.Items;

/// <summary>
/// Animates a backdrop, with the <see cref="GroupTogetherAndAnimate"/> scenery that joins it, when the hero reaches the
/// exit. It can also tween a global shader value.
/// </summary>
public sealed class AnimateGroup : Component
{
    public string AnimationTriggerToPlay = "";

    /// <summary>Name of the global shader value to tween; "" for none.</summary>
    public string ShaderVariableToTween = "";
    public float ShaderVariableToTweenStartValue;
    public float ShaderVariableToTweenTarget;

    /// <summary>Duration of the shader value's tween, in seconds.</summary>
    public float ShaderVariableToTweenDuration;

    Animator? _animator;
    Tween? _shaderTween;

    protected override void OnCreated()
    {
        _animator = Object.GetInChildren<Animator>(includeInactive: true);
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
            World.Rendering.Globals.Set(ShaderVariableToTween, ShaderVariableToTweenStartValue);
    }

    void ActorCompleted()
    {
        _animator?.Trigger(AnimationTriggerToPlay);
        if (ShaderVariableToTween != "")
            _shaderTween = World.Tweens.Start(
                World.Rendering.Globals,
                values => values.GetFloat(ShaderVariableToTween),
                (values, value) => values.Set(ShaderVariableToTween, value),
                ShaderVariableToTweenTarget,
                ShaderVariableToTweenDuration,
                owner: this
            );
    }
}
