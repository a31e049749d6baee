namespace Zorvane;

/// <summary>Texts of the screens on which players are chosen.</summary>
public sealed class ProfileCopy : TarnwickCMSObjectBase;
