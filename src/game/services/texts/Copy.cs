namespace Zorvane;

/// <summary>Texts of the menus, the popups, the game and the races.</summary>
public sealed class Copy : TarnwickCMSObjectBase;
