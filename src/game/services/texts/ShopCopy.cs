namespace Zorvane;

/// <summary>The text sheet for the shop.</summary>
public sealed class ShopCopy : TarnwickCMSObjectBase;
