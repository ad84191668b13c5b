#include "game/areas/EarnStars.h"

#include "engine/ui/Choice.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(EarnStars, OnStarButtonClick, OnStarContiueButtonClick);

ENLIST(Closing::Ways, {"EarnStar", Closing::WhenShown, Closing::CloseWithSound});

void EarnStars::Open(Localize header, const char* picture) {
    EarnStarHeaderText->SetText(LocalizationData::GetLocalizedString(header));
    EarnStarCenterImage->Show(picture);
    Extends::OpenPopup(Popup, [popup = Popup] { AnalyticsSDK::LogUIViewedEvent(*popup); });
}

void EarnStars::OnStarButtonClick() {
    DashboardUI::Instance->LogClick(Words::Home::STAR);
    if (ProcessConfig::IsBusy() || !StackExtension::IsNullable() || DashboardAutoOpen::Instance->CheckAnyEventPending()) return;
    Closing::Click();
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    Open(Localize::POPUP_EARN_STARS_HEADER, "Earn");
}

void EarnStars::OnNotEnoughStarButtonClick() {
    AudioManager::Instance->OnPopupOpenSound(0);
    Open(Localize::POPUP_NOT_ENOUGH_STARS_HEADER, "NotEnough");
}

void EarnStars::OnStarContiueButtonClick() {
    if (ProcessConfig::IsBusy()) return;
    StackManager::Instance->OnBackButtonPressed();
    DashboardConfig::Instance->SetEvent(
        [] {
            // The queue may have been quicker.
            if (StackExtension::IsNullable()) DashboardConfig::Instance->OnLevelButtonClick(false);
        },
        0.5f);
}
