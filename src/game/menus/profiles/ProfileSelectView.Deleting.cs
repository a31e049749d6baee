/*
 * Runs a deletion as a chain of callbacks: the bin opens the parents gate, passing it opens the
 * confirmation, and its tick deletes the profile. _selectedProfileIndex carries the profile id
 * through the chain. _phase stays Deleting until HandleDeleteClosed returns the screen to
 * choosing.
 */
namespace Zorvane;

// Deleting a player: the parents gate, then a confirmation with the player's picture.
public sealed partial class ProfileSelectView
{
    void HandleDeleteProfile(int profileID)
    {
        // Ignores the bin while sections slide, another deletion runs or the screen is leaving.
        if (_phase != Phase.ChoosingProfile)
            return;
        (_phase, _selectedProfileIndex, BeginIdle) = (Phase.Deleting, profileID, false);
        _zvRobot.Hide();
        var data = new SObject();
        data.AddString(ParentsGate.Question, Strings.profileCopy_DeleteProfilePopup_WhatYear);
        data.AddAction(ParentsGate.CompleteCallback, UnlessLeaving(HandleCompletedParentsGate));
        data.AddAction(ParentsGate.CloseCallback, UnlessLeaving(HandleDeleteClosed));
        SendDataToView<ParentsGate>(data);
        RequestOverlay<ParentsGate>();
        ProfileDeleting.Raise();
    }

    void HandleCompletedParentsGate()
    {
        var data = new SObject();
        data.AddString(AreYouSurePopup.SelectedProfile, Save.LoadUserProfile(_selectedProfileIndex).ProfileImage ?? "");
        data.AddAction(AreYouSurePopup.TickCallback, HandleConfirmDeleteProfile);
        SendDataToView<AreYouSurePopup>(data);
        // Not its close callback, which the back key skips.
        var closed = UnlessLeaving(HandleDeleteClosed);
        RequestOverlay<AreYouSurePopup>().ViewClosedEvent.Add(_ => closed());
    }

    void HandleConfirmDeleteProfile()
    {
        if (!GameService.Data.DeleteProfile(_selectedProfileIndex))
            Services.NativeUtils.ShowNativePopup(Strings.delete_profile_failed, Strings.ok, complete: null);
        // Order matters: profiles left in slots 0 and 2 move to 0 and 1 before the buttons are
        // filled in slot order. Both steps also run after a failed deletion.
        ResetProfileOrder();
        SetupButtons();
    }

    void HandleDeleteClosed()
    {
        (_phase, BeginIdle) = (Phase.ChoosingProfile, true);
        EnableAllInputs();
        ProfileDeletingStopped.Raise();
    }
}
