namespace Zorvane.Racing;

/// <summary>The designer's lists of voice clips. Their words are in assets/voices/en/designer.tsv.</summary>
public sealed class TrackBuilderVO
{
    public List<string> DragDropHelp { get; } = VoiceLines.Of("DragDropHelp");
    public List<string> ClickStickHelp { get; } = VoiceLines.Of("ClickStickHelp");
    public List<string> CarouselTabHelp { get; } = VoiceLines.Of("CarouselTabHelp");
    public List<string> CarouselScrollHelp { get; } = VoiceLines.Of("CarouselScrollHelp");
    public List<string> ReadyToTestHelp { get; } = VoiceLines.Of("ReadyToTestHelp");
    public List<string> StartTest { get; } = VoiceLines.Of("StartTest");
    public List<string> TestFailed { get; } = VoiceLines.Of("TestFailed");
    public List<string> TestSuccess { get; } = VoiceLines.Of("TestSuccess");
    public List<string> IncorrectPlacementSpecific { get; } = VoiceLines.Of("IncorrectPlacementSpecific");
    public List<string> SandboxDesignIntro { get; } = VoiceLines.Of("SandboxDesignIntro");
    public List<string> SceneryTilesHelp { get; } = VoiceLines.Of("SceneryTilesHelp");
    public List<string> TrackTilesHelp { get; } = VoiceLines.Of("TrackTilesHelp");
    public List<string> ClearTrackHelp { get; } = VoiceLines.Of("ClearTrackHelp");
    public List<string> ClearTrackConfirm { get; } = VoiceLines.Of("ClearTrackConfirm");
    public List<string> ConnectTrackEncourage { get; } = VoiceLines.Of("ConnectTrackEncourage");
    public List<string> ConnectTrackFail { get; } = VoiceLines.Of("ConnectTrackFail");
    public List<string> ConnectTrackPrompt { get; } = VoiceLines.Of("ConnectTrackPrompt");
    public List<string> NewTilesAvailable { get; } = VoiceLines.Of("NewTilesAvailable");
    public List<string> TutorialLevel1Intro { get; } = VoiceLines.Of("TutorialLevel1Intro");
    public List<string> TutorialLevel1Test { get; } = VoiceLines.Of("TutorialLevel1Test");
    public List<string> TutorialLevel2Intro { get; } = VoiceLines.Of("TutorialLevel2Intro");
    public List<string> TutorialLevel2Test { get; } = VoiceLines.Of("TutorialLevel2Test");
    public List<string> TutorialLevel3Intro { get; } = VoiceLines.Of("TutorialLevel3Intro");
}

/// <summary>The praise for a piece that has been put where it belongs.</summary>
public sealed class TrackDesignerVOData
{
    public List<string> CorrectPlacementVO { get; } = VoiceLines.Of("CorrectPlacementVO");
}
