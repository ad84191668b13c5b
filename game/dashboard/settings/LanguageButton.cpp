#include "game/dashboard/settings/LanguageButton.h"

#include "engine/ui/Text.h"
#include "game/dashboard/DashboardUI.h"
#include "game/device/AudioManager.h"
#include "game/device/LogToggle.h"
#include "game/device/NotificationConsole.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Languages.h"
#include "game/localization/LocalizationManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(LanguageButton, ToggleSprite);

static constexpr auto English = Constants::LanguageCodes::ENGLISH;

static auto Profile() { return ServerDataConfig::Data() ? ServerDataConfig::Data()->UserProfileData : nullptr; }

static std::string DeviceLanguage() {
    return Profile() && !Profile()->DeviceLanguage.empty() ? Profile()->DeviceLanguage : English;
}

void LanguageButton::InitializeLanguageButton() {
    if (Profile() && Profile()->DeviceLanguage.empty()) Profile()->DeviceLanguage = LocalizationManager::GetDeviceLanguageCode();
    std::string code = DeviceLanguage();
    for (char& letter : code) letter = char(std::toupper(letter));
    for (const Ref<Text> label : LocalLangTexts) label->SetText(code);
    ButtonObject->SetActive(true);
    RefreshLanguageState();
}

void LanguageButton::RefreshLanguageState() {
    if (DeviceLanguage() == English) return ButtonObject->SetActive(false);
    IsLocalLanguage = LocalizationManager::Instance && LocalizationManager::Instance->currentLanguageCode == DeviceLanguage();
    SetToggle(IsLocalLanguage);
}

void LanguageButton::SetToggle(bool isLocal) {
    LocalToggle->SetActive(isLocal);
    EngToggle->SetActive(!isLocal);
}

void LanguageButton::OnLanguageChanged() {
    if (const Ref<DashboardUI>& home = DashboardUI::Instance) home->Run(home->SetEventForeshadow(nullptr));
    NotificationConsole::UpdateAllNotificationsWithLocalization();
}

void LanguageButton::ToggleSprite() {
    if (!ProcessConfig::IsBusy()) AudioManager::Instance->OnButtonClick();
    IsLocalLanguage = !IsLocalLanguage;
    const std::string language = IsLocalLanguage ? DeviceLanguage() : English;
    if (LocalizationManager::Instance) LocalizationManager::Instance->ChangeLanguage(language, true, OnLanguageChanged);
    LogToggle(*ButtonObject, Constants::AnalyticsConstants::Settings::LANGUAGES, IsLocalLanguage, language);
    SetToggle(IsLocalLanguage);
}
