namespace Zorvane;

/// <summary>Texts of the shop.</summary>
public sealed class ShopCopy : TarnwickCMSObjectBase;
