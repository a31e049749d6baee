/*
 * Connects the difficulty toggles, the section slider and the program and palette controls to the
 * grid, which holds the data they show. Changes go to the grid first; ReloadSection or
 * UpdateSectionControls then reads the result back into the controls. SetUpSections and
 * SetUpProgram do the wiring during Setup, once the grid exists. Switching difficulty or section
 * runs inside WithoutMarkingAsChanged, so looking around doesn't make the level count as unsaved.
 */
namespace Zorvane.LevelEditor;

// Difficulties and sections, and each section's program and palette.
public sealed partial class EditorView
{
    /// <summary>One toggle for each <see cref="Difficulty"/>.</summary>
    [Authored]
    ToggleGroup _difficultyToggles = null!;

    /// <summary>
    /// Holds a section index counted from 0; its maximum is the last index, not the number of
    /// sections.
    /// </summary>
    [Authored]
    Slider _sectionSlider = null!;

    [Authored]
    Text _sectionText = null!;

    [Authored]
    EditorInstructionBar _instructionBar = null!;

    [Authored]
    EditorInstructionSelector _instructionSelector = null!;

    void SetUpSections()
    {
        _difficultyToggles.Chosen.Add(ChangeDifficulty);
        // The slider reports a fractional number, and the cast cuts the fraction off, so 2.7 would
        // show section 2.
        _sectionSlider.Changed.Add(section => ShowSection((int)section));
        AddButtonPressedHandler("AddSection", AddSection);
        AddButtonPressedHandler("RemoveSection", AskToRemoveSection);
        AddButtonPressedHandler(
            "CloneButton",
            () => RequestOverlay<CloneDifficultyLevelPopup>().OnClone = CloneDifficulty
        );
        AddButtonPressedHandler(
            "CloneBackgroundButton",
            () => RequestOverlay<CloneBackgroundPopup>().OnClone = CloneBackground
        );
    }

    void ShowSection(int section)
    {
        WithoutMarkingAsChanged(() =>
        {
            // The grid must switch first, since ReloadSection reads whatever section the grid has
            // as its current one.
            _gridManager.SetActiveSection(section);
            ReloadSection();
        });
    }

    /// <summary>Shows the program and the palette of the grid's current section.</summary>
    void ReloadSection()
    {
        _instructionBar.Load(_gridManager.GetInstructions());
        // The palette is loaded in two halves, and the flag tells the offered instructions from
        // the withheld ones.
        _instructionSelector.Load(_gridManager.GetAvailableInstructions(), visible: true);
        _instructionSelector.Load(_gridManager.GetUnAvailableInstructions(), visible: false);
        UpdateSectionControls();
    }

    void UpdateSectionControls()
    {
        // GetTotalSections gives the last index. With three sections it is 2, so the first one
        // reads "Section 1 of 3".
        var (section, last) = (_gridManager.CurrentSection, _gridManager.GetTotalSections());
        // The first call keeps a lower maximum from clamping the old value, which would raise a change.
        _sectionSlider.SetSilently(0);
        _sectionSlider.Max = last;
        _sectionSlider.SetSilently(section);
        _sectionText.Value = $"Section {section + 1} of {last + 1}";
        // The argument is true when the button has something to act on: more than one section
        // here, a loaded background on the next line.
        RequireButton("RemoveSection").ToggleButtonInactive(last > 0);
        RequireButton("EditBackgroundButton").ToggleButtonInactive(_gridManager.GameBackground is not null);
    }

    /// <summary>
    /// The number comes straight from the toggle group and is cast to Difficulty, so the toggles in
    /// SideBar have to stand in the order of that enum.
    /// </summary>
    void ChangeDifficulty(int difficulty)
    {
        World.Log.Info($"Changing Difficulty : {(Difficulty)difficulty}");
        WithoutMarkingAsChanged(() =>
        {
            // Restarting comes before the switch because the new difficulty may have fewer
            // sections than the one that is shown.
            _gridManager.Restart();
            _gridManager.SetDifficulty(difficulty);
            ReloadSection();
        });
        Progress.SetDifficulty((Difficulty)difficulty, track: false, manual: false);
    }

    /// <summary>
    /// Adding a section is a real edit, so unlike ShowSection it isn't wrapped in
    /// WithoutMarkingAsChanged.
    /// </summary>
    void AddSection()
    {
        _gridManager.AddNewSection();
        UpdateSectionControls();
    }

    /// <summary>
    /// The index is raised by 1 to match the section text: a last index of 2 is announced as
    /// section 3. The removal itself is left to the popup's callback.
    /// </summary>
    void AskToRemoveSection() =>
        EditorAreYouSurePopup.Ask(
            $"Section {_gridManager.GetTotalSections() + 1} of {(Difficulty)_gridManager.CurrentDifficulty} will be removed.",
            RemoveLastSection
        );

    /// <summary>
    /// Removes the last section, whichever one is shown. It needs at least two sections, since with
    /// one the index passed on would be -1.
    /// </summary>
    void RemoveLastSection()
    {
        var last = _gridManager.GetTotalSections();
        _gridManager.RemoveSection(last);
        // The new last index is last - 1. With three sections, a user on index 2 moves to 1, while
        // one on index 0 stays there.
        ShowSection(Math.Min(_gridManager.CurrentSection, last - 1));
    }

    void CloneDifficulty(int from, int to)
    {
        // The copy may have fewer sections than the one that is shown.
        _gridManager.Restart();
        _gridManager.CloneDifficulty(from, to);
        ReloadSection();
    }

    /// <summary>Copies a background. The sections are counted from 1.</summary>
    void CloneBackground(int from, int to)
    {
        // The popup's numbers become indexes here, so copying 2 to 3 asks the grid for 1 to 2.
        if (!_gridManager.CloneBackground(from - 1, to - 1))
            EditorNotification.Error("The level has no such section");
        // The shown section may just have received its first background, which changes the state
        // of the button that edits it.
        UpdateSectionControls();
    }

    // The program and the palette.

    void SetUpProgram()
    {
        _instructionBar.Setup(_bgManager);
        // StoreProgram joins the bar's slots with the stored ones beyond its width. With eight
        // stored slots and a bar of five, slots 6 to 8 are written back unchanged.
        _instructionBar.OnInstructionChanged.Add(StoreProgram);
        _instructionSelector.OnInstructionAdded.Add(MakeAvailable);
        _instructionSelector.OnInstructionMadeAvailable.Add(MakeAvailable);
        _instructionSelector.OnInstructionMadeUnavailable.Add(MakeUnavailable);
        _instructionSelector.OnInstructionRemoved.Add(RemoveFromPalette);
    }

    /// <summary>Stores the bar as the section's solution. Slots that a narrower grid hides are kept.</summary>
    void StoreProgram() =>
        _gridManager.SetInstructions([
            .. _instructionBar.GetAllInstructions(),
            .. _gridManager.GetInstructions().Skip(_instructionBar.Collumns),
        ]);

    /// <summary>
    /// Rebuilds the bar when the grid's width has changed. UpdateLoop calls it each frame, so the
    /// comparison keeps the rebuild to the frames that need it.
    /// </summary>
    void MatchBarToGrid()
    {
        if (_instructionBar.Collumns == _gridManager.Collumns)
            return;
        _instructionBar.Collumns = _gridManager.Collumns;
        _instructionBar.Setup(_bgManager);
        // Loading from the grid instead of the old bar brings back slots that a narrower bar had
        // hidden.
        _instructionBar.Load(_gridManager.GetInstructions());
    }

    /// <summary>
    /// Taking the name out of both lists first keeps it from being listed twice, or as available
    /// and unavailable at once.
    /// </summary>
    void MakeAvailable(string name)
    {
        RemoveFromPalette(name);
        _gridManager.AddAvailableInstruction(name);
    }

    void MakeUnavailable(string name)
    {
        RemoveFromPalette(name);
        _gridManager.AddUnavailableInstruction(name);
    }

    /// <summary>
    /// Callers don't say which list holds the name, so both are tried and either call may find
    /// nothing.
    /// </summary>
    void RemoveFromPalette(string name)
    {
        _gridManager.RemoveAvailableInstruction(name);
        _gridManager.RemoveUnavailableInstruction(name);
    }
}
