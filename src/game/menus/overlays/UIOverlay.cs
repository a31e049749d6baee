using System.Numerics;

namespace Zorvane;

/// <summary>
/// A simple bar of six buttons, for a scene that needs less than the top bar. The game's own screens all use
/// <see cref="GameUIOverlay"/>.
/// </summary>
public sealed class UIOverlay : AbstractView
{
    const int Pause = 0;
    const int ParentsArea = 3;
    const int Music = 4;

    /// <summary>The buttons in the order of <see cref="SetButtonsEnabled"/>, with their distances from the right edge.</summary>
    static readonly (string Name, string Icon, float X)[] _layout =
    [
        ("PauseButton", "pause", -31),
        ("BackButton", "back", -331),
        ("HelpButton", "help", -211),
        ("ParentsAreaButton", "parents", -91),
        ("MusicButton", "music-on", -151),
        ("MenuButton", "home", -271),
    ];

    UiRect[] _buttons = [];
    Vector2[] _positions = [];

    internal static SceneObject Template()
    {
        var area = new SceneObject("SafeArea") { UiRect.Fill(), new CanvasSafeArea() };
        foreach (var (name, icon, x) in _layout)
        {
            var rect =
                name == "BackButton"
                    ? UiRect.At(Vector2.UnitY, 31, -30, 45, 45)
                    : UiRect.At(Vector2.One, x, -30, 45, 45);
            area.Add(Widgets.Button(name, rect, icon));
        }
        area.Require<LattixUGUIButton>("MusicButton")
            .Icon.Object.Add(
                new AudioButtonState { AudioOnSprite = "icon-music-on", AudioOffSprite = "icon-music-off" }
            );
        var canvas = Widgets.Canvas("UICanvas", ViewLayers.TopBar);
        canvas.Add(area);
        return new SceneObject { new UIOverlay(), canvas };
    }

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _buttons = [.. _layout.Select(button => RequireButton(button.Name).Object.Require<UiRect>())];
        _positions = [.. _buttons.Select(static button => button.AnchoredPosition)];
    }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        AddButtonPressedHandler("PauseButton", HandlePause);
        AddButtonPressedHandler("BackButton", static () => Services.Scene.GoBack(immediate: false));
        AddButtonPressedHandler("ParentsAreaButton", HandleParentsArea);
        AddButtonPressedHandler("MusicButton", static () => Services.State.ToggleMuteAudio());
        AddButtonPressedHandler("MenuButton", () => RequestOverlay<AreYouSurePopup>());
        SetButtonsEnabled(pause: true, back: true, help: false, parents: false, music: false, menu: false);
    }

    /// <summary>Puts every button in its own place, and shows or hides it.</summary>
    public void SetButtonsEnabled(bool pause, bool back, bool help, bool parents, bool music, bool menu)
    {
        bool[] shown = [pause, back, help, parents, music, menu];
        for (var i = 0; i < _buttons.Length; i++)
            (_buttons[i].AnchoredPosition, _buttons[i].Object.Active) = (_positions[i], shown[i]);
    }

    /// <summary>Shows only the music button, in the place of the parents' button.</summary>
    public void SetOnlyMute()
    {
        SetButtonsEnabled(pause: false, back: false, help: false, parents: false, music: true, menu: false);
        _buttons[Music].AnchoredPosition = _positions[ParentsArea];
    }

    public bool CanShowPause() => _buttons[Pause].Object.Active;

    void HandlePause()
    {
        World.Log.Info("Paused");
        Services.State.PauseGame(true);
        RequestOverlay<PauseOverlay>(disableInputsOnScreen: true);
    }

    void HandleParentsArea()
    {
        RequestOverlay<ParentsGate>(disableInputsOnScreen: true);
        Services.State.PauseGame(true);
    }
}
