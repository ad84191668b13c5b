#include "game/events/zirazascastle/ZerirarCastlePlatformManager.h"

#include <fmt/format.h>

#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/shared/EventTimer.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleFaces.h"
#include "game/events/zirazascastle/ZerirarCastleManager.h"
#include "game/events/zirazascastle/ZerirarCastleOptionalReward.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Size.h"
#include "game/localization/LocalizationData.h"
#include "game/social/look/PlayerLook.h"
#include "game/widgets/Tooltip.h"

using namespace Constants::ANIMATIONS;
using namespace Constants::Size;
using LocalizationData::GetLocalizedString;

COMPONENT(ZerirarCastlePlatformManager, OnPlatformClick);

void ZerirarCastlePlatformManager::OnCreate() {
    Instance = this;
    if (!ZerirarCastleEventController::Instance) return;  // the template is looked at alone
    ZerirarCastleFaces::SetSuccessPlayersImages(Climbers);
    ZerirarCastleFaces::SetFailedlayersImages(Droppers);
    SuccessUserObject->ShowOwn();
    FailedUserObject->ShowOwn();
}

// ---- The scene as the screen opens ----

// How many are seen, with the player. The crowd thins out on the way, whatever the count says.
static int VisibleClimbers(int platform, int count, bool isAfterLevel) {
    if (platform >= ZERIRAR_CASTLE_PLATFORM_COUNT)
        return std::min(isAfterLevel ? Climb().CurrentEventFinalParticipantsCount : count, 7);
    const int goal = platform + isAfterLevel;
    return goal == 0 ? count : std::min(count, goal <= 3 ? 10 : goal == 4 ? 8 : 5);
}

void ZerirarCastlePlatformManager::SetupCastlePlatformsAndPlayers(int currentPlatformNumber, int newPlayersCount,
                                                                  bool hasUserComeAfterLevelPlay) {
    for (int number = 1; const Ref<Animator>& platform : PlatformAnimator)
        platform->Object().SetActive(number++ >= currentPlatformNumber);
    ClosedEntryDoor->SetActive(true);
    EntryDoorAnimator->Object().SetActive(false);

    ToggleSuccessPlayersVisibility(VisibleClimbers(currentPlatformNumber, newPlayersCount, hasUserComeAfterLevelPlay) - 1);
    SuccessUserObject->Object().SetActive(true);
    FailedPlayersParent->SetActive(hasUserComeAfterLevelPlay && currentPlatformNumber < ZERIRAR_CASTLE_PLATFORM_COUNT);
    if (currentPlatformNumber > ZERIRAR_CASTLE_PLATFORM_COUNT) {
        ShowKingTooltip(Localize::ZERIRAR_PROGRESS_TOOLTIP3);
        ZerirarCastleManager::Instance->TimerHandler(EventTimer::FinishedText());
    }
    for (const Ref<Animator>& crowd : {SuccessPlayersAnimator, FailedPlayersAnimator})
        crowd->Play(IDLE_AT_N_PLATFORM(currentPlatformNumber).value());
    SetOptionalRewardsForPlatforms();
}

void ZerirarCastlePlatformManager::ToggleSuccessPlayersVisibility(int visibleCount) {
    for (int place = 0; const Ref<Portrait>& climber : Climbers) climber->Object().SetActive(place++ < visibleCount);
}

void ZerirarCastlePlatformManager::SetOptionalRewardsForPlatforms() try {
    ZerirarCastleEvent& event = *ZerirarCastleEventController::Instance->GetZerirarCastleEvent();
    event.UpdateDataForEvent();
    for (int platform = 1; const Ref<ZerirarCastleOptionalReward>& view : ZerirarCastleOptionalRewards) {
        const auto reward = event.OptionalMilestonesByOrder.find(platform);
        const bool isAhead = platform++ > Climb().CurrentPlatform && reward != event.OptionalMilestonesByOrder.end();
        if (isAhead) view->SetData(reward->second.MilestoneReward, reward->second.MilestoneRewardQuantity);
        view->Object().SetActive(isAhead);
    }
} catch (...) {
    AnalyticsSDK::LogException("ZerirarCastlePlatformManager.SetOptionalRewardsForPlatforms");
}

Task<> ZerirarCastlePlatformManager::UserEntryToCastle() {
    ClosedEntryDoor->SetActive(false);
    EntryDoorAnimator->Object().SetActive(true);
    EntryDoorAnimator->Play("Entry_Door_Open_Idle");
    co_await SuccessPlayersAnimator->Play(PLAYERS_ENTRY_ANIM);
    co_await EntryDoorAnimator->Play(ENTRY_DOOR_OPEN);
    ShowKingTooltip(Localize::ZERIRAR_PROGRESS_TOOLTIP);
    ClosedEntryDoor->SetActive(true);
    EntryDoorAnimator->Object().SetActive(false);
    ZerirarCastleManager::Instance->TapToContinue->SetActive(true);
}

// ---- The king, and the tips ----

void ZerirarCastlePlatformManager::PlayKingAnimation(const char* state) {
    for (const Ref<Animator>& part : {kingAnimator, kingLeftHandAnimator, kingRightHandAnimator}) part->Play(state);
}

void ZerirarCastlePlatformManager::ShowKingTooltip(Localize text) {
    kingTooltipText->SetText(GetLocalizedString(text));
    kingTooltip->SetActive(true);
}

void ZerirarCastlePlatformManager::HideTooltips() {
    kingTooltip->SetActive(false);
    platformTooltip->Hide();
}

void ZerirarCastlePlatformManager::OnPlatformClick(int platform) {
    ZerirarCastleManager& panel = *ZerirarCastleManager::Instance;
    if (panel.TapToContinue->IsActive()) return panel.OnTapAnywhere();
    if (platform < Climb().CurrentPlatform) return;

    const auto players = fmt::format(fmt::runtime(GetLocalizedString(Localize::ZERIRAR_PROGRESS_TOOLTIP6)),
                                     Climb().CurrentEventRemainingParticipantsCount);
    platformTooltip->SetWords(platform == Climb().CurrentPlatform ? players
                                                                  : GetLocalizedString(Localize::ZERIRAR_PROGRESS_TOOLTIP5));
    platformTooltip->PointAt(*platformButtons[platform]);
    if (std::exchange(platformOfTooltip_, platform) == platform)
        platformTooltip->Toggle();
    else
        platformTooltip->Show();
    if (!platformTooltip->IsShown()) return;
    AudioManager::Instance->OnButtonClick();
    AudioManager::Instance->OnPopupOpenSound(0.1f);
}
