namespace Engine;

/// <summary>A key that was pressed or has repeated, or a text that was typed.</summary>
/// <param name="Key">None for a text.</param>
/// <param name="HasShift">True if a Shift key was down.</param>
/// <param name="HasControl">True if a Control key was down.</param>
public readonly record struct Keystroke(Key Key, bool IsRepeat, string Text, bool HasShift, bool HasControl);
