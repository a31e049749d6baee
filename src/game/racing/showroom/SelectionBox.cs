using System.Numerics;

namespace Zorvane.Racing;

/// <summary>A box of the show room's strip. It shows a faint sign until its choice has been made, and then a picture.</summary>
public sealed class SelectionBox : Component
{
    const string Strength = "_Strength";

    [Authored]
    Image _box = null!;

    [Authored]
    SceneObject _icon = null!;

    [Authored]
    RawImage _screenshot = null!;

    public LattixUGUIButton Button => Object.Require<LattixUGUIButton>();

    internal static SceneObject Template(string name, string icon, float x)
    {
        var box = new SelectionBox { _icon = ShowRoomStage.Picture("Icon", icon, 0, 1, scale: 1.1f) };
        var frame = ShowRoomStage.Picture("Box", "timeline_square", scale: 1.2f);
        box._box = frame.Require<Image>();
        box._screenshot = new RawImage { BlocksPointers = false, Material = MenuArt.CreateMaterial("snapshot") };
        var picture = new SceneObject("ScreenShot") { UiRect.Box(0, 3, 62, 62), box._screenshot };
        return MenuParts
            .PictureButton(name, UiRect.Box(x, 0, 68, 68), new LattixUGUIButton(), frame, box._icon, picture)
            .With(box);
    }

    /// <summary>Gives the box a golden rim while its choice is being made.</summary>
    public void SetCurrent(bool isCurrent)
    {
        _box.Sprite = ShowRoomStage.GetSprite(isCurrent ? "timeline_square_selected" : "timeline_square");
        _box.Object.Require<UiRect>().Size = _box.Sprite!.Size * (isCurrent ? 1 : 1.2f);
    }

    /// <summary>Takes over a picture, and shows it with a flash and a bump.</summary>
    public void Fill(Texture picture)
    {
        Empty();
        (_screenshot.Texture, _screenshot.Object.Active, _icon.Active) = (picture, true, false);
        var material = _screenshot.OwnMaterial;
        World.Tweens.Stop(material);
        material.Set(Strength, 1);
        material.ValueTo(Strength, 0.33f, new Motion(1));
        _screenshot.Object.LocalScale = new Vector3(1.4f);
        _screenshot.Object.ScaleTo(1, new Motion(0.35f, Ease.OutBack));
        Services.Sound.SFXChannel.Play(Sounds.UI_Drop);
    }

    public void Empty()
    {
        _screenshot.Texture?.Release();
        (_screenshot.Texture, _screenshot.Object.Active, _icon.Active) = (null, false, true);
    }

    protected override void OnDestroyed() => _screenshot.Texture?.Release();
}
