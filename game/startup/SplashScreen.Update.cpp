#include <fmt/format.h>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/outside/Browser.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extends.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Server.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/startup/SplashScreen.h"

using namespace Constants;
using namespace Constants::PlayerPrefsKeys;
using LocalizationData::GetLocalizedString;
namespace Kinds = Constants::AnalyticsConstants::AppUpdate;

// The remote config names the newest version as one number, so here 1.9 comes after 1.10.
bool SplashScreen::IsNewerVersionOut() {
    return FirebaseData::ConstantData()->AppUpdateVersion > Extends::FloatConversion(Device::Facts().AppVersion);
}

bool SplashScreen::IsUpdateForced() { return FirebaseData::ConstantData()->IsForceUpdate == 1; }

// What became of the player's last visit to the store.
static void ReportUpdate(const char* event, const std::string& version) {
    if (Preferences::GetText(CURRENT_APP_UPDATE_TYPE).empty()) return;  // a change of account leaves an empty one
    const bool wasForced = Preferences::GetText(CURRENT_APP_UPDATE_TYPE) == Kinds::FORCED;
    AnalyticsSDK::LogActivityEvent(event, {.kingdom = wasForced ? Kinds::FORCED : Kinds::OPTIONAL,
                                           .phylum = Preferences::GetText(APP_VERSION_BEFORE_UPDATE),
                                           .analyticsClass = version});
    Preferences::Delete(CURRENT_APP_UPDATE_TYPE);
}

// An update that was withdrawn meanwhile has changed nothing.
void SplashScreen::NoteInstalledUpdate() {
    const std::string& version = Device::Facts().AppVersion;
    if (version != Preferences::GetText(APP_VERSION_BEFORE_UPDATE)) ReportUpdate(AnalyticsEvents::APP_UPDATE_SUCCESS, version);
}

void SplashScreen::IsAppUpdateFound() {
    if (!IsNewerVersionOut()) return;
    ReportUpdate(AnalyticsEvents::APP_UPDATE_FAIL, fmt::format("{}", FirebaseData::ConstantData()->AppUpdateVersion));
    const bool isForced = IsUpdateForced();
    if (!isForced) {
        if (Preferences::GetInt(StaticData::IsAppUpdateClosed) == 1) return;
        Preferences::SetInt(StaticData::IsAppUpdateClosed, 1);
    }
    quiet_.reset();
    BtnAppUpdate->Tap.Clear();
    BtnAppUpdate->Tap.Add([this, isForced] { OnUpdate(isForced); });
    ZovoraziPopup& frame = *AppUpdated->Get<ZovoraziPopup>();
    frame.PopupBtn->Object().SetActive(!isForced);
    frame.SetButton([this] { LeaveUpdatePrompt(); });
    OpenUpdatepopup();
    AnalyticsSDK::LogUIViewedEvent(*AppUpdated, {.phylum = isForced ? Kinds::FORCED : Kinds::OPTIONAL});
    if (AudioManager::Instance) AudioManager::Instance->OnPopupOpenSound(0.1f);
}

void SplashScreen::OpenUpdatepopup() {
    UpdatePopupHeaderText->SetText(GetLocalizedString(Localize::UPDATE_BTN) + "!");
    TextAppUpdate->SetText(
        fmt::format("{} <color=red><u>{}</u></color> {}\n{}", GetLocalizedString(Localize::POPUP_UPDATE_INFO_01),
                    FirebaseData::ConstantData()->AppUpdateVersion, GetLocalizedString(Localize::POPUP_UPDATE_INFO_02),
                    GetLocalizedString(Localize::POPUP_UPDATE_INFO_03)));
    Extends::OpenPopup(AppUpdated);
}

void SplashScreen::OnUpdate(bool isForced) {
    Preferences::SetText(CURRENT_APP_UPDATE_TYPE, isForced ? Kinds::FORCED : Kinds::OPTIONAL);
    if (!isForced)
        AnalyticsSDK::LogActivityEvent(AnalyticsEvents::UI_ACTION, {.kingdom = Extensions::GetCurrentScreenName(*AppUpdated),
                                                                    .phylum = Kinds::OPTIONAL,
                                                                    .value3 = AnalyticsConstants::BUTTON_CLICK});
    Preferences::SetText(APP_VERSION_BEFORE_UPDATE, Device::Facts().AppVersion);
    if (ProcessConfig::Instance->IsPopupProcessing) return;
    if (AudioManager::Instance) AudioManager::Instance->OnButtonClick();
    Browser::Open(URL::APP_STORE());
    LeaveUpdatePrompt();
}

// The start goes on. One that must be updated asks again.
void SplashScreen::LeaveUpdatePrompt() {
    if (ProcessConfig::Instance->IsPopupProcessing) return;
    quiet_.emplace();
    Run(PlayPanelPopUpCloseSound());
    Extends::ClosePopup(AppUpdated);
    ProcessConfig::Instance->OpenLoading([this] { ProcessConfig::Instance->SetEvent([this] { HandleDataReceived(); }, 0.2f); });
}
