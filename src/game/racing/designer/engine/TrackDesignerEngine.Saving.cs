using System.Numerics;

namespace Zorvane.Racing;

// Saves a sandbox track to its slot of My Tracks.
public sealed partial class TrackDesignerEngine
{
    const int ThumbnailHeight = 512;

    [Authored]
    Camera _thumbnailCamera = null!;

    /// <summary>
    /// True while the slot's file has shown no piece: it is missing or can't be read. Only clearing deletes such a file.
    /// </summary>
    bool _isSlotBlank;

    /// <summary>True if the slot's document or picture lacks a change that the grid no longer counts as one.</summary>
    bool _isSlotOutdated;

    bool HasOnlyStartPiece =>
        GridGeometry.Cells.All(cell => Grid.GetDataFromTile(cell.X, cell.Y) is null or { IsStartTile: true });

    /// <summary>Returns the track's document.</summary>
    public string SaveCurrentTrackLayout() => Grid.ExportTrackLayout();

    /// <summary>Saves the track at the end of the frame, and then calls back, whether or not anything was written.</summary>
    /// <param name="levelName">The slot's file name.</param>
    public void SaveTrackAsCustomTrack(string levelName, Action callback)
    {
        Run(Save());

        IEnumerator<Wait> Save()
        {
            yield return Wait.FrameEnd;
            SaveTrackNow(levelName);
            callback();
        }
    }

    /// <summary>
    /// Writes a modified track to a slot while it is being built, without the picture, whose rendering can hold up a
    /// frame. An emptied track is left for <see cref="SaveTrackNow"/>.
    /// </summary>
    public void SaveDocumentNow(string levelName)
    {
        if (!Grid.TrackHasBeenModified || HasOnlyStartPiece)
            return;
        _isSlotOutdated = true;
        _isSlotBlank = false;
        GameService.FileManager.SaveCustomTrackDocument(TrackName(levelName), Grid.ExportTrackLayout());
    }

    static string TrackName(string levelName) => levelName.Replace(".json", "", StringComparison.Ordinal);

    /// <summary>
    /// Writes a modified track to a slot. If only the start piece is left, it frees the slot and forgets the result on
    /// the track. An unmodified track leaves the files alone, which also protects one that couldn't be read.
    /// </summary>
    public void SaveTrackNow(string levelName)
    {
        _carousel?.CancelDrag();
        if (_currentState is null || !(Grid.TrackHasBeenModified || _isSlotOutdated))
            return;
        var name = TrackName(levelName);
        if (HasOnlyStartPiece)
        {
            if (_isSlotBlank)
                return;
            GameService.FileManager.DeleteCustomTrack(name);
            Selection.Racing.ClearCustomTrack();
            _isSlotBlank = true;
            return;
        }
        var thumbnail = TakeGridThumbnail();
        GameService.FileManager.SaveCustomTrack(name, Grid.ExportTrackLayout(), thumbnail);
        _isSlotOutdated = _isSlotBlank = false;
        thumbnail?.Release();
    }

    /// <summary>
    /// Renders the grid with a camera of its own, which sees neither the guide nor a popup. Returns null in a world
    /// without a window.
    /// </summary>
    Texture? TakeGridThumbnail()
    {
        var area = GridGeometry.Area;
        var target = new RenderTexture((int)MathF.Round(area.Width / area.Height * ThumbnailHeight), ThumbnailHeight);
        (_thumbnailCamera.Target, _thumbnailCamera.Enabled) = (target, true);
        var picture = World.Rendering.Capture(target);
        (_thumbnailCamera.Target, _thumbnailCamera.Enabled) = (null, false);
        target.Release();
        return picture;
    }

    static SceneObject ThumbnailCamera() =>
        new("ThumbnailCamera", at: new Vector3(GridGeometry.Area.Center, -100))
        {
            new Camera
            {
                HalfHeight = GridGeometry.Area.Height / 2,
                Order = -1,
                Enabled = false,
            },
        };
}
