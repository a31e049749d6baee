using System.Text;
using Newtonsoft.Json;
using Zorvane.Core;
using Zorvane.Core.Actors;

namespace Zorvane.LevelEditor;

/// <summary>The editor's first popup: start a new level with a pack and a hero, or load a level file.</summary>
public sealed partial class EditorOnBoardingPopup : BaseEditorPopup
{
    public const string ManifestPath = "/dev2/Brisco/editor/AppDataManifest.json";

    public DropDown Dropdown = null!;

    /// <summary>The address of the web host that <see cref="DownloadPackManifest"/> asks; "" for none.</summary>
    public string ManifestHost = "";

    [Authored]
    EntryList _heroes = null!;

    [Authored]
    SceneObject _hidingPanel = null!;

    [Authored]
    SceneObject _newPanel = null!;

    [Authored]
    SceneObject _startPanel = null!;

    readonly List<ItemCategoryButton> _characterButtons = [];
    GridManager _gridManager = null!;
    Action? _onClosed;

    public override BackKeyRule BackKey => BackKeyRule.StaysOpen;

    public void SetDependencies(GridManager gridManager, Action onClosed) =>
        (_gridManager, _onClosed) = (gridManager, onClosed);

    public override void OnShowStart(SObject? data) => Run(FetchBundlesAndAppear(data));

    /// <summary>
    /// Downloads the bundles that the installed packs lack; one that fails is only left off the list. Then closes again
    /// if the editor goes on with a level that was left unsaved.
    /// </summary>
    IEnumerator<Wait> FetchBundlesAndAppear(SObject? data)
    {
        var missing = EditorCatalogue.NeededBundles();
        missing.RemoveAll(static needed => GameService.Resources.AssetBundleExists(needed.Bundle));
        foreach (var (bundle, pack) in missing)
            GameService.DownloadManager.DownloadFastFollowPack(bundle, pack);

        var store = World.Singleton<AssetPacks>();
        _hidingPanel.Active = missing.Count > 0;
        yield return Wait.Until(() => missing.TrueForAll(needed => store.GetActiveRequest(needed.Bundle) is null));
        if (IsHiding)
            yield break;
        if (World.Find<EditorView>()?.RestoreUnsavedLevel() == true)
            Close();
        else
            base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        (_hidingPanel.Active, _startPanel.Active) = (false, true);
        base.OnShowComplete();
        AddButtonPressedHandler("New", NewLevel);
        AddButtonPressedHandler("Load", LoadLevel);
        LoadAssetPacks(EditorCatalogue.Worlds());
    }

    void LoadAssetPacks(List<string> names)
    {
        Dropdown.Options = names.ConvertAll(name => new DropDownOption(name, () => PackSelected(name)));
        Dropdown.SelectedIndex = 0;
        if (names is [var first, ..])
            PackSelected(first);
    }

    void PackSelected(string name)
    {
        _gridManager.CurrentAssetBundle = name;
        _heroes.Clear();
        _characterButtons.Clear();
        foreach (var hero in EditorCatalogue.Templates<BaseActor>(name))
            _characterButtons.Add(
                PictureSelectOverlay.AddButton(_heroes, hero.Name, ModelPreviews.Of(hero), HeroSelected)
            );
        if (_characterButtons is [var first, ..])
            HeroSelected(first);
    }

    void HeroSelected(ItemCategoryButton button)
    {
        button.SelectAmong(_characterButtons);
        _gridManager.CurrentCharacter = button.Name;
    }

    void NewLevel()
    {
        (_startPanel.Active, _newPanel.Active) = (false, true);
        EnableAllInputs();
        AddButtonPressedHandler("Close", HandleClose);
    }

    void HandleClose()
    {
        _startPanel.Active = false;
        _onClosed?.Invoke();
        Close();
    }

    void LoadLevel()
    {
        HandleClose();
        World.Require<EditorView>().HandleLoadButtonPressed();
    }

    /// <summary>
    /// Lists the packs of the application manifest on <see cref="ManifestHost"/> instead of the installed ones. If the
    /// request fails, the list stays as it is.
    /// </summary>
    public IEnumerator<Wait> DownloadPackManifest()
    {
        if (!Uri.TryCreate(ManifestHost + ManifestPath, UriKind.Absolute, out var address) || address.IsFile)
            yield break;
        using var request = new WebRequest(address.AbsoluteUri);
        yield return request.Done;
        if (request.Error is not null)
            yield break;
        try
        {
            var packs = AppDataManifest.Parse(Encoding.ASCII.GetString(request.Bytes)).packs;
            World.Log.Info("How many packs are configured online? : " + packs.Count);
            LoadAssetPacks(packs.ConvertAll(static pack => pack.packName!));
        }
        catch (JsonException failure)
        {
            World.Log.Warning($"{address} is no application manifest: {failure.Message}");
        }
    }
}
