#include "game/hud/PlayingUI.h"

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/localization/LocalizationData.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/store/NoAdsToggle.h"

using LocalizationData::GetLocalizedString;

COMPONENT(PlayingUI);

// ---- The start ----

void PlayingUI::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    if (!ProcessConfig::Instance) return;
    ProcessConfig::Instance->DisalbeLoadingText();
    ProcessConfig::Instance->CompleteLoading();
}

void PlayingUI::LevelStart() {
    if (LevelDifficultyIndicator::Instance) LevelDifficultyIndicator::Instance->UpdatePlayingAreaDifficultyIndicator();
    ProcessConfig::Instance->CloseLoading();
    Run(InitializeNoAdsToggle());
}

Task<> PlayingUI::InitializeNoAdsToggle() {
    if (!NoAdsToggle::Instance) co_return;
    const auto attempt = [](const char* tag, void (NoAdsToggle::*step)()) {
        try {
            (*NoAdsToggle::Instance.*step)();
        } catch (...) {
            AnalyticsSDK::LogException(tag);
        }
    };
    attempt("PlayingUI.InitializeNoAdsToggle : NoAdsToggle.Instance.Hide", &NoAdsToggle::Hide);
    co_await Seconds(0.2);
    attempt("PlayingUI.InitializeNoAdsToggle : NoAdsToggle.Instance.Initialize", &NoAdsToggle::Initialize);
}

// ---- Something went wrong ----

void PlayingUI::ExceptionRaise(std::function<void()> action, std::function<void()> closeaction, const std::string& HeaderText,
                               const std::string& InfoText) {
    if (NoInternet->IsActive()) return;
    ExceptionHeaderText->SetText(HeaderText.empty() ? GetLocalizedString(Localize::POPUP_NETWORK_HEADER) : HeaderText);
    ExceptionInfoText->SetText(InfoText.empty() ? GetLocalizedString(Localize::POPUP_NETWORK_INFO) : InfoText);
    AudioManager::Instance->OnPopupOpenSound(0);
    Extends::OpenPopup(NoInternet);
    TryAgainButton->Tap.Clear();
    TryAgainButton->Tap.Add(this, std::move(action));
    ZovoraziPopup& frame = *NoInternet->Get<ZovoraziPopup>();
    frame.RemoveButton();
    frame.SetButton(std::move(closeaction));
}
