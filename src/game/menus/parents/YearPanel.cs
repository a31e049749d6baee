using System.Globalization;

namespace Zorvane;

/// <summary>The panel of every gate: the question, a field for the year of birth, a number pad and the rule.</summary>
public sealed partial class YearPanel : Component
{
    const int AGE_OF_CONSENT = 18;
    const int MAX_AGE_OF_CONSENT = 150;

    public TextField Field = null!;
    public Text Question = null!;
    public SceneObject CloseButton = null!;

    /// <summary>
    /// Raised whenever editing ends with a number in the field, with true if that is an adult's year. A press on the
    /// close button or beside the panel ends editing too, but is no answer.
    /// </summary>
    public Signal<bool> Answered { get; } = new();

    /// <summary>Returns true if someone who was born in this year is an adult.</summary>
    public static bool IsAdult(int yearOfBirth)
    {
        var now = World.Current.Device.Now().Year;
        return yearOfBirth >= now - MAX_AGE_OF_CONSENT && yearOfBirth <= now - AGE_OF_CONSENT;
    }

    /// <summary>Connects the number pad and the keyboard. Call it once, when the gate has appeared.</summary>
    public void TakeInput()
    {
        foreach (var digit in Digits)
            Key($"Digits/Key{digit}").AddButtonDownHandlerNoButton(() => Field.Type($"{digit}"));
        Key("KeyErase").AddButtonDownHandlerNoButton(Field.Backspace);
        Key("KeyEnter").Object.OnClick(Field.Submit);
        World.Ui.Focused = Field;
        Field.EditingEnded.Add(CheckYear);
    }

    LattixUGUIButton Key(string path)
    {
        var key = Field.Object.Require<LattixUGUIButton>("Keys/" + path);
        key.ToggleEnabledInput(true);
        return key;
    }

    void CheckYear(string text)
    {
        if (!IsCancelling() && int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var year))
            Answered.Raise(IsAdult(year));
    }

    /// <summary>Returns true if a pointer has just pressed what closes the gate.</summary>
    bool IsCancelling() =>
        World
            .Input.Pointers.Where(static pointer => pointer.WasPressed)
            .Select(pointer => World.Ui.HitTest(pointer.Position)?.Object)
            .Any(pressed =>
                pressed is not null
                && (!pressed.IsSelfOrDescendantOf(Object) || pressed.IsSelfOrDescendantOf(CloseButton))
            );
}
