using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

/// <summary>
/// Beside whoever launches bullets, for those in the air when a run is over: they fly back to where they came from, or fade
/// when the hero has made it.
/// </summary>
sealed class BulletRewinder : TimeRewinder
{
    /// <summary>The owner's own list.</summary>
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
