namespace Zorvane;

/// <summary>The text sheet for the profile screens.</summary>
public sealed class ProfileCopy : TarnwickCMSObjectBase;
