using System.Globalization;
using System.IO.Compression;

namespace Zorvane.LevelEditor;

/// <summary>Makes a pack of level files: writes its manifest and, beside it, a zip archive of the levels.</summary>
public sealed partial class CreatePackOverlay : BaseEditorPopup
{
    const string NoDate = "NOT SET";
    const string SaveFailed = "Pleasse try saving pack again";
    const string SameName = "Pack already contains a level with this name";

    [Authored]
    EntryList _levelList = null!;

    [Authored]
    EntryList _easterEggList = null!;

    [Authored]
    SceneObject _easterEggListHolder = null!;

    [Authored]
    TextField _titleInput = null!;

    [Authored]
    TextField _trackingInput = null!;

    [Authored]
    TextField _versionInput = null!;

    [Authored]
    Toggle _newLevelsToggle = null!;

    /// <summary>The listed levels, in the order of their rows.</summary>
    readonly List<PackLevel> _levels = [];

    /// <summary>The listed easter egg levels, in the order of their rows.</summary>
    readonly List<PackLevel> _easterEggs = [];

    /// <summary>Expiry dates by file name, as the manifest writes them.</summary>
    readonly Dictionary<string, string> _expiringLevels = [];

    /// <summary>The highest version that any level added so far needs. Removing a level doesn't lower it.</summary>
    float _minAppVersion;

    public override BackKeyRule BackKey => BackKeyRule.StaysOpen;

    protected override float FadeSeconds => 0.3f;

    protected override float PanelDelay => 0.3f;

    int RequiredEasterEggLevels => _levels.Count(static level => level.HasEasterEgg);

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        AddButtonPressedHandler("AddPack", () => ChooseLevel(AddLevel));
        AddButtonPressedHandler("RemovePack", RemoveLevel);
        AddButtonPressedHandler("AddEasterEgg", () => ChooseLevel(AddEasterEgg));
        AddButtonPressedHandler("RemoveEasterEgg", RemoveEasterEgg);
        AddButtonPressedHandler("SavePack", () => FileBrowserOverlay.Save(_titleInput.Value, Save));
        CloseAfter("Cancel");
        foreach (var input in (TextField[])[_titleInput, _trackingInput, _versionInput])
            input.Changed.Add(_ => UpdateSaveButton());
        UpdateSaveButton();
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        UpdateSaveButton();
    }

    /// <summary>A dialog that closes enables all buttons, so the save rule is applied again.</summary>
    public override void EnableAllInputs()
    {
        base.EnableAllInputs();
        UpdateSaveButton();
    }

    void UpdateSaveButton() =>
        RequireButton("SavePack")
            .ToggleButtonInactive(
                (_titleInput.Value, _trackingInput.Value, _versionInput.Value) is (not "", not "", not "")
                    && _levels.Count > 0
                    && _easterEggs.Count == RequiredEasterEggLevels
            );

    void HandleListsChanged()
    {
        // Rows that are left over keep the pack from being saved, so they stay in reach.
        _easterEggListHolder.Active = RequiredEasterEggLevels > 0 || _easterEggs.Count > 0;
        EnableAllInputs();
    }

    static void ChooseLevel(Action<PackLevel> add) =>
        FileBrowserOverlay.Open(
            "Select file to add to pack",
            path =>
            {
                if (path is not null && EditorFiles.ReadLevel(path) is { } level)
                    add(new PackLevel(path, level));
            }
        );

    void AddLevel(PackLevel level)
    {
        if (_levels.Exists(other => other.Name == level.Name))
        {
            EditorNotification.Error(SameName);
            return;
        }
        _levels.Add(level);
        _minAppVersion = MathF.Max(_minAppVersion, level.MinimumAppVersion);

        var row = _levelList.Add(level.Name);
        row.Require<Text>("Text").Value = level.Name;
        row.Require<Image>("EasterEggIcon").Sprite = EasterEggPreview;
        row.Require("EasterEggIcon").Active = level.HasEasterEgg;
        row.Require<Toggle>("Required").Changed.Add(isOn => level.IsRequired = isOn);
        var dateButton = row.Require<LattixUGUIButton>("DateSelectButton");
        dateButton.Label.Value = _expiringLevels.GetValueOrDefault(level.Name, NoDate);
        dateButton.AddButtonPressedHandlerNoButton(() => ChooseDate(level.Name, dateButton.Label));
        HandleListsChanged();
    }

    static Sprite? EasterEggPreview =>
        ModelPreviews.Of(EditorCatalogue.Find(Core.GridManager.SharedBundle, "EasterEgg"));

    void ChooseDate(string level, Text label)
    {
        var setter = RequestOverlay<DateSetterOverlay>();
        setter.DateSetCallback = date =>
            label.Value = _expiringLevels[level] = date.ToString("d", CultureInfo.CurrentCulture);
        setter.DateResetCallback = () =>
        {
            _expiringLevels.Remove(level);
            label.Value = NoDate;
        };
    }

    void RemoveLevel()
    {
        if (_levels.Count == 0)
            return;
        _levels.RemoveAt(_levels.Count - 1);
        _levelList.Remove(_levelList.Entries[^1]);
        HandleListsChanged();
    }

    void AddEasterEgg(PackLevel level)
    {
        if (level.HasEasterEgg)
            EditorNotification.Error("Easter egg levels cant contain easter eggs!");
        else if (_easterEggs.Exists(other => other.Name == level.Name))
            EditorNotification.Error(SameName);
        else
        {
            _easterEggs.Add(level);
            _easterEggList.Add(level.Name).Require<Text>().Value = level.Name;
        }
        HandleListsChanged();
    }

    void RemoveEasterEgg()
    {
        if (_easterEggs.Count == 0)
            return;
        _easterEggs.RemoveAt(_easterEggs.Count - 1);
        _easterEggList.Remove(_easterEggList.Entries[^1]);
        HandleListsChanged();
    }

    void Save(string? path)
    {
        if (path is null || EditorFiles.ParseNumber(_versionInput.Value) is not { } version)
            return;
        if (_levels.Concat(_easterEggs).Any(level => level.FilePath == path))
        {
            EditorNotification.Error(
                $"{Path.GetFileName(path)} is one of the pack's levels. Save the pack in another folder"
            );
            return;
        }
        // The manifest goes last, so that a failure never leaves one that lists levels which its archive lacks.
        if (
            BuildArchive() is not { } archive
            || !EditorFiles.TryWrite(Path.ChangeExtension(path, "zip"), archive, SaveFailed)
            || !EditorFiles.TryWrite(path, Json.WriteFields(BuildManifest(version)), SaveFailed)
        )
            return;
        EditorNotification.Success("SAVED", "Pack has been saved to disk");
        Close();
    }

    PackData BuildManifest(float version) =>
        new()
        {
            Version = version,
            PackName = _titleInput.Value,
            TrackingID = _trackingInput.Value,
            MinimumAppVersionRequired = _minAppVersion.ToString(CultureInfo.InvariantCulture),
            Pack = _levels.ConvertAll(static level => level.Name),
            EasterEggLevels = _easterEggs.ConvertAll(static level => level.Name),
            AssetBundles = [.. _levels.Select(static level => level.Bundle).Distinct()],
            OptionalLevels = [.. _levels.Where(static level => !level.IsRequired).Select(static level => level.Name)],
            ExpiringLevels =
            [
                .. _expiringLevels.Select(static pair => new ExpiringLevelData
                {
                    LevelName = pair.Key,
                    ExpiryData = pair.Value,
                }),
            ],
            NewLevels = _newLevelsToggle.Value,
        };

    /// <summary>
    /// Zips the listed levels under their bare names. If one can no longer be read, shows the reason and returns null.
    /// </summary>
    byte[]? BuildArchive()
    {
        using var bytes = new MemoryStream();
        try
        {
            using var archive = new ZipArchive(bytes, ZipArchiveMode.Create);
            foreach (var level in _levels)
                archive.CreateEntryFromFile(level.FilePath, level.Name);
        }
        catch (Exception failure) when (EditorFiles.IsFileFailure(failure))
        {
            EditorNotification.Error($"{SaveFailed}. {failure.Message}");
            return null;
        }
        return bytes.ToArray();
    }
}
