#include "game/startup/SplashScreen.h"
#include "engine/data/DateTime.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/outside/Browser.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/ads/InterfaceData.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/AppsFlyerManager.h"
#include "game/analytics/GameAnalyticsConfig.h"
#include "game/analytics/NavigationManager.h"
#include "game/content/DownloadConfig.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Launch.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Server.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/SplashScreenLoader.h"

using namespace Constants;
using LocalizationData::GetLocalizedString;

Task<> SplashScreen::PlayPanelPopUpCloseSound() {
    co_await Seconds(0.1);
    if (AudioManager::Instance) AudioManager::Instance->OnPopupCloseSound(0);
}

// ---- The network is needed ----

void SplashScreen::HoldForNetwork() {
    Launch::Current.CanStartPlay = false;
    ShowNewInternetPopup();
}

void SplashScreen::ShowNewInternetPopup() {
    splashScreenLoader->Object().SetActive(false);
    LoadingText->Object().SetActive(false);
    ShowNewContentPopup([this] { RetryNetwork(); }, false);
}

void SplashScreen::RetryNetwork() try {
    if (!NetworkData::IsInternetConnection()) return;
    quiet_.emplace();
    if (AudioManager::Instance) AudioManager::Instance->OnPopupCloseSound(0.15f);
    Extends::ClosePopup(NewContent, [this] { GoOnAfterRetry(); });
} catch (const std::exception& problem) {
    ReportToDevelopers("Tryagain.setEvent", problem);
}

void SplashScreen::ShowServerException(bool hasNetworkHeader, bool hasNetworkInfo) {
    quiet_.reset();
    if (AudioManager::Instance) AudioManager::Instance->OnPopupOpenSound(0);
    ExceptionHeaderText->SetText(
        GetLocalizedString(hasNetworkHeader ? Localize::POPUP_NETWORK_HEADER : Localize::POPUP_NETWORK_NO_ADS));
    ExceptionInfoText->SetText(
        GetLocalizedString(hasNetworkInfo ? Localize::POPUP_NETWORK_INFO : Localize::POPUP_NETWORK_NO_ADS_INFO));
    Extends::OpenPopup(ServerException);
}

void SplashScreen::OpenServerException() { ShowServerException(true, true); }

void SplashScreen::ExceptionRaise(const std::string& headerText, const std::string& infoText) {
    if (ServerException->IsActive()) return;
    ProcessConfig& process = *ProcessConfig::Instance;
    if (process.IsLoading || !Launch::Current.CanStartPlay) {
        process.LoadingElements->SetActive(false);
        process.CloseLoading();
    }
    ShowServerException(headerText.empty(), infoText.empty());
    GameAnalyticsConfig::LogActivityEvent(AnalyticsEvents::NO_INTERNET_POPUP_RAISED);
    AnalyticsSDK::LogUIViewedEvent(*ServerException, {.order = NavigationManager::GetCurrentScreenName()});
    InterfaceData::SetEvents(BtnTryAgain, [this] { TryAgain(); });
}

void SplashScreen::TryAgain() try {
    if (!NetworkData::IsInternetConnection()) return;
    quiet_.emplace();
    Closing::Click();
    Closing::CloseSound(0.15f);
    Extends::ClosePopup(ServerException);
    GoOnAfterRetry();
} catch (const std::exception& problem) {
    ReportToDevelopers("Tryagain.setEvent", problem);
}

void SplashScreen::GoOnAfterRetry() {
    ProcessConfig& process = *ProcessConfig::Instance;
    if (Launch::Current.CanStartPlay) return process.OpenLoading([] { DownloadConfig::Instance->DownloadBundles(); });
    Restart();
    process.DisableLeafLoader();
    process.LoadingElements->SetActive(true);
    LoadingText->Object().SetActive(!splashScreenLoader->Object().IsActive());
    FadeTo(LoadingText->Get<FadeGroup>(), 1, 0.5).After(0.25);
    LoadingTextSetter();
}

// ---- The terms ----

void SplashScreen::OnPrivacyPolicyRequire() {
    quiet_.reset();
    Extends::OpenPopup(PrivacyPolicy);
    if (AudioManager::Instance) AudioManager::Instance->OnPopupOpenSound(0.1f);
    AnalyticsSDK::LogUIViewedEvent(*PrivacyPolicy);
    PrivacyPolicyText->SetText(GetLocalizedString(Localize::POPUP_PRIAVCY_POLICY_TEXT));
    TermsAndConditionText->SetText(GetLocalizedString(Localize::PRIAVCY_POLICY_TERMS_AND_CONDITIONS));
}

void SplashScreen::OnAcceptPrivacyPolicy() {
    if (Preferences::GetInt(StaticData::IsAccepted) != 0) return HandleDataReceived();
    quiet_.emplace();
    Preferences::SetInt(StaticData::IsAccepted, 1);
    if (AudioManager::Instance) AudioManager::Instance->OnButtonClick();
    Run(PlayPanelPopUpCloseSound());
    Extends::ClosePopup(PrivacyPolicy, [this] {
        auto goOn = [this] { ProcessConfig::Instance->SetEvent([this] { HandleDataReceived(); }, 0.1f); };
        if (AppsFlyerManager::Instance)
            AppsFlyerManager::Instance->AskForATTPermission(goOn);
        else
            goOn();
    });
}

static void OpenPage(const char* button, const std::string& address) {
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::UI_ACTION, {.kingdom = button, .value3 = AnalyticsConstants::BUTTON_CLICK});
    if (AudioManager::Instance) AudioManager::Instance->OnButtonClick();
    if (!ProcessConfig::IsBusy()) Browser::Open(address);
}

void SplashScreen::OnPrivacyPolicyBtnClick() { OpenPage(AnalyticsConstants::Home::PRIVACY_POLICY, URL::PRIVACY_POLICY_URL()); }
void SplashScreen::OnTermsConditionBtnClick() {
    OpenPage(AnalyticsConstants::Home::TERMS_AND_CONDITIONS, URL::TERMS_AND_CONDITIONS_URL());
}
