using System.Numerics;
using Zorvane.Core;

namespace Zorvane.LevelEditor;

/// <summary>The toolbar of the background mode: adds scenery, sets depth and light, and previews the framing.</summary>
public sealed partial class BackgroundEditorCanvas : Component
{
    const int LivePriority = 10;

    /// <summary>Shows the level as the game does, over the whole window. Enabled only in this mode.</summary>
    public Camera BGEditorCamera = null!;

    public VirtualCamera FullScreenCamera = null!;
    public VirtualCamera PlayerCamera = null!;
    public VirtualCamera SideOnCamera = null!;

    [Authored]
    Slider _backgroundZPositionSlider = null!;

    [Authored]
    ColorPicker _colorPicker = null!;

    GridManager _gridManager = null!;
    AbstractView _view = null!;

    public void Setup(AbstractView view, GridManager gridManager)
    {
        (_view, _gridManager) = (view, gridManager);
        view.AddButtonPressedHandler("OpenColorPicker", () => _colorPicker.Object.Active ^= true);
        view.AddButtonPressedHandler("PreviewAsIphoneX", () => World.Display.Imitate(new Vector2(2436, 1125)));
        view.AddButtonPressedHandler("PreviewAsIpad", () => World.Display.Imitate(new Vector2(2732, 2048)));
        view.AddButtonPressedHandler("ZoomToCollision", () => SwitchTo(PlayerCamera));
        view.AddButtonPressedHandler("ZoomToFullScreen", () => SwitchTo(FullScreenCamera));
        view.AddButtonPressedHandler("PreviewSideOn", () => SwitchTo(SideOnCamera));
        view.AddButtonPressedHandler("AddItem", AddItem);
        view.AddButtonPressedHandler("HelpButton", () => view.RequestOverlay<BackgroundEditorHelpPopup>());
        _backgroundZPositionSlider.Changed.Add(gridManager.SetBackgroundZ);
        _colorPicker.Changed.Add(gridManager.SetLightingColor);
        SetLevelState();
    }

    public void SetBackgroundState()
    {
        Object.Active = BGEditorCamera.Enabled = true;
        _backgroundZPositionSlider.SetSilently(_gridManager.GetBackgroundZ());
        _colorPicker.Value = _gridManager.GameBackground?.LightingColor ?? Color.White;
        SwitchTo(FullScreenCamera);
        _view.EnableAllInputs();
    }

    public void SetLevelState() => Object.Active = BGEditorCamera.Enabled = false;

    void SwitchTo(VirtualCamera live)
    {
        foreach (var camera in (VirtualCamera[])[FullScreenCamera, PlayerCamera, SideOnCamera])
            camera.Priority = camera == live ? LivePriority : 0;
    }

    void AddItem()
    {
        _view.SendDataToView<ItemSelectOverlay>(PictureSelectOverlay.Data(_gridManager.CurrentAssetBundle!));
        _view.RequestOverlay<ItemSelectOverlay>().OnItemSelected.Add(PlaceItemInBackground);
    }

    void PlaceItemInBackground(string assetName)
    {
        var picker = _view.RequestOverlay<ItemSelectOverlay>();
        picker.OnItemSelected.Remove(PlaceItemInBackground);
        _gridManager.GameBackground?.PlaceItem(_gridManager.CurrentAssetBundle!, assetName);
        picker.Close();
    }
}
