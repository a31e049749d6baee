/*
 * Holds one application manifest in _data and shows one of its packs at a time. List rows, entries
 * and _selectedPack are tied together by pack name alone. User input flows from the controls
 * through Edit into the selected entry, while Select copies an entry into the controls silently.
 * Changes to the data end by applying the save rule again, and Save writes _data to the chosen
 * file.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace Zorvane.LevelEditor;

/// <summary>Builds and edits an <see cref="AppDataManifest"/> from pack manifests.</summary>
public sealed partial class EditorAppManifestCreatorOverlay : EditorOverlay
{
    [Authored]
    EntryList _list = null!;

    [Authored]
    TextField _packName = null!;

    [Authored]
    TextField _packURL = null!;

    [Authored]
    TextField _assetBundleURL = null!;

    [Authored]
    Toggle _availableToggle = null!;

    [Authored]
    Text _availabilityText = null!;

    [Authored]
    TextField _versionText = null!;

    /// <summary>
    /// Load replaces the whole object, so handlers look entries up in it when they run and don't
    /// keep hold of one.
    /// </summary>
    AppDataManifest _data = new();
    /// <summary>
    /// Name of the pack whose entry is shown, or null if none is.
    /// </summary>
    string? _selectedPack;

    public override BackKeyRule BackKey => BackKeyRule.StaysOpen;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        // These handlers are added once and serve whichever pack is selected at the time of the
        // change.
        _packURL.Changed.Add(text => Edit(pack => pack.packURL = text));
        _assetBundleURL.Changed.Add(text => Edit(pack => pack.assetBundleURL = text));
        _availableToggle.Changed.Add(isOn => Edit(pack => pack.available = isOn));
        _versionText.Changed.Add(SetVersion);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler("AddPack", () => FileBrowserOverlay.Open("Select file to add to pack", AddPack));
        AddButtonPressedHandler("RemovePack", RemovePack);
        AddButtonPressedHandler("LoadPack", () => FileBrowserOverlay.Open("Load App Manifest", Load));
        AddButtonPressedHandler("SavePack", () => FileBrowserOverlay.Save(nameof(AppDataManifest), Save));
        CloseAfter("Cancel");
        // Saving starts switched off and stays so until UpdateSaveButton next runs.
        RequireButton("SavePack").ToggleButtonInactive(false);
    }

    /// <summary>A dialog that closes enables all buttons, so the save rule is applied again.</summary>
    public override void EnableAllInputs()
    {
        base.EnableAllInputs();
        UpdateSaveButton();
    }

    /// <summary>
    /// Passing true makes the button usable. A null or empty address or version in a single pack is
    /// enough to block saving; a manifest without packs passes, since TrueForAll is true for an
    /// empty list.
    /// </summary>
    void UpdateSaveButton() =>
        RequireButton("SavePack")
            .ToggleButtonInactive(
                _data.packs.TrueForAll(static pack =>
                    pack is { packURL.Length: > 0, assetBundleURL.Length: > 0, requiresAppVersion.Length: > 0 }
                )
            );

    /// <summary>
    /// Without a selected pack this does nothing, so text typed into the blank fields is not stored
    /// anywhere.
    /// </summary>
    void Edit(Action<AppDataManifestItem> change)
    {
        if (_data.GetPack(_selectedPack) is not { } pack)
            return;
        change(pack);
        UpdateSaveButton();
    }

    void SetVersion(string text)
    {
        // Text that is not a number, such as an empty field, keeps the last version that could be
        // read.
        _data.Version = EditorFiles.ParseNumber(text) ?? _data.Version;
        UpdateSaveButton();
    }

    void AddPack(string? path)
    {
        if (Read(path, "a pack manifest", Json.Read<PackData>) is not { } manifest)
            return;
        // A file "Ocean.json" gives the pack name "Ocean". The path can't be null here, because
        // Read would have returned null for it.
        var name = Path.GetFileNameWithoutExtension(path)!;
        // Names must be unique, as GetPack, the rows and the selection have nothing else to tell
        // packs apart.
        if (_data.GetPack(name) is not null)
        {
            EditorNotification.Error("App already contains a pack with this name");
            return;
        }
        _data.packs.Add(
            new AppDataManifestItem { packName = name, requiresAppVersion = manifest.MinimumAppVersionRequired }
        );
        AddRow(name);
        // Keeps the current selection if it still exists, otherwise shows the new pack. Select is
        // called in both cases because it also applies the save rule, which the new entry may not
        // meet yet.
        Select(_data.GetPack(_selectedPack) is null ? name : _selectedPack);
    }

    /// <summary>
    /// The row is named after the pack, which is what Select and RemovePack compare with.
    /// </summary>
    void AddRow(string name)
    {
        var row = _list.Add(name);
        row.Require<Text>("Text").Value = name;
        row.Require<LattixUGUIButton>().AddButtonPressedHandlerNoButton(() => Select(name));
    }

    /// <summary>Marks a pack's row and shows its entry. Null selects none.</summary>
    void Select(string? name)
    {
        _selectedPack = name;
        foreach (var row in _list.Entries)
            row.Require("Selected").Active = row.Name == name;

        // For null or an unknown name an empty entry blanks the controls. It is not added to
        // _data, so it is never saved.
        var pack = _data.GetPack(name) ?? new AppDataManifestItem();
        // The setters are silent because _selectedPack has already changed: a Changed handler
        // would write the values straight back through Edit.
        _packName.SetSilently(pack.packName ?? "");
        _packURL.SetSilently(pack.packURL ?? "");
        _assetBundleURL.SetSilently(pack.assetBundleURL ?? "");
        _availableToggle.SetSilently(pack.available);
        _availabilityText.Value = pack.requiresAppVersion ?? "";
        UpdateSaveButton();
    }

    void RemovePack()
    {
        if (_data.GetPack(_selectedPack) is not { } pack)
            return;
        _data.packs.Remove(pack);
        // First throws if no row matches, so a pack in _data must have got its row through AddRow.
        _list.Remove(_list.Entries.First(row => row.Name == pack.packName));
        Select(null);
    }

    void Load(string? path)
    {
        if (Read(path, "an application manifest", AppDataManifest.Parse) is not { } manifest)
            return;
        // Reached only after the file was parsed, so a refused file leaves the manifest being
        // edited as it was.
        _data = manifest;
        _versionText.SetSilently(manifest.Version.ToString(CultureInfo.InvariantCulture));
        _list.Clear();
        foreach (var pack in manifest.packs)
            AddRow(pack.packName!);
        // A manifest without packs gives null here, which clears the controls.
        Select(manifest.packs.FirstOrDefault()?.packName);
    }

    /// <summary>Parses the chosen file. Returns null if none was chosen, or after showing why it was refused.</summary>
    static T? Read<T>(string? path, string kind, Func<string, T?> parse)
        where T : class
    {
        try
        {
            return path is not null && EditorFiles.ReadText(path) is { } text ? parse(text) : null;
        }
        catch (JsonException)
        {
            EditorNotification.Error($"{Path.GetFileName(path)} is not {kind}");
            return null;
        }
    }

    void Save(string? path)
    {
        const string failed = "Pleasse try saving AppManifest again";
        if (path is null)
            EditorNotification.Error(failed);
        // A missing path or a failed write leaves the dialog open with its data, so the user can
        // try again.
        if (path is null || !EditorFiles.TryWrite(path, Json.Write(_data), failed))
            return;
        EditorNotification.Success("SAVED", "AppManifest has been saved to disk");
        Close();
    }
}
