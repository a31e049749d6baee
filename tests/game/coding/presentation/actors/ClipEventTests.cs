namespace Zorvane.Tests;

public sealed class ClipEventTests
{
    /// <summary>
    /// One receiver among all players of a clip is enough: many figures play the heroes' clips without raising dust. The
    /// showcase's heroes, which are left out, raise their own.
    /// </summary>
    [Fact]
    public void Each_event_of_a_clip_calls_a_method_of_an_object_that_plays_the_clip()
    {
        using var game = new GameWorld(device: MenuPlayer.Device);
        GameService.DownloadManager.StartDownloadingPacks();
        game.Seconds(10);
        var calls =
            from name in game.World.Templates.Names.Distinct().Except(HeroArt.Names)
            from player in game.World.Templates.Find(name)!.GetAllInChildren<Component>(includeInactive: true)
            from clip in (player as Animator)?.Clips ?? (player as ClipPlayer)?.Clips ?? []
            from call in clip.Events
            group player.Object by (clip, call.Method);
        var lost = calls.Where(players => !players.Any(player => Receives(player, players.Key.Method)));
        Assert.Empty(
            lost.Select(players => $"{players.Key.clip.Name}: {players.Key.Method} on {players.First().Path}")
        );
    }

    static bool Receives(SceneObject player, string method) =>
        player.Components.Any(component => component.GetType().GetMethods().Any(each => each.Name == method));
}
