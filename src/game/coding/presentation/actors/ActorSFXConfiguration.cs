namespace Zorvane;

/// <summary>What an actor sounds like, from a data file.</summary>
public sealed record ActorSFXConfiguration
{
    public List<ActorSFXData> SFXData { get; init; } = [];

    /// <summary>The sounds to choose from; null when the state has none. The first row of a state counts.</summary>
    public List<string>? GetActorSFX(ActorState state)
    {
        foreach (var row in SFXData)
            if (row.ActorState == state)
                return row.SFX;
        return null;
    }
}

public sealed record ActorSFXData(ActorState ActorState, List<string> SFX);
