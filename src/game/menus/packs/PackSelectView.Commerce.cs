/*
 * Keeps the carousel's shop tile in step with whether the shop is on, and quiets the screen while
 * the cross-promotion page is open. ShowEntries appends the tile before the first build;
 * afterwards HandleDisabledShop adds or removes it, on the DisablingShop signal and at the end of
 * a build. The cross-promotion handlers are connected in Setup and disconnected in OnHideStart,
 * and they also report events to analytics.
 */
namespace Zorvane;

// The shop's tile and the "more games" page.
public abstract partial class PackSelectView
{
    /// <summary>False while tiles are being created.</summary>
    bool _isBuilt;

    static bool OffersShop => !Progress.DisabledShop;

    void AddShopButton()
    {
        // On Google Play, HandleItemSelected sends the OpenShop trigger instead of moving to the
        // shop scene, so the tile's title differs there too.
        var isGooglePlay = TW_Globals.PLATFORM_ID == TW_BuildPlatforms.GooglePlay;
        var title = Services.CMS.GetText(isGooglePlay ? Strings.buy_button : Strings.shop_title);
        Data.DataItems.Add(
            new PackSelectDataItem
            {
                ItemName = title,
                LocalisedName = title,
                IsShop = true,
                // A tap on a locked pack leads to the last open one, and never to the shop.
                Completed = true,
            }
        );
    }

    /// <summary>Adds or removes the shop's tile, so that there is one exactly while the shop is on.</summary>
    public void HandleDisabledShop()
    {
        var index = Data.DataItems.FindIndex(static entry => entry is PackSelectDataItem { IsShop: true });
        // Comparison binds tighter than equality: with the shop on and its tile at index 4, true
        // == true leaves the list alone. With the shop off and index -1, false == false does the
        // same.
        if (!_isBuilt || OffersShop == index >= 0)
            return;
        if (index >= 0)
        {
            Data.DataItems.RemoveAt(index);
            _menu.UpdateItemList();
            return;
        }
        AddShopButton();
        // The new tile is finished in a callback, so calls that arrive before it return early. The
        // call at the callback's end then applies a change of the setting that came in between.
        _isBuilt = false;
        _menu.SetupLastItem(() =>
        {
            _menu.AnimateLastItem(true, 0, 0);
            _menu.UpdateItems();
            _isBuilt = true;
            HandleDisabledShop();
        });
    }

    void SetupCrossPromotion()
    {
        var promotion = CrossPromotionalToolManager.Instance!;
        promotion.Setup();
        promotion.PromoToolOpened.Add(PromoToolOpened);
        promotion.PromoToolClosed.Add(PromoToolClosed);
        promotion.ParentsGateCompleted.Add(ParentsGateCompleted);
        promotion.ParentsGateFailed.Add(ParentsGateFailed);
    }

    void StopListeningToCrossPromotion()
    {
        var promotion = CrossPromotionalToolManager.Instance!;
        promotion.PromoToolOpened.Remove(PromoToolOpened);
        promotion.PromoToolClosed.Remove(PromoToolClosed);
        promotion.ParentsGateCompleted.Remove(ParentsGateCompleted);
        promotion.ParentsGateFailed.Remove(ParentsGateFailed);
    }

    void PromoToolOpened()
    {
        _canPlayIdle = false;
        ToggleEnabledInputs(false);
        Services.Tracking.TrackEvent(ZorvaneTrackingEvents.EVENT_CROSS_PROMOTIONAL_TOOL_OPENED, []);
    }

    void PromoToolClosed()
    {
        Services.Tracking.TrackEvent(ZorvaneTrackingEvents.EVENT_CROSS_PROMOTIONAL_TOOL_CLOSED, []);
        _canPlayIdle = true;
        ResetIdle();
        ToggleEnabledInputs(true);
    }

    void ParentsGateCompleted() => Services.Tracking.TrackEvent(ZorvaneTrackingEvents.EVENT_PARENTS_GATE_SUCCESS, []);

    void ParentsGateFailed() => Services.Tracking.TrackEvent(ZorvaneTrackingEvents.EVENT_PARENTS_GATE_FAILED, []);
}
