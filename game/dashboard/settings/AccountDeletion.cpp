#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardToast.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/notices/NoInternetRetry.h"
#include "game/dashboard/settings/SettingsBinder.h"
#include "game/foundation/EmailValidator.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Server.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/PopupManager.h"
#include "game/screens/ProcessConfig.h"

// From the settings over a warning and a form to the request that deletes the player's account.

COMPONENT(DashboardConfig, OnAccountDeletionBtnClick);
COMPONENT(DashboardUI, OnAccountDeletionConfirmationSureBtnClick, OnAccountDeletionConfirmationCancelBtnClick,
          OnAccountDeletionFormSubmitBtnClick, OnAccountDeletionFormCancelBtnClick);

using LocalizationData::GetLocalizedString;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

// The warning names the button that it asks for. It stands on the warning's text.
class DeleteAccountConfirmationUI : public Component {
    void OnEnable() override {
        Get<Text>()->SetText(fmt::format(fmt::runtime(GetLocalizedString(Localize::DELETE_ACCOUNT_CONFIRATION)),
                                         GetLocalizedString(Localize::ACCOUNT_DELETE_CONFIRMATION)));
    }
};
COMPONENT(DeleteAccountConfirmationUI);

static SettingsBinder& Panels() { return *PopupManager::Find(PopupManager::PopupId::Settings)->Get<SettingsBinder>(); }

static bool TakesTap() {
    if (ProcessConfig::IsBusy()) return false;
    Closing::Click();
    return true;
}

static void LogAccountDeletionConfirmationEvent(const char* choice) {
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::Home::ACCOUNT_DELETION, .phylum = choice});
}

// ---- The panels ----

void DashboardConfig::OnAccountDeletionBtnClick() {
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::ScreenName::SETTINGS,
                                                       .phylum = Words::Home::ACCOUNT_DELETION,
                                                       .analyticsClass = Constants::App::Platform::ANDROID,
                                                       .value3 = Words::BUTTON_CLICK});
    if (TakesTap()) Panels().ShowOnly(Panels().DeleteAccountConfirmationPanel);
}

void DashboardUI::OnAccountDeletionConfirmationSureBtnClick() {
    if (!TakesTap()) return;
    LogAccountDeletionConfirmationEvent(Words::Game::YES);
    SettingsBinder& panels = Panels();
    panels.UserEmailInputField->SetValue("");
    panels.UserEmailValidationErrorLabel->SetActive(false);
    panels.ShowOnly(panels.DeleteAccountFormPanel);
}

void DashboardUI::OnAccountDeletionConfirmationCancelBtnClick() {
    if (!TakesTap()) return;
    LogAccountDeletionConfirmationEvent(Words::Game::NO);
    Panels().ShowOnly(Panels().SettingsPanel);
}

void DashboardUI::OnAccountDeletionFormCancelBtnClick() {
    if (TakesTap()) Panels().ShowOnly(Panels().DeleteAccountConfirmationPanel);
}

void DashboardUI::OnAccountDeletionFormSubmitBtnClick() {
    if (!TakesTap()) return;
    const std::string email = Panels().UserEmailInputField->Value();
    const bool isValid = EmailValidator::IsValid(email);
    Panels().UserEmailValidationErrorLabel->SetActive(!isValid);
    if (isValid) SubmitEmailForAccountDeletion(email);
}

// ---- The request ----

void DashboardUI::SubmitEmailForAccountDeletion(const std::string& email) {
    if (NetworkData::IsInternetConnection()) return void(Run(AccountDeletionAPICall(email)));
    OfferRetryWithoutInternet([this, email] { SubmitEmailForAccountDeletion(email); }, {.staysWhileOffline = true});
}

// Once it is accepted, the game is on its way to a fresh start.
Task<> DashboardUI::AccountDeletionAPICall(std::string email) try {
    const InputLock quiet;
    if (co_await ServerConfig::Instance->DeleteAccountV2(email)) co_return;
    Run(DashboardToast::Instance->ShowAbovePopups(GetLocalizedString(Localize::TEXT_ACCOUNT_DELETION_REQUEST_FAILED)));
} catch (...) {
    AnalyticsSDK::LogException("DashboardUI.AccountDeletionAPICall");
}
