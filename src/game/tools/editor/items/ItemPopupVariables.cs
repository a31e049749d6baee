using System.Globalization;
using System.Reflection;
using Zorvane.Instructions;

namespace Zorvane.LevelEditor;

/// <summary>A row of <see cref="LevelEditorItemInfoPopup"/>, which edits one field of a live item.</summary>
public abstract class ItemPopupBaseVariable : Component
{
    FieldInfo _info = null!;
    Component _obj = null!;

    protected Type FieldType => _info.FieldType;

    protected object? FieldValue
    {
        get => _info.GetValue(_obj);
        set => _info.SetValue(_obj, value);
    }

    public virtual void Init(FieldInfo info, Component owner) => (_info, _obj) = (info, owner);

    public void SetLabel(string text) => Object.Require<Text>("Label").Value = text;
}

/// <summary>The row of an integer or a float.</summary>
public sealed class ItemPopupFloatVariable : ItemPopupBaseVariable
{
    TextField Input => Object.Require<TextField>("Data");

    public override void Init(FieldInfo info, Component owner)
    {
        base.Init(info, owner);
        Input.Filter = FieldType == typeof(int) ? TextFilter.Integer : TextFilter.Decimal;
        ShowValue();
        Input.Changed.Add(HandleValueChanged);
        // The text may be no number that the field can hold.
        Input.EditingEnded.Add(_ => ShowValue());
    }

    void ShowValue() => Input.SetSilently(Convert.ToString(FieldValue, CultureInfo.InvariantCulture)!);

    /// <summary>Writes the number into the field. A text that isn't one yet, such as "-", changes nothing.</summary>
    public void HandleValueChanged(string text)
    {
        if (text == "")
        {
            Input.SetSilently(text = "0");
            Input.SelectAll();
        }
        if (FieldType == typeof(int) && int.TryParse(text, CultureInfo.InvariantCulture, out var whole))
            FieldValue = whole;
        else if (FieldType == typeof(float) && EditorFiles.ParseNumber(text) is { } number)
            FieldValue = number;
        else
            World.Log.Info($"\"{text}\" is not a number for {Name}");
    }
}

/// <summary>The row of a boolean.</summary>
public sealed class ItemPopupBoolVariable : ItemPopupBaseVariable
{
    public override void Init(FieldInfo info, Component owner)
    {
        base.Init(info, owner);
        var toggle = Object.Require<Toggle>("Toggle");
        toggle.Value = FieldValue is true;
        toggle.Changed.Add(HandleValueChanged);
    }

    public void HandleValueChanged(bool isOn) => FieldValue = isOn;
}

/// <summary>The row of an instruction's name.</summary>
public sealed class ItemPopupOptionVariable : ItemPopupBaseVariable
{
    public override void Init(FieldInfo info, Component owner)
    {
        base.Init(info, owner);
        var dropDown = Object.Require<DropDown>("Dropdown");
        dropDown.Options =
        [
            .. InstructionManifest.AllInstructions.Select(name => new DropDownOption(
                name,
                () => HandleValueChanged(name)
            )),
        ];
        dropDown.SelectedIndex = dropDown.Options.FindIndex(option => option.Name.Equals(FieldValue));
    }

    public void HandleValueChanged(string name) => FieldValue = name;
}
