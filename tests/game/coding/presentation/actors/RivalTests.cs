namespace Zorvane.Tests;

public sealed class RivalTests
{
    [Fact]
    public void The_rival_gloats_at_a_failure_sulks_at_a_success_and_appears_on_the_result()
    {
        using var screen = new GameScreen("HarbourPack/Level6.json");
        var rival = screen.World.Find<Rival>()!;
        Assert.Equal(("Filcha", "idle"), (rival.RivalName, rival.Animator.State));

        screen.Drag("Up", 1);
        screen.Engine.PlayLevel();
        screen.Until(() => Services.Sound.BGChannel.IsPlaying("FilchaMusic"));
        screen.Until(() => rival.Animator.State == "gloat");
        screen.Until(() => Services.Sound.SFXChannel.IsPlaying("FilchaGloat"));
        screen.Until(() => screen.Engine.CanExitLevel() && rival.Animator.State == "idle");

        screen.SolveLevel();
        Assert.Equal("sulk", screen.World.Find<Rival>()!.Animator.State);
        Assert.Equal(3, screen.Engine.StarsCollected);
        var picture = screen.World.Find<LevelCompleteOverlay>()!.Object.Require<Image>("Canvas/RightCharacter/Picture");
        Assert.True(picture.Object.ActiveInTree);
    }
}
