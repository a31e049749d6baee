namespace Zorvane;

/// <summary>The text sheet for menus, popups, levels and races.</summary>
public sealed class Copy : TarnwickCMSObjectBase;
