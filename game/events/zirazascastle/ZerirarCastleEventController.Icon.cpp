#include "game/events/zirazascastle/ZerirarCastleEventController.h"

#include <algorithm>
#include <climits>

#include "engine/motion/Animator.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEventScreens.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/foundation/constants/Size.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/screens/ProcessConfig.h"
#include "game/social/look/PlayerLook.h"
#include "game/widgets/HomeIcon.h"

// The climb on the home screen: its icon, and what opens there by itself.

using Controller = ZerirarCastleEventController;
using Screens = ZerirarCastleEventScreens;

// ---- The icon ----

void Controller::ToggleEventIconVisibilty(bool isShown) {
    if (!ZerirarCastleIcon) return;
    SceneObject &icon = ZerirarCastleIcon->Object(), &place = *icon.Parent();
    icon.SetActive(isShown);
    place.SetActive(std::ranges::any_of(place.Children(), &SceneObject::IsActive));  // it shares the place with its teaser
    if (isShown) icon.Get<PlayerLook>()->ShowOwn();
}

bool Controller::IsEventIconVisible() const { return ZerirarCastleIcon && ZerirarCastleIcon->Object().IsActive(); }

void Controller::ShowNotification(bool isShown) {
    if (ZerirarCastleIcon) ZerirarCastleIcon->SetBadge(isShown);
}

void Controller::UpdateEventIconProgress() {
    if (!ZerirarCastleIcon) return;
    const auto platform = static_cast<float>(GetUserZerirarCastleEventProgress()->CurrentPlatform);
    ZerirarCastleIcon->SetProgress(platform / Constants::Size::ZERIRAR_CASTLE_LEVELS_TO_WIN);
}

// As a flag, the state outlasts the times when the icon is hidden.
void Controller::AnimateIcon(bool isClimbing) {
    if (ZerirarCastleIcon) ZerirarCastleIcon->Get<Animator>()->SetFlag("IsClimbing", isClimbing);
}

ENLIST(DashboardAutoOpen::OnSilentClaim, [] {
    try {
        if (Controller::Instance && Controller::Instance->IsEventSetUp()) Controller::Instance->HideNotification();
    } catch (...) {
        AnalyticsSDK::LogException("DashboardAutoOpen.RefreshZerirarCastleAfterSilentClaim");
    }
});

// ---- The invitation: once after the app's start, and again after so many levels ----

static bool s_hasShownStartPopupThisSession = false;
static int s_levelPlaysSinceStartPopupShown = 0;

ENLIST(ProcessConfig::OnLevelEndTrigger, [] {
    if (s_hasShownStartPopupThisSession && s_levelPlaysSinceStartPopupShown < INT_MAX) s_levelPlaysSinceStartPopupShown++;
});

void Controller::ResetStartPopupSessionState() {
    s_hasShownStartPopupThisSession = false;
    s_levelPlaysSinceStartPopupShown = 0;
}

void Controller::MarkStartPopupShown() {
    s_hasShownStartPopupThisSession = true;
    s_levelPlaysSinceStartPopupShown = 0;
}

bool Controller::IsStartPopupLevelCooldownElapsed() const {
    return !s_hasShownStartPopupThisSession || s_levelPlaysSinceStartPopupShown >= zerirarCastleEvent->StartPopupLevelCooldown;
}

bool Controller::ShouldShowEventStartPopup() const try {
    const auto progress = GetUserZerirarCastleEventProgress();
    if (!zerirarCastleEvent || !progress || progress->IsEventOver()) return false;  // no level would count for such a run
    const bool isIdle = !progress->HasJoined() && !progress->IsCooldownTimerRunning() && !progress->IsPrizeOwed();
    return isIdle && IsStartPopupLevelCooldownElapsed();
} catch (...) {
    AnalyticsSDK::LogException("ZerirarCastleEventController.ShouldShowEventStartPopup");
    return false;
}

// ---- In the queue ----

namespace {

// The run's time may have ended while the level waited for its turn.
void OpenProgression() {
    if (!Controller::HasLevelToTake()) return;
    Screens::Instance->OpenZerirarCastleMainEventScreen(false, true, Controller::DidPlayerComePostWin());
}

bool IsPrizeDue() {
    const auto progress = Controller::GetUserZerirarCastleEventProgress();
    return progress && progress->IsPrizeOwed();
}

bool IsInvitationDue() { return Controller::Instance && Controller::Instance->ShouldShowEventStartPopup(); }

void OpenInvitation() {
    if (!IsInvitationDue()) return;
    Screens::Instance->OpenZerirarCastleStartMOTD(true);
}

bool IsEndDue() {
    const auto progress = Controller::GetUserZerirarCastleEventProgress();
    if (LapserGiftV2Helper::WasLapserV2Session || !progress) return false;
    return progress->EndTime() != DateTime::Min && progress->IsEventOver() && !progress->HasUserClaimedRewards;
}

}

ENLIST(PopupCatalogue, {PopupName::ZERIRAR_CASTLE_PROGRESSION, Controller::HasLevelToTake, OpenProgression});
ENLIST(PopupCatalogue, {PopupName::ZERIRAR_CASTLE_REWARD, IsPrizeDue, [] { Screens::Instance->ShowZerirarCastleWinScreen(); }});
ENLIST(PopupCatalogue, {PopupName::ZERIRAR_CASTLE_STARTED, IsInvitationDue, OpenInvitation});
ENLIST(PopupCatalogue, {PopupName::ZERIRAR_CASTLE_ENDED, IsEndDue, [] { Screens::Instance->OpenZerirarCastleEndMOTD(); }});
