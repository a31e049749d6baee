using Zorvane.Core.Items;
using Zorvane.Instructions;

namespace Zorvane.Core;

/// <summary>
/// The state that runs the player's program slot by slot. A slot lasts while all actors are animating; actors and items
/// advance on ticks. The run ends with the hero at the exit, or fails.
/// </summary>
public sealed class PlayBackState : GameEngineState
{
    /// <summary>Frames between two samples recorded for the rewind.</summary>
    const int FramesPerSample = 3;
    const float MusicFadeTime = 1;

    PlayStateItem[] _items = [];
    int _frames;
    bool _missingInstruction;
    bool _incorrectInstruction;

    /// <summary>Number of the current run, used to ignore a fail animation that outlasts its run.</summary>
    int _run;

    public override void Enter()
    {
        _run++;
        _frames = 0;
        _missingInstruction = _incorrectInstruction = false;
        _instructionBar.StopPulsingAvailableInstructions();
        PlayBGMusic();
        foreach (var actor in Actors)
            PrepareActor(actor);
        DisableInteraction(visuallyActive: true);
        _instructionBar.StopAnimations();
        _items = ActivateItems();
        for (var collumn = 0; collumn < _gridManager.Collumns; collumn++)
            foreach (var item in _gridManager.GetAllItemsOfTypeInCollumn<PlayStateItem>(collumn))
                item.SetCollumnPosition(collumn);
        _gameEngine.Follow(Hero.CameraFollowTarget);
        _gameEngine.SwitchToCamera(_gameEngine.LevelCamera);
        // Raise this before the run starts, because the run can fail immediately.
        _gameEngine.LevelStarted.Raise();
        Run(RunStep());
    }

    public override void Exit()
    {
        foreach (var actor in Actors)
            actor.Stop();
        _gameEngine.SwitchToCamera(_gameEngine.LevelCamera);
    }

    public override void NewActorAdded()
    {
        PrepareActor(Actors[^1]);
        // The clone's entrance takes as long as the hero's clone action, and the program waits for both.
        Actors[^1].Animating = true;
    }

    /// <summary>Plays the villain's music if there is any, otherwise the generic gameplay music.</summary>
    void PlayBGMusic()
    {
        var bundle = _gridManager.CurrentAssetBundle!;
        if (
            GameService.Resources.Load<LevelAudioData>(bundle, nameof(LevelAudioData)) is { } audio
            && audio.GetAudio(_gridManager.GetEnemyName(), out var clip)
        )
        {
            var music = Services.Sound.BGChannel;
            music.SetVolume(SoundManager.MusicVolume);
            music.FadeOutAndStop(MusicFadeTime);
            music.PlayFromAssetBundle(clip, bundle, variant: "");
            return;
        }
        Services.Sound.PlayMusic(Sounds.GameplayGeneric, MusicFadeTime);
    }

    IEnumerator<Wait> RunStep()
    {
        ResetInstructions();
        StartTicking();
        Tick(_items);
        var program = _instructionBar.GetAllInstructions();
        var loopStart = 0;
        for (var slot = 0; slot < program.Count; )
        {
            _instructionBar.HighlightSlot(slot, animated: true);
            var instruction = program[slot].InstructionInterface;
            var loopEnd = instruction as LoopEndInstruction;
            // Some failures are tolerated during a loop, and only count if they remain after its last pass.
            var isLastPass = loopEnd is not null && loopEnd.LoopsRemaining() < 2;
            var hasItemFailed = FindItem(static item => item.HasFailed()) is not null;
            _missingInstruction = instruction is null or DefaultInstruction;
            if (
                instruction is null or DefaultInstruction
                || Hero.InstructionRequired != "" && Hero.InstructionRequired != instruction.Name()
                || isLastPass && (hasItemFailed || HasAnyActorFailedInLoop())
            )
            {
                Hero.ActorFailed();
            }
            else
            {
                Hero.InstructionRequired = "";
                ExecuteOnActors(instruction);
                ExecuteOnItems(instruction, slot);
                if (instruction is LoopStartInstruction)
                    loopStart = slot + 1;
                while (AreAllActorsAnimating())
                {
                    Record(slot);
                    UpdateGravity();
                    UpdateCamera();
                    yield return NextFrame;
                    if (!IsTickDue() || HasAnyActorFailed())
                        continue;
                    TickActors();
                    Tick(_items);
                }
            }
            if (
                HasAnyActorFailed()
                || FindItem(static item => item.HasFailedDuringLoop()) is not null
                || isLastPass && (hasItemFailed || HasAnyActorFailedInLoop())
            )
            {
                Fail(slot, hasItemFailed);
                yield break;
            }
            slot = loopEnd is not null && loopEnd.LoopsAvailable() ? loopStart : slot + 1;
        }

        _gameEngine.Follow(Hero.CameraFollowTarget);
        if (Hero.StageComplete)
        {
            _gameEngine.StageComplete();
            _instructionBar.UnHighlightSlots(animated: true);
        }
        else
        {
            PlayFailAnimations(withInstruction: false);
        }
    }

    bool AreAllActorsAnimating()
    {
        foreach (var actor in Actors)
            if (!actor.Animating)
                return false;
        return true;
    }

    bool HasAnyActorFailed()
    {
        foreach (var actor in Actors)
            if (actor.Failed)
                return true;
        return false;
    }

    bool HasAnyActorFailedInLoop()
    {
        foreach (var actor in Actors)
            if (actor.FailedInLoop)
                return true;
        return false;
    }

    /// <summary>Returns the first existing, active item that passes a test, or null.</summary>
    PlayStateItem? FindItem(Predicate<PlayStateItem> test) =>
        Array.Find(_items, item => item.Exists() && item.Object.ActiveInTree && test(item));

    /// <summary>
    /// Records a rewind sample of the actors and items every few frames, but only while the hero moves.
    /// </summary>
    void Record(int slot)
    {
        if (++_frames % FramesPerSample != 0 || !Hero.PositionChanged)
            return;
        foreach (var actor in Actors)
            actor.Record();
        _gameEngine.RecordInstructionIndex(slot);
        foreach (var rewinder in _gameEngine.TimeRewinders)
            rewinder.Record();
    }

    /// <summary>Switches to a close-up of the first actor that asks for one, otherwise to the level camera.</summary>
    void UpdateCamera()
    {
        foreach (var actor in Actors)
        {
            if (!actor.CameraZoomIn)
                continue;
            _gameEngine.Follow(actor.CameraFollowTarget);
            _gameEngine.SwitchToCamera(_gameEngine.PlayerCamera);
            return;
        }
        _gameEngine.SwitchToCamera(_gameEngine.LevelCamera);
    }

    void Fail(int slot, bool hasItemFailed)
    {
        PlayFailSound();
        PlayFailAnimations(withInstruction: true);
        foreach (var item in _gridManager.GetAllItemsOfType<ReactsToActorFailing>())
            item.ActorFailed();
        _incorrectInstruction = !_missingInstruction;
        _gameEngine.LevelFailedBeforeRewinding();
        if (Actors.Exists(static actor => actor.HitObjectWhileMoving))
            _gameEngine.CharacterHitObject();
        _instructionBar.SlotFailed(_instructionBar.FindPriorSlotThatDoesNotMatchHelp(slot));

        if (hasItemFailed || FindItem(static item => item.HasFailedDuringLoop()) is not null)
        {
            _gameEngine.Follow(
                FindItem(static item => item.HasFailed() || item.HasFailedDuringLoop())?.CameraFollowTarget
            );
            Hero.ActorFailed();
        }
        else
        {
            _gameEngine.Follow(Actors.Find(static actor => actor.Failed || actor.FailedInLoop)?.CameraFollowTarget);
        }
        _gameEngine.SwitchToCamera(_gameEngine.PlayerCamera);
    }

    void PlayFailAnimations(bool withInstruction)
    {
        foreach (var item in _items)
            item.Stop();
        var run = _run;
        foreach (var actor in Actors)
            actor.PlayFailAnimation(withInstruction ? actor.InstructionRequired : "", Complete);

        void Complete()
        {
            // The player may have stopped this run in the meantime, and be placing tiles or playing a new run.
            if (run != _run || _gameEngine.CanExitLevel())
                return;
            _gameEngine.LevelFailed(_incorrectInstruction, _missingInstruction);
            ResetInstructions();
        }
    }
}
