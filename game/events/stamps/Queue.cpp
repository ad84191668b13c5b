#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/EventManager.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

// The stamp collection's popups that open by themselves on the home screen.

using enum PopupName;

static const Ref<StampCollectionEventController>& stamps = StampCollectionEventController::Instance;
static const Ref<StampCollectionRewardController>& envelopes = StampCollectionRewardController::Instance;

static bool AreEnvelopesDue() {
    const auto& levelEnd = ServerDataConfig::Player().LevelEndProgressData;
    const bool hasDrawAhead = levelEnd && levelEnd->LevelPlayData && !levelEnd->LevelPlayData->HasGivenEnvelopeRewardOnLevelWin;
    if (hasDrawAhead && EventManager::Instance) EventManager::Instance->CheckAndAddHardLevelEnvelopeReward();
    return envelopes && envelopes->ShouldShowRewards();
}

static bool IsPackPrizeDue() { return stamps && stamps->CanShowPrizes() && stamps->ShouldShowPackCompletionPopup(); }
static bool IsGrandPrizeDue() { return stamps && stamps->CanShowPrizes() && stamps->ShouldShowGrandPrizePopup(); }

static bool IsEndDue() { return stamps && stamps->ShouldShowEndPopup(); }

// The last envelopes may have completed a pack, whose prize would be gone with the season.
static void OpenEnd() {
    if (!IsPackPrizeDue() && !IsGrandPrizeDue()) return stamps->OpenStampCollectionEventEndPopup();
    DashboardAutoOpen::Instance->RevalidatePopups();
    DashboardAutoOpen::Instance->AddNondelayableEvent(STAMP_COLLECTION_END);
}

static AutoOpenCatalogue::Entry Entry(PopupName name, bool (*isDue)(), bool (*isStillDue)(), void (*open)()) {
    return {name, isDue, [=] {
                if (isStillDue()) open();
            }};
}

ENLIST(PopupCatalogue, Entry(STAMP_COLLECTION_REWARDS, AreEnvelopesDue, AreEnvelopesDue, [] { envelopes->ShowReward(); }));
ENLIST(PopupCatalogue,
       Entry(STAMP_COLLECTION_PRIZE, IsPackPrizeDue, IsPackPrizeDue, [] { stamps->OpenStampCollectionPackCompletionPopup(); }));
ENLIST(PopupCatalogue, Entry(STAMP_COLLECTION_GRAND_PRIZE, IsGrandPrizeDue, IsGrandPrizeDue,
                             [] { stamps->OpenStampCollectionGrandPrizePopup(); }));
ENLIST(PopupCatalogue, Entry(STAMP_COLLECTION_END, IsEndDue, IsEndDue, OpenEnd));
ENLIST(PopupCatalogue,
       Entry(
           STAMP_COLLECTION_START, AutoOpenCatalogue::NeverDue, [] { return stamps && stamps->ShouldShowStartPopup(); },
           [] { stamps->OpenStampCollectionEventStartPopup(); }));

ENLIST(DashboardAutoOpen::TurnGoesOn, [] { return stamps && stamps->isFtueRunning; });

static bool isStartAboutToOpen = false;
ENLIST(DashboardAutoOpen::TurnGoesOn, [] { return isStartAboutToOpen; });

// Nothing shall open behind the leaves, and a popup that is still opening can't make way.
static Task<> ScreenAtRest() {
    while (ProcessConfig::Instance->IsSceneUpdating || ProcessConfig::Instance->IsPopupProcessing) co_await NextFrame();
}

// The queue may have asked its rules before the album was loaded.
Task<> StampCollectionEventController::QueueWhatWaitedForAlbum() {
    DashboardAutoOpen& queue = *DashboardAutoOpen::Instance;
    if (ShouldShowStartPopup() && !IsEventTimerCompleted()) {
        {
            const Hold first(isStartAboutToOpen);
            co_await ScreenAtRest();
        }
        queue.ForceNondelayableEventOpen(STAMP_COLLECTION_START);
        co_return;
    }
    if (ProcessConfig::Instance->IsSceneUpdating) co_return;
    const bool hasEnvelopes = GetCollection() && AreEnvelopesDue();
    const bool hasPrize = IsPackPrizeDue() || IsGrandPrizeDue();
    // A player who has gone on to something else meets them on the next visit.
    const bool isIdle = StackExtension::IsNullable() && !ProcessConfig::IsBusy();
    if ((!hasEnvelopes && !hasPrize) || (!isIdle && !queue.GetIsEventProcessing())) co_return;
    if (hasEnvelopes) queue.AddNondelayableEvent(STAMP_COLLECTION_REWARDS);
    queue.RevalidatePopups();
}
