namespace Zorvane;

/// <summary>What is kept of one player. Its fields are the keys of the profile's file.</summary>
public class PlayerProfile
{
    public int ProfileID;
    public bool Muted;
}
