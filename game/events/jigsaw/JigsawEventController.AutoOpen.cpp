#include "game/events/jigsaw/JigsawEventController.h"
#include "engine/data/Preferences.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"

using Constants::PlayerPrefsKeys::JIGSAW_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME;
using enum PopupName;

// ---- The rules ----

bool JigsawEventController::IsReadyForFTUE() {
    return CurrentPuzzlePack() && IsOnline() && JigsawThemeDownloadManager::Instance->AreInitialThemesDownloaded;
}

bool JigsawEventController::ShouldShowJigsawPuzzleAutoPopup() const {
    return jigsawEvent && !jigsawEvent->HasSeenFTUE() && !ShouldShowXLStartPopup() && IsReadyForFTUE();
}

bool JigsawEventController::ShouldShowEventProgressPopup() const {
    const bool isPlayed = !IsEventTimerCompleted() && !HasCompletedAllPuzzles();
    return isPlayed && IsCoolDownTimerCompleted() &&
           NumberOfPuzzlePiecesThatCanBeCompleted() >= jigsawEvent->GetMinimumPuzzlePiecesThatCanBeCompletedForAutoPopup();
}

bool JigsawEventController::ShouldShowXLStartPopup() const {
    return jigsawEvent && GetUserJigsawEventProgress()->ShouldShowXLFtue;
}

// ---- A pause after each opening ----

void JigsawEventController::StartCooldownTimerAfterJigsawAutoPopup() {
    isCooldownTimerRunning = true;
    const int64_t end = DateTime::UtcNow().ToUnixSeconds() + jigsawEvent->GetCooldownPeriodForAutoPopupInSeconds();
    Preferences::SetFloat(JIGSAW_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME, static_cast<float>(end));
}

TimeSpan JigsawEventController::JigsawAutoPopupRemainingCooldownTime() {
    const auto end = static_cast<int64_t>(Preferences::GetFloat(JIGSAW_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME));
    return std::max(DateTime::FromUnixSeconds(end) - DateTime::UtcNow(), TimeSpan());
}

// ---- The turn ----

static constexpr DashboardAutoOpen::Names OwnPopups = {JIGSAW_PUZZLE_ENTRY, JIGSAW_PUZZLE_END, JIGSAW_PUZZLE_PROGRESSION,
                                                       JIGSAW_PUZZLE_DOWNLOADED, JIGSAW_PUZZLE_XL_START};

bool JigsawEventController::IsJigsawPopupEvent() { return DashboardAutoOpen::IsAnyCurrent(OwnPopups); }

// ---- The candidates ----

namespace {

using Rule = bool (*)(const JigsawEventController&);
using Opening = void (*)(JigsawEventController&);

// The rule is asked again at its turn: one of the others may have shown the same screen, or ended the week.
AutoOpenCatalogue::Entry Candidate(PopupName name, Rule rule, Opening open) {
    const auto isDue = [rule] {
        const Ref<JigsawEventController>& jigsaw = JigsawEventController::Instance;
        return jigsaw && jigsaw->GetJigsawEvent() && rule(*jigsaw);
    };
    return {name, isDue, [isDue, open] {
                if (isDue()) open(*JigsawEventController::Instance);
            }};
}

bool IsEntryDue(const JigsawEventController& jigsaw) {
    return DashboardAutoOpen::IsAfterLevelOrLaunch() && !LapserGiftV2Helper::ShouldSuppressPopup(JIGSAW_PUZZLE_ENTRY) &&
           jigsaw.ShouldShowJigsawPuzzleAutoPopup();
}

bool IsDownloadDue(const JigsawEventController& jigsaw) {
    const auto progress = jigsaw.GetUserJigsawEventProgress();
    return !progress->IsPuzzleDownloaded && !progress->HasSeenAutoDownloadPopup && DashboardAutoOpen::IsAfterLevel();
}

bool IsProgressionDue(const JigsawEventController& jigsaw) {
    return jigsaw.ShouldShowGrandPrize() || (jigsaw.ShouldShowEventProgressPopup() && DashboardAutoOpen::IsAfterLevel());
}

bool IsEndDue(const JigsawEventController& jigsaw) { return jigsaw.ShouldShowLastChance(); }
bool IsXLStartDue(const JigsawEventController& jigsaw) {
    return !LapserGiftV2Helper::WasLapserV2Session && jigsaw.ShouldShowXLStartPopup();
}

void OpenAtOnce(JigsawEventController& jigsaw) { jigsaw.OpenJigsawEventPopupAction(true); }

void OpenAsIfTapped(JigsawEventController& jigsaw) { jigsaw.OnJigsawPuzzleHUDIconClick(true); }

void OfferDownload(JigsawEventController& jigsaw) {
    jigsaw.GetUserJigsawEventProgress()->HasSeenAutoDownloadPopup = true;
    OpenAsIfTapped(jigsaw);
}

void OpenXLStart(JigsawEventController& jigsaw) { jigsaw.ShowXLStartPopup(); }

}

ENLIST(PopupCatalogue, Candidate(JIGSAW_PUZZLE_ENTRY, IsEntryDue, OpenAtOnce));
ENLIST(PopupCatalogue, Candidate(JIGSAW_PUZZLE_DOWNLOADED, IsDownloadDue, OfferDownload));
ENLIST(PopupCatalogue, Candidate(JIGSAW_PUZZLE_PROGRESSION, IsProgressionDue, OpenAsIfTapped));
ENLIST(PopupCatalogue, Candidate(JIGSAW_PUZZLE_END, IsEndDue, OpenAtOnce));
ENLIST(PopupCatalogue, Candidate(JIGSAW_PUZZLE_XL_START, IsXLStartDue, OpenXLStart));
// A returning player is spared the last chance, so the week that waited for it can end.
ENLIST(DashboardAutoOpen::OnSilentClaim, [] {
    const Ref<JigsawEventController>& jigsaw = JigsawEventController::Instance;
    if (jigsaw && jigsaw->GetJigsawEvent() && jigsaw->IsEventTimerCompleted()) jigsaw->SetEventUI();
});
