using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

// The shop button and the "more games" page.
public sealed partial class TitleView
{
    /// <summary>Data key that tells the shop screen that it was opened from the title.</summary>
    public const string OpenedFromMainMenu = nameof(OpenedFromMainMenu);

    static CrossPromotionalToolManager CrossPromotion => CrossPromotionalToolManager.Instance!;

    static bool HasShop => !Progress.DisabledShop;

    void OpenShop()
    {
        if (TW_Globals.PLATFORM_ID == TW_BuildPlatforms.GooglePlay)
        {
            if (Services.monetisationManager is { IsShowingPopup: false })
                MonetisationTriggers.Send("OpenShop", "");
        }
        else
            MoveToShop();
    }

    public void MoveToShop()
    {
        _allowTapAnywhere = false;
        var data = new SObject();
        data.AddBool(OpenedFromMainMenu, true);
        Services.View.SetDataForView<ShopView>(data);
        Services.Scene.MoveToScene(TWScene.Shop, immediateLoad: false, manuallyHideLoadingOverlay: false);
    }

    void SetupCrossPromotion()
    {
        CrossPromotion.Setup();
        CrossPromotion.PromoToolOpened.Add(OpenedCPT);
        CrossPromotion.PromoToolClosed.Add(ClosedCPT);
        CrossPromotion.ParentsGateCompleted.Add(ParentsGateCompleted);
        CrossPromotion.ParentsGateFailed.Add(ParentsGateFailed);
    }

    void StopListeningToCrossPromotion()
    {
        CrossPromotion.PromoToolOpened.Remove(OpenedCPT);
        CrossPromotion.PromoToolClosed.Remove(ClosedCPT);
        CrossPromotion.ParentsGateCompleted.Remove(ParentsGateCompleted);
        CrossPromotion.ParentsGateFailed.Remove(ParentsGateFailed);
    }

    void OpenedCPT()
    {
        BeginIdle = _allowTapAnywhere = false;
        DisableAllInputs();
        Services.Tracking.TrackEvent(EVENT_CROSS_PROMOTIONAL_TOOL_OPENED, []);
    }

    void ClosedCPT()
    {
        Services.Tracking.TrackEvent(EVENT_CROSS_PROMOTIONAL_TOOL_CLOSED, []);
        BeginIdle = true;
        ResetIdle();
        if (Services.View.IsOverlayShowing<SettingsOverlay>())
            return;
        _allowTapAnywhere = true;
        EnableAllInputs();
    }

    void ParentsGateCompleted() => Services.Tracking.TrackEvent(EVENT_PARENTS_GATE_SUCCESS, []);

    void ParentsGateFailed() => Services.Tracking.TrackEvent(EVENT_PARENTS_GATE_FAILED, []);
}
