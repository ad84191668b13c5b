#include "game/dashboard/levelstart/BeforeLevel.h"

#include "engine/motion/Animator.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/levelstart/NextLevel.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDashboardManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/screens/Closing.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/BoosterInfo.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

namespace Words = Constants::AnalyticsConstants;

// No level can be started from under the explanation.
void BeforeLevel::ShowChoice(bool isShown) {
    ZovoraziBoosters::Instance->BoostersGroup->SetActive(isShown);
    if (DaviDashboardManager::Instance) DaviDashboardManager::Instance->DaviBoostersGroup->SetActive(isShown);
    LevelStartPlayButton->SetActive(isShown);
}

void BeforeLevel::OnBoosterInfoClick() {
    NextLevel::LogTap(Words::Home::LEVEL_PREP, Words::Home::BOOSTER_INFO);
    ShowBoosterInfo();
}

void BeforeLevel::OnDaviBoosterInfoClick() {
    NextLevel::LogTap(Words::Home::DAILY_PUZZLE_LEVEL_PREP, Words::Home::BOOSTER_INFO);
    ShowBoosterInfo();
}

void BeforeLevel::ShowBoosterInfo() try {
    if (ProcessConfig::IsBusy()) return;
    StackManager::Instance->PushScreen(BoosterInfo);
    AudioManager::Instance->OnButtonClick();
    CloseWatch();
    ZovoraziBoosters::Instance->DisableBoosterSuggestionIfOpen();
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    BoosterInfo->Get<::BoosterInfo>()->UpdateBoosterInfo();
    ShowChoice(false);
    BoosterInfo->SetActive(true);
} catch (...) {
    AnalyticsSDK::LogException("DashboardConfig.ShowBoosterInfo");
}

void BeforeLevel::CloseBoosterInfoClick() {
    if (isBoosterInfoClicked) return;
    AudioManager::Instance->OnButtonClick();
    Run(CloseBoosterInfoPopupAnimation());
}

Task<> BeforeLevel::CloseBoosterInfoPopupAnimation() {
    Hold closing(isBoosterInfoClicked);
    BoosterInfo->Get<Animator>()->Play(Constants::ANIMATIONS::TOOLTIP_CLOSE);
    AudioManager::Instance->OnPopupCloseSound(0.1f);
    co_await Seconds(0.25);
    Closing::Pop(BoosterInfo);
    ShowChoice(true);
    BoosterInfo->SetActive(false);
    OfferCoinsForAd();
}
