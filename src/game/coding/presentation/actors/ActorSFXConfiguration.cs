namespace Zorvane;

/// <summary>An actor's sounds by state, loaded from a data file.</summary>
public sealed record ActorSFXConfiguration
{
    public List<ActorSFXData> SFXData { get; init; } = [];

    /// <summary>Returns the sound names from the first entry for a state, or null if it has no entry.</summary>
    public List<string>? GetActorSFX(ActorState state)
    {
        foreach (var row in SFXData)
            if (row.ActorState == state)
                return row.SFX;
        return null;
    }
}

public sealed record ActorSFXData(ActorState ActorState, List<string> SFX);
