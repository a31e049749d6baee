/*
 * Builds a slot's object tree and fills it from the data of one track. Setup must run before
 * SetData, which ends in UpdateSprites and so needs the canvas group. SetData finds the parts by
 * the names and paths that Template gives them, so a renamed part must be renamed in both. It can
 * be called again with other data, since it sets each part's visibility anew.
 */
using System.Globalization;
using System.Numerics;
using static Zorvane.MenuParts;
using static Zorvane.Racing.RacingMenuParts;

namespace Zorvane.Racing;

/// <summary>A slot of My Tracks: an easel with the picture of a track, or with a plus sign if the slot is free.</summary>
public sealed class MyTracksLevelSelectScrollMenuItem : HQScreenScrollMenuItem
{
    const float LOCKED_ALPHA = 0.33f;

    /// <summary>The pixels of a thumbnail for each unit of its holder.</summary>
    const float ThumbnailDensity = 3.5f;

    /// <summary>The scale at which the whole of a thumbnail fits the easel.</summary>
    const float HolderScale = 0.63f;

    CanvasGroup _group = null!;
    float _targetTint = 1;

    internal static SceneObject Template()
    {
        var thumbnail = new SceneObject("Thumbnail")
        {
            new UiRect(),
            new RawImage { BlocksPointers = false },
        };
        // The box is divided by the scale that shrinks it: about 292 by 146 units inside, 184 by
        // 92 on the easel.
        var holder = new SceneObject("ThumbnailMask", scale: HolderScale)
        {
            UiRect.Box(0, 14, 184 / HolderScale, 92 / HolderScale),
            new Mask(),
            thumbnail,
        };
        return new SceneObject("Slot")
        {
            new UiRect(),
            new CanvasGroup(),
            new MyTracksLevelSelectScrollMenuItem(),
            Picture("Easel", "slot-easel", 0, 14),
            Picture("Road", "slot-road", 0, 14),
            holder,
            Picture("Frame", "slot-frame", 0, 14),
            Picture("Plus", "slot-plus", 0, 14).With(new Swaying { Swell = new Vector2(0.05f), Seconds = 1.8f }),
            Group(
                "TrackNumber",
                0,
                84,
                Picture("Wheel", "level-wheel", scale: 0.46f),
                Picture("Hub", "level-hub", scale: 0.5f),
                LevelSelectScrollMenuItem.Number("Number", size: 25)
            ),
            ScoreBox(0, -58),
        };
    }

    public override void Setup()
    {
        // Fetched ahead of the base setup, so that the group is there if the base updates the
        // sprites.
        _group = Object.Require<CanvasGroup>();
        base.Setup();
    }

    public override void SetData(BaseScrollMenuDataItem data)
    {
        base.SetData(data);
        var slot = (LevelSelectScrollMenuData)data;
        var holder = Object.Require("ThumbnailMask");
        holder.Active = slot.LevelThumbnail is not null;
        if (slot.LevelThumbnail is { } picture)
        {
            holder.Require<RawImage>("Thumbnail").Texture = picture;
            // A picture of 1022 by 511 pixels becomes 292 by 146 units, which just fills the mask.
            holder.Require<UiRect>("Thumbnail").Size = new Vector2(picture.Width, picture.Height) / ThumbnailDensity;
        }
        // The drawn road stands in for a track without a picture. This reads the holder's state,
        // so it must follow the lines that set it.
        Object.Require("Road").Active = slot.HasTrack && !holder.Active;
        Object.Require("Plus").Active = !slot.HasTrack;
        Object.Require<Text>("TrackNumber/Number").Value = (slot.Index + 1).ToString(CultureInfo.InvariantCulture);
        Object.Require<Text>("ScoreBox/Score").Value = slot.LevelScore.ToString(CultureInfo.InvariantCulture);
        Toggle(slot.LockState == LevelSelectScrollMenuData.LockDefinition.Unlocked);
        // Set before UpdateSprites, which multiplies by it.
        _targetTint = Unlocked ? 1 : LOCKED_ALPHA;
        UpdateSprites();
    }

    public override void UpdateSprites()
    {
        Sprites.Apply(_tint, Color.White);
        // The slot fades as the tint rises: a locked one has alpha 0.33 at tint 0, about 0.25 at
        // 0.25 and none at 1.
        _group.Alpha = (1 - _tint) * _targetTint;
    }
}
