using System.Reflection;

namespace Zorvane.Tests;

/// <summary>Opens one view in a fresh game, draws it, closes it, and lists everything that was wrong.</summary>
public sealed class ViewTrial : IDisposable
{
    /// <summary>Game seconds that a view may take to show, and to close.</summary>
    const int TimeoutSeconds = 10;

    /// <summary>Game seconds for entrance animations to end before texts and sprites are checked.</summary>
    const double SettleSeconds = 1.6;

    readonly GameWorld _game = new(
        device: new Device
        {
            Locale = "en_GB",
            Development = true,
            KilobytesASecond = int.MaxValue,
        }
    );
    readonly List<string> _problems = [];
    readonly Type _type;

    public ViewTrial(Type view)
    {
        _type = view;
        IsScreen = view.Name.EndsWith("View", StringComparison.Ordinal);
        World.Add(GameScenes.Cameras());
        World.Templates.Add(GameViews.Folder, nameof(NextScreen), () => new SceneObject { new NextScreen() });
    }

    public World World => _game.World;

    /// <summary>True for a screen, false for an overlay. The default is true if the name ends in "View".</summary>
    public bool IsScreen { get; set; }

    /// <summary>True for a view that draws nothing by design.</summary>
    public bool IsInvisible { get; set; }

    /// <summary>The data that the view is requested with.</summary>
    public SObject Data { get; } = new();

    /// <summary>Does what the view's opener would do right after the request.</summary>
    public Action<AbstractView>? AfterRequest { get; set; }

    /// <summary>For a view that loads in the background: returns true once it has its content.</summary>
    public Func<bool>? IsLoaded { get; set; }

    /// <summary>Loads a scene in place of the default cameras, without opening its starting view.</summary>
    public void LoadScene(string name)
    {
        World.Scenes.Load(name);
        _game.Until(() => World.Scenes.Active.Name == name);
    }

    /// <summary>Returns the problems found, logged errors included; the list is empty for a sound view.</summary>
    public List<string> Run()
    {
        if (Open() is { } view)
        {
            CheckDrawsSomething(view);
            CheckTexts(view);
            CheckSprites(view);
            Close(view);
        }
        _problems.AddRange(_game.Errors);
        _game.Errors.Clear();
        return _problems;
    }

    AbstractView? Open()
    {
        if (
            World.Templates.Find(GameViews.Folder, _type.Name)?.Get<AbstractView>() is not { } template
            || template.GetType() != _type
        )
        {
            _problems.Add($"{_type.Name} is not registered with a template of its own.");
            return null;
        }
        AbstractView view;
        try
        {
            view = IsScreen ? Services.View.RequestView(_type, Data)! : Services.View.RequestOverlay(_type, Data);
        }
        catch (InvalidOperationException failure)
        {
            _problems.Add(failure.ToString());
            return null;
        }
        CheckParts(template, view);
        AfterRequest?.Invoke(view);
        if (IsLoaded is not null)
            _game.Until(IsLoaded);
        if (!RenderUntil(() => view.IsShowing && !view.IsSettingUp, TimeoutSeconds))
        {
            _problems.Add($"{_type.Name} does not finish showing.");
            return null;
        }
        if (!RenderUntil(() => view.IsDestroyed, SettleSeconds))
            return view;
        _problems.Add($"{_type.Name} closed before it could be checked.");
        return null;
    }

    /// <summary>Finds parts that the template didn't bind, or bound to a field that isn't copied.</summary>
    void CheckParts(AbstractView template, AbstractView view)
    {
        const BindingFlags Declared =
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var nullability = new NullabilityInfoContext();
        for (var type = _type; type != typeof(AbstractView); type = type.BaseType!)
            foreach (var field in type.GetFields(Declared))
            {
                var isRequired =
                    field.IsDefined(typeof(AuthoredAttribute))
                    && nullability.Create(field).ReadState == NullabilityState.NotNull;
                if (field.GetValue(view) is null && (isRequired || field.GetValue(template) is EngineObject))
                    _problems.Add($"{type.Name}.{field.Name} is null: mark it [Authored] and bind it in the template.");
            }
    }

    /// <summary>Compares a rendered frame with one from which the view's own drawables are left out.</summary>
    void CheckDrawsSomething(AbstractView view)
    {
        var drawables = view.Object.GetAllInChildren<Drawable>().FindAll(drawable => drawable.Enabled);
        var withView = Render();
        drawables.ForEach(drawable => drawable.Enabled = false);
        var withoutView = Render();
        drawables.ForEach(drawable => drawable.Enabled = true);
        if (withView == withoutView && !IsInvisible)
            _problems.Add($"{_type.Name} draws nothing.");
    }

    /// <summary>Includes hidden labels, which only look up their key when they are first shown.</summary>
    void CheckTexts(AbstractView view)
    {
        foreach (var text in view.Object.GetAllInChildren<Text>(includeInactive: true))
        {
            var key = text.Object.Get<LocalisedText>()?.cmsKeyString;
            var isKeyUnknown = key is not null && !Services.CMS.HasKey(key);
            if (isKeyUnknown || text.Value.Contains("MISSING TEXT", StringComparison.Ordinal))
                _problems.Add($"\"{text.Object.Path}\" has a missing text: {(isKeyUnknown ? key : text.Value)}");
        }
    }

    void CheckSprites(AbstractView view)
    {
        foreach (var drawable in view.Object.GetAllInChildren<Drawable>())
            if (drawable.Enabled && drawable.EffectiveColor.A > 0 && IsSpriteMissing(drawable))
                _problems.Add($"\"{drawable.Object.Path}\" has a missing sprite.");
    }

    /// <summary>An image without a sprite is a plain rectangle, which counts as intended unless it is white.</summary>
    static bool IsSpriteMissing(Drawable drawable) =>
        drawable switch
        {
            AtlasedImage image => !IsUsable(image.Sprite),
            Image { Sprite: null } or RawImage { Texture: null } => drawable.Color.Packed == Color.White.Packed,
            Image image => !IsUsable(image.Sprite),
            RawImage image => !image.Texture.Exists(),
            SpriteRenderer renderer => !IsUsable(renderer.Sprite),
            _ => false,
        };

    /// <summary>"Checks" is the placeholder for the sprites of an atlas that could not be loaded.</summary>
    static bool IsUsable(Sprite? sprite) => sprite.Exists() && sprite.Texture.Exists() && sprite.Name != "Checks";

    void Close(AbstractView view)
    {
        if (IsScreen)
            Services.View.RequestView<NextScreen>();
        else
            Services.View.RequestOverlayClose(_type);
        if (!RenderUntil(() => view.IsDestroyed, TimeoutSeconds))
            _problems.Add($"{_type.Name} does not close.");
    }

    /// <summary>Runs and renders frames until the condition holds. Returns false if the time ran out first.</summary>
    bool RenderUntil(Func<bool> condition, double seconds)
    {
        for (var frame = 0; frame < seconds * World.Time.FrameRate && !condition(); frame++)
        {
            _game.Frames(1);
            Render();
        }
        return condition();
    }

    (int Vertices, int Calls) Render()
    {
        var list = World.Rendering.BuildDrawList();
        return (list.VertexCount, list.Calls.Count);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>A screen can only be closed by opening another.</summary>
    public sealed class NextScreen : AbstractView;
}
