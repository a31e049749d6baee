using System.Numerics;

namespace Zorvane.Racing;

// What the carousel offers, and the sandbox's tabs.
public sealed partial class TrackDesignerView
{
    const int VisibleSlots = 7;

    /// <summary>The index of the centred entry from which some entries are out of sight to the left.</summary>
    const int FirstScrolledIndex = 4;
    const float GridReadyDelay = 0.5f;

    ScrollingList _list = null!;
    LattixUGUIButton _carouselPrevBtn = null!;
    LattixUGUIButton _carouselNextBtn = null!;
    LattixUGUIButton _tracksButton = null!;
    LattixUGUIButton _sceneryButton = null!;

    /// <summary>The catalogue, in the carousel's order.</summary>
    TrackPieceData[] _trackTiles = [];
    TrackType _currentTrackType;

    /// <summary>How many gaps of a pack's level held their piece the last time that no piece was held.</summary>
    int _filledGaps;

    internal List<TrackDesignerScrollingListItem> Items =>
        [.. _list.GetScrollingListItems().Cast<TrackDesignerScrollingListItem>()];

    internal ScrollingList List => _list;

    /// <summary>The tab that the carousel shows.</summary>
    internal TrackType CurrentTab => _currentTrackType;

    internal bool CarouselOverflows => _list.GetScrollingListSize() > VisibleSlots;

    /// <summary>True if some entries are out of sight to the left.</summary>
    internal bool IsCarouselScrolled => _list.GetCurrentIndex() >= FirstScrolledIndex;

    void SetupCarousel()
    {
        _list = Object.Require<ScrollingList>("InstructionBar/UICanvas/HideableBar/ItemCarousel");
        (_carouselPrevBtn, _carouselNextBtn) = (RequireButton("PreviousButton"), RequireButton("NextButton"));
        (_tracksButton, _sceneryButton) = (RequireButton("TracksButton"), RequireButton("SceneryButton"));
        _list.TemplateItem.Object.Active = false;
        _list.ItemDropped.Add(HandleItemDropped);
        _list.ItemClicked.Add(HandleItemClicked);
        _list.ItemDraggedOut.Add(HandleItemDraggedOut);
        _engine.OnTrackLoaded.Add(TrackLoaded);
        _engine.OnGridItemPickedUp.Add(OnGridItemPickedUp);
        _engine.OnRefreshCarousel.Add(_ => HighlightPossibleConnections());
        _engine.OnTrackTilePlaced.Add(HandleTrackTilePlaced);
    }

    void AddCarouselHandlers()
    {
        _tracksButton.AddButtonPressedHandlerNoButton(() => ChangeTab(TrackType.Road));
        _sceneryButton.AddButtonPressedHandlerNoButton(() => ChangeTab(TrackType.Scenery));
        _carouselNextBtn.AddButtonPressedHandlerNoButton(() => TurnPage(_list.ScrollNext));
        _carouselPrevBtn.AddButtonPressedHandlerNoButton(() => TurnPage(_list.ScrollPrevious));
    }

    void TurnPage(Action scroll)
    {
        if (_list.CanScroll)
            scroll();
    }

    void TrackLoaded()
    {
        _list.RemoveAll();
        _board.Show(_grid);
        _sandBoxUI.Active = _resetUI.Active = !IsPremade;
        if (!IsPremade)
        {
            PlaceStartTile();
            ShowTabs();
            ContinueChangingCarouselTiles();
            return;
        }

        LevelPieces.PlaceSurplus(_grid);
        _filledGaps = LevelPieces.Filled(_grid);
        if (Difficulty == Difficulty.Medium)
            _grid.HighlightIncorrectPlacedTiles();
        LoadUsableTilesIntoCarousel();
    }

    void LoadUsableTilesIntoCarousel()
    {
        if (_list.ItemCount > 0)
            _list.HideAll(ContinueChangingTiles);
        else
            ContinueChangingTiles();
    }

    /// <summary>Fills the carousel for a pack's level.</summary>
    void ContinueChangingTiles()
    {
        _list.RemoveAll();
        _list.DisableScroll();
        var offers = LevelPieces.OnOffer(_grid);
        var pieces = new TrackPieceData?[offers.Count];
        var pending = offers.Count;
        if (pending == 0)
            AllItemsAddedToList();
        foreach (var (i, (kind, _, _)) in offers.Index())
            _grid.LoadPiece(kind.AssetBundle, kind.TileDataName, piece => Loaded(i, piece));

        void Loaded(int index, TrackPieceData? loaded)
        {
            pieces[index] = loaded;
            if (--pending > 0)
                return;
            foreach (var (piece, (_, count, max)) in pieces.Zip(offers))
                if (piece is not null)
                    _list.AddItemToList(
                        new TrackDesignerScrollingListItem(piece) { AmountInCarousel = count, MaxAmount = max }
                    );
            AllItemsAddedToList();
        }
    }

    void AllItemsAddedToList()
    {
        World.Log.Info("ALL ITEMS ADDED TO LIST");
        _list.ScrollTo(0, 0.2f, alwaysAnimate: Difficulty == Difficulty.Easy);
        DelayedCall(GridReady, GridReadyDelay);
    }

    /// <summary>Fills the carousel with the current tab's pieces.</summary>
    void ContinueChangingCarouselTiles()
    {
        _list.RemoveAll();
        _list.DisableScroll();
        foreach (var piece in _trackTiles)
            if (
                IsAvailable(piece)
                && piece.TrackType == _currentTrackType
                && !(IsSandbox && (piece.IsStartTile || piece.IsEndTile))
                && !string.IsNullOrEmpty(piece.CarouselIconSprite)
            )
                _list.AddItemToList(
                    new TrackDesignerScrollingListItem(piece)
                    {
                        UsedInLevel = _grid.UsableTiles.Concat(_grid.RedHerringTiles).Any(used => used.Matches(piece)),
                        Unseen = Racing.IsTileUnseen(piece),
                    }
                );
        _list.ScrollTo(0, 0.5f, alwaysAnimate: true);
        DelayedCall(IsSandbox ? GridReady : () => EnablePlayButton(showRobot: false), GridReadyDelay);
    }

    static bool IsAvailable(TrackPieceData piece) =>
        piece.UseInCarousel
        && (
            !IsSandbox
            || !piece.IgnoreFromSandbox
                && Racing.IsTileUnlocked(piece.UnlockTileWithPack, piece.UnlockAtFullyCompletedLevel)
        );

    /// <summary>Gives a sandbox without a start piece the catalogue's first.</summary>
    void PlaceStartTile()
    {
        if (IsSandbox && Array.Find(_trackTiles, static piece => piece.IsStartTile && IsAvailable(piece)) is { } start)
            _grid.PlaceStartTile(start, null);
    }

    void ChangeTab(TrackType tab)
    {
        if (tab == _currentTrackType || _carouselHidden)
            return;
        _currentTrackType = tab;
        _hints.HandleTabChanged();
        ShowTabs();
        _list.CancelDrag();
        _list.CancelClickAndStick();
        // Pieces that rush past while the strip slides haven't been seen.
        _list.CanRemoveUnseenItems = false;
        CancelCalls(GridReady);
        _list.HideAll(ContinueChangingCarouselTiles);
    }

    /// <summary>Marks the current tab, and gives the other a pulsing star if it holds new pieces.</summary>
    void ShowTabs()
    {
        Show(_tracksButton, TrackType.Road, "track_tab");
        Show(_sceneryButton, TrackType.Scenery, "scenery_tab");

        void Show(LattixUGUIButton button, TrackType tab, string sprite)
        {
            var isCurrent = tab == _currentTrackType;
            ((AtlasedImage)button.Icon).SetSprite(sprite + (isCurrent ? "_selected_btn" : "_btn"));
            var hasUnseen = button.Object.Require("Look/Highlight").Active = Racing.IsUnseenTileAvailableForTrackType(
                tab
            );
            if (hasUnseen && !isCurrent)
                button.PulseLoop();
            else
                button.StopPulse();
        }
    }

    void EnableCarouselArrows()
    {
        if (IsSettingUp)
            return;
        var index = _list.GetCurrentIndex();
        var hasArrows = CarouselOverflows && index >= 0;
        _carouselNextBtn.Object.Active = hasArrows && _list.CanScrollForward();
        _carouselPrevBtn.Object.Active = hasArrows && index >= FirstScrolledIndex;
    }

    /// <summary>Returns a screen point between the carousel's arrows.</summary>
    internal Vector3 PointAlongCarousel(float share) =>
        Vector3.Lerp(
            ZVRobotController.ScreenPointOf(_carouselPrevBtn.Object),
            ZVRobotController.ScreenPointOf(_carouselNextBtn.Object),
            share
        );

    /// <summary>In the sandbox, rims the pieces that would continue the road.</summary>
    void HighlightPossibleConnections()
    {
        if (!IsSandbox)
            return;
        if (_currentTrackType == TrackType.Road)
        {
            var items = Items;
            var useNearbyTiles = items.Exists(item => _grid.IsTileValidForPlacement(item.Data, useNearbyTiles: true));
            foreach (var (i, item) in items.Index())
            {
                item.Suggested = _grid.IsTileValidForPlacement(item.Data, useNearbyTiles);
                (_list.GetScrollObject(i) as TrackDesignerScrollingListEntry)?.ShowSuggestion();
            }
        }
        EnablePlayButton(showRobot: true);
    }

    /// <summary>Makes the pieces that a developer has ticked in the carousel the level's decoys.</summary>
    public void SetRedHerringTiles()
    {
        if (Racing.CurrentMode != RacingEngineMode.LevelEditing || !World.Device.Development)
            return;
        _grid.ClearRedHerringTiles();
        foreach (var item in Items.Where(static item => item.UsedInLevel))
            _grid.SetRedHerringTile(item.Data);
    }
}
