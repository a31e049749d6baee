namespace Lattix;

/// <summary>What the back key does to an open overlay. The highest rule among the open overlays is applied.</summary>
public enum BackKeyRule
{
    /// <summary>The overlay stays open, like the top bar. The key goes to the screen.</summary>
    StaysOpen,

    /// <summary>The overlay closes, together with all others that have this rule.</summary>
    Closes,

    /// <summary>The overlay closes, and the popups under it stay open until the next press.</summary>
    ClosesFirst,
}
