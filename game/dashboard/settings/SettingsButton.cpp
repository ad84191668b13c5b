/*
 * Opens the settings popup, on a tap or when other code leads the player back to it. The request
 * passes a check for pending events, then is logged if it was a tap, and then needs an idle game
 * and the right state of the popup stack before anything opens.
 */
#include "game/dashboard/settings/SettingsButton.h"

#include "game/ads/AdPrivacy.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/screens/Closing.h"
#include "game/screens/PopupManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

COMPONENT(SettingsButton, OnSettingButtonClick);

ENLIST(Closing::Ways, {"Settings", Closing::WhenShown, Closing::CloseWithSound});

void SettingsButton::OnSettingButtonClick(bool isButtonClick) {
    // Comes first, so a tap that is stopped here leaves no trace in the analytics.
    if (DashboardAutoOpen::Instance->CheckAnyEventPending()) return;
    // Only real taps are logged; a return to the settings passes false. A tap is logged even if
    // the checks below then keep the popup closed.
    if (isButtonClick) {
        DashboardUI::Instance->LogClick(Constants::AnalyticsConstants::ScreenName::SETTINGS);
        AnalyticsSDK::LogActivityEvent(
            Constants::AnalyticsEvents::AD_PRIVACY,
            {.kingdom = AdPrivacy::GetPrivacyOptionsRequirementStatusValue(), .phylum = AdPrivacy::GetConsentStatus()});
    }
    // A sign-in that is given up leads back here, unless it began on a screen that is still open: they would lie beneath it.
    if (ProcessConfig::IsBusy() || !StackExtension::IsNullable()) return;
    AudioManager::Instance->OnButtonClick();
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    constexpr auto id = PopupManager::PopupId::Settings;
    PopupManager::Instance->OpenLazyPopup(id, PopupManager::Instance->GetSettingsParent(), [] {
        // Looked up when the callback runs, and skipped if the popup isn't there.
        if (const Ref<SceneObject> settings = PopupManager::Find(id)) AnalyticsSDK::LogUIViewedEvent(*settings);
    });
}
