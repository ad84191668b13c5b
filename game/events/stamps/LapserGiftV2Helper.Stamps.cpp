#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/meta/gifts/SilentClaims.h"

static const Ref<StampCollectionEventController>& stamps = StampCollectionEventController::Instance;

// The prize of a whole album comes with a badge, which is worth a show: such a season ends as for everybody.
bool LapserGiftV2Helper::GrantStampCollectionRewardsSilently() {
    if (!stamps || !stamps->ShouldShowEndPopup() || stamps->ShouldShowGrandPrizePopup()) return false;
    const bool granted = Grant(stamps->GetListOfUnclaimedRewards());
    stamps->MarkUserHasClaimedRewards();
    return granted;
}

ENLIST(DashboardAutoOpen::OnSilentClaim, [] {
    if (stamps && stamps->GetStampCollectionEvent() && stamps->GetUserEventProgress()->HasCollectedUnclaimedRewards)
        stamps->ResetEvent();
});
