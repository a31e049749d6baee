/*
 * Builds the object tree that SampleAdvert.Play copies for an advert. Template makes the component
 * first and lets Bind fill its fields while the camera, canvas and panel are put together, with
 * Tile, Countdown and Warning supplying pieces. OnCreated, in the other half of the class, finds
 * the link, stay and leave buttons by path, so the names and nesting used here must match those
 * paths.
 */
using System.Numerics;

namespace Zorvane;

partial class SampleAdvert
{
    /// <summary>A layer used only by the advert, so that its camera renders nothing else.</summary>
    const int Layer = 29;

    static readonly string[] _tileSprites = ["tile-forward", "tile-jump", "tile-loop", "tile-flag"];

    internal static SceneObject Template()
    {
        var advert = new SampleAdvert();
        var camera = new Camera
        {
            Order = ViewLayers.AdvertCamera,
            Background = Color.Hex("#605BA2"),
            LayerMask = 1u << Layer,
        };
        var panel = PopupTemplate.Panel(
            "Panel",
            520,
            310,
            MenuParts.PanelHeader(Strings.sample_advert_title, 340),
            MenuParts.Group("Tiles", 0, 48, [.. _tileSprites.Select(Tile)]).Bind(out advert._tiles),
            PopupTemplate
                .Message("Message", UiRect.Box(0, -36, 430, 60), Strings.sample_advert_body)
                .Bind(out advert._message),
            Widgets.Button("LinkButton", UiRect.Box(0, -100, 190, 50), key: Strings.sample_advert_button, color: "sky"),
            MenuParts.Sprigs(),
            advert.Countdown(),
            MenuParts.CloseButton().Bind(out advert._closeButton)
        );
        panel.Require<UiRect>().AnchoredPosition = new(0, -8);
        advert._canvas = new SceneObject("Canvas")
        {
            UiRect.Fill(),
            new Canvas { Camera = camera },
            new TouchArea(),
            panel,
            Warning().Bind(out advert._warning),
        };
        var template = new SceneObject
        {
            advert,
            new BackKeyCatcher { Order = ViewLayers.AdvertCamera },
            new SceneObject("Camera") { camera },
            advert._canvas,
        };
        // Comes after the tree is complete, because it reaches the children present at this
        // moment. An object added to a running advert, such as the age gate, needs its own
        // SetLayer call to match the camera's mask.
        template.SetLayer(Layer, includeChildren: true);
        return template;
    }

    /// <summary>
    /// Spaces the tiles 92 apart around the centre: indexes 0 to 3 give x = -138, -46, 46 and 138.
    /// The 1.5 is half the last index, so it must change with the number of sprites.
    /// </summary>
    static SceneObject Tile(string sprite, int index) =>
        MenuArt.Picture(sprite, MenuArt.GetSprite(sprite, "popups"), (index - 1.5f) * 92, 0, scale: 1.4f);

    SceneObject Countdown()
    {
        var face = PopupTemplate.Image("Face", UiRect.Box(0, 4, 52, 48), "round-sun");
        face.Add(PopupTemplate.Title("Seconds", UiRect.Fill()).Bind(out _countdown));
        var disc = PopupTemplate.Image("Countdown", UiRect.At(new Vector2(0, 1), 10, -12, 52, 48), "round-sun-lip");
        disc.Add(face);
        return disc;
    }

    /// <summary>
    /// Starts inactive, because an active warning counts as an interruption and would hold the
    /// countdown from the first frame.
    /// </summary>
    static SceneObject Warning() =>
        new("Warning", active: false)
        {
            UiRect.Fill(),
            PopupTemplate.Backdrop(),
            PopupTemplate.Panel(
                "Panel",
                420,
                200,
                PopupTemplate.Message("Question", UiRect.Box(0, 38, 370, 76), Strings.sample_advert_warning),
                Widgets.Button("LeaveButton", UiRect.Box(-56, -42, 64, 64), "close", color: "coral"),
                Widgets.Button("StayButton", UiRect.Box(56, -42, 64, 64), "play", color: "leaf"),
                MenuParts.Sprigs()
            ),
        };
}
