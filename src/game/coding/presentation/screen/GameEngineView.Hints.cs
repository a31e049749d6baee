using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.UI;

namespace Zorvane;

// The guide's help for an idle player, and his comments on a run. The scripted steps are in GameEngineView.Tutorial.cs.
public sealed partial class GameEngineView
{
    /// <summary>Seconds without a touch before the guide helps, when no tutorial step is due.</summary>
    const float MAX_IDLE_TIME = 15;

    /// <summary>How often the guide also speaks when he taps the play button, outside the tutorial's pack.</summary>
    const double PlayButtonLineChance = 0.3;

    /// <summary>Half the width of a hero of normal size, and of what a hero builds, in level units.</summary>
    const float HeroReach = 27;
    const float BuildingReach = 95;

    /// <summary>The room that the guide needs beside them to celebrate, in UI units.</summary>
    const float CelebrationRoom = 55;

    /// <summary>How far above the exit he celebrates where the camera stays in place, in level units.</summary>
    const float HeightAboveWork = 110;

    public TutorialStepsData TutorialData = TutorialScript.Create();

    /// <summary>The lines of the last hint, which may still be queued or playing.</summary>
    readonly List<string> _hintLines = [];

    /// <summary>True once the engine has led the player through all slots in this attempt.</summary>
    bool _ghostModeComplete;

    string LevelName => $"{Progress.SelectedPack}/{_gameEngine.CurrentLevel}";

    /// <summary>
    /// Runs the idle timer. Whether it runs, and for how long, follows from the state of the screen in each frame, so
    /// that no interruption of a hint can switch help off.
    /// </summary>
    public override void UpdateLoop()
    {
        base.UpdateLoop();
        var isPlacing = _gameEngine.CanExitLevel() && _gameEngine.Actors.Count > 0 && !_cover.Transitioning;
        _canPlayIdle = isPlacing && !_zvRobot.ZVRobot.Active && !IsFingerDown();
        if (_canPlayIdle)
            _idleTime = DueStep is { } step ? IdleTimeOf(step) : MAX_IDLE_TIME;
        if (!_canPlayIdle || _idleCounter < _idleTime || IsReadyForHint())
            UpdateIdle();
    }

    bool IsFingerDown()
    {
        var pointers = World.Input.Pointers;
        for (var i = 0; i < pointers.Count; i++)
            if (pointers[i].IsDown || pointers[i].WasPressed)
                return true;
        return false;
    }

    /// <summary>True if the guide has finished speaking, and the player could do at once what he is to show.</summary>
    bool IsReadyForHint()
    {
        if (VoiceOver.IsBusy)
            return false;
        if (DueStep is { Point: true } step)
            return _playButtonEnabled || !step.WaitUntilPlayButtonEnabled;
        return _gameEngine.GetNextAvailableInstructionToHelpWith(out _, out var slot, out _)
            ? slot!.Require<InstructionSlot>().IsAvailable
            : _playButtonEnabled;
    }

    public override void PlayIdle()
    {
        var due = DueStep;
        CheckIfTutorialStepCompleted();
        if (DueStep is not { } step)
            ShowZVRobotHelp();
        else if (ReferenceEquals(step, due))
            PromptStep(step);
    }

    /// <summary>Shows the next tile of the solution or, if none is missing, the play button.</summary>
    void ShowZVRobotHelp()
    {
        if (_gameEngine.GetNextAvailableInstructionToHelpWith(out var instruction, out _, out var slot))
            ShowDrag(instruction, _gameEngine.GetRepetitionCountForSlot(slot), slot);
        else
            AskForPress(_playButton);
    }

    void ShowDrag(string instruction, int repetitions, int slot)
    {
        if (_palette.FindItem(instruction, Math.Max(1, repetitions)) is not { } item)
            return;
        _gameEngine.SetInstructionSlotToWatch(slot);
        var from = ZVRobotController.ScreenPointOf(item.Object);
        var to = ZVRobotController.ScreenPointOf(_gameEngine.GetSlot(slot));
        _zvRobot.ClearQueue();
        _zvRobot.QueueAction(ZVRobotAction.Show, from);
        _zvRobot.QueueAction(ZVRobotAction.MoveAndDrag, instruction, repetitions, from, to);
        _zvRobot.QueueAction(ZVRobotAction.Hide);
        _zvRobot.RunQueue();
        SayHint(TutorialData.DragInstructionVO);
    }

    /// <summary>Has the guide tap the button after a guided attempt. In an unguided one it only pulses.</summary>
    void AskForPress(LattixUGUIButton button)
    {
        if (_ghostModeComplete)
        {
            _zvRobot.TapOn(button);
            SayHint(TutorialData.PlayButtonHelpVO);
        }
        else if (!World.Tweens.IsTweening(button.Object))
        {
            button.Pulse();
        }
    }

    void SayHint(List<string> lines)
    {
        if (!VoiceOver.IsBusy)
            _hintLines.Clear();
        if (VoiceOver.Queue(lines) is { } clip)
            _hintLines.Add(clip);
    }

    /// <summary>Ends a hint that the player has overtaken.</summary>
    void DismissHint()
    {
        _zvRobot.Hide();
        foreach (var clip in _hintLines)
        {
            Services.Sound.VOChannel.RemoveFromQueue(clip);
            Services.Sound.VOChannel.FadeOutAndStop(clip, fadeTime: 0.15f);
        }
        _hintLines.Clear();
    }

    /// <summary>Drops a call to drag a tile that hasn't begun, because the player is already doing so.</summary>
    void DropCallToDrag() => TutorialData.DragInstructionVO.ForEach(Services.Sound.VOChannel.RemoveFromQueue);

    /// <summary>Introduces the level after a breath, as the level list's answer may only just have been cut off.</summary>
    void SayIntro() =>
        VoiceOver.Queue(
            TutorialStepsData.GetIntroForLevel(LevelName) is [_, ..] intro ? intro : VOData.LevelSelectStartLevel,
            delay: 0.4f
        );

    /// <summary>Praises a program that the engine has led the player through, and shows how to run it.</summary>
    void PraiseProgram()
    {
        _ghostModeComplete = true;
        VoiceOver.Queue(VOData.Affirmatives);
        SkipToPointStep();
        if (_currentTutorialStep is not null)
            return;
        _zvRobot.TapOn(_playButton);
        if (Progress.SelectedPack == ZVData.TUTORIAL_PACK_NAME || World.Random.NextDouble() < PlayButtonLineChance)
            SayHint(TutorialData.PlayButtonHelpVO);
    }

    void HandleIncorrectInstructionPlaced()
    {
        VoiceOver.Say(TutorialData.IncorrectInstructionVO);
        _gameEngine.PulseMissingInstruction();
    }

    void CelebrateSection()
    {
        var hero = _gameEngine.Actors[0];
        var camera = _camera.Object.Require<CameraDirector>();
        Vector3 place;
        if (hero.CameraFollowTarget is { } target && target.Parent == hero.Object)
        {
            var reach = hero is BuildableActor ? BuildingReach : HeroReach * MathF.Max(1, hero.CurrentScaleModifier);
            // The camera is only beginning to move in on the hero.
            place = camera.WorldToFinalScreen(target.Position - reach * Vector3.UnitX);
            place.X -= CelebrationRoom * Display.PointsPerUnit;
        }
        else
        {
            // The camera stays in place to show all that the hero has worked on, which stands beside the exit.
            place = camera.WorldToFinalScreen(hero.Object.Position + HeightAboveWork * Vector3.UnitY);
        }
        _zvRobot.ClearQueue();
        _zvRobot.QueueAction(ZVRobotAction.Show, place);
        _zvRobot.QueueAction(ZVRobotAction.Celebrate);
        _zvRobot.QueueAction(ZVRobotAction.Hide);
        _zvRobot.RunQueue();

        Services.Sound.VOChannel.ClearQueue();
        VoiceOver.Say(
            _tutorialSection is { SectionCompleteVO: [_, ..] lines } ? lines
            : _gameEngine.CurrentSection == _gameEngine.TotalSections ? TutorialData.LevelCompleteVO
            : TutorialData.WelldoneVO
        );
    }
}
