using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

/// <summary>
/// Added to an item that launches bullets. Rewinds those bullets after a failed run, and fades them out after a
/// successful one.
/// </summary>
sealed class BulletRewinder : TimeRewinder
{
    /// <summary>The launcher's own list of bullets, shared rather than copied.</summary>
    [NotAuthored]
    public List<Bullet> Bullets = [];

    protected override void OnCreated() => World.Find<GameEngine>()?.GameCelebrate.Add(FadeAway);

    void FadeAway()
    {
        foreach (var bullet in Bullets)
            bullet.FadeAway();
    }

    public override void Record()
    {
        foreach (var bullet in Bullets)
            bullet.Record();
    }

    public override void Rewind()
    {
        foreach (var bullet in Bullets)
            bullet.Rewind();
    }
}
