#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardToast.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/notices/NoInternetRetry.h"
#include "game/foundation/EmailValidator.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Server.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"

using LocalizationData::GetLocalizedString;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

// From the settings over a warning and a form to the request that deletes the player's account. Each is a panel of the settings'
// popup, which opens with the first.
class AccountDeletion : public Component {
public:
    void OnAccountDeletionBtnClick();
    void OnAccountDeletionConfirmationSureBtnClick();
    void OnAccountDeletionConfirmationCancelBtnClick();
    void OnAccountDeletionFormSubmitBtnClick();
    void OnAccountDeletionFormCancelBtnClick();

private:
    void OnEnable() override { ShowOnly(SettingsPanel); }
    void ShowOnly(const Ref<SceneObject>& panel);

    Ref<SceneObject> SettingsPanel = InScene("SettingsPanel");
    Ref<SceneObject> DeleteAccountConfirmationPanel = InScene("DeleteAccountConfirmationPanel");
    Ref<SceneObject> DeleteAccountFormPanel = InScene("DeleteAccountFormPanel");
    Ref<TextField> UserEmailInputField = InScene("UserEmailInputField");
    Ref<SceneObject> UserEmailValidationErrorLabel = InScene("UserEmailValidationErrorLabel");
};
COMPONENT(AccountDeletion, OnAccountDeletionBtnClick, OnAccountDeletionConfirmationSureBtnClick,
          OnAccountDeletionConfirmationCancelBtnClick, OnAccountDeletionFormSubmitBtnClick, OnAccountDeletionFormCancelBtnClick);

// The warning names the button that it asks for. It stands on the warning's text.
class DeleteAccountConfirmationUI : public Component {
    void OnEnable() override {
        Get<Text>()->SetText(fmt::format(fmt::runtime(GetLocalizedString(Localize::DELETE_ACCOUNT_CONFIRATION)),
                                         GetLocalizedString(Localize::ACCOUNT_DELETE_CONFIRMATION)));
    }
};
COMPONENT(DeleteAccountConfirmationUI);

static bool TakesTap() {
    if (ProcessConfig::IsBusy()) return false;
    Closing::Click();
    return true;
}

static void LogAccountDeletionConfirmationEvent(const char* choice) {
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::Home::ACCOUNT_DELETION, .phylum = choice});
}

// ---- The request ----

// Once it is accepted, the game is on its way to a fresh start.
static Task<> AccountDeletionAPICall(std::string email) try {
    const InputLock quiet;
    if (co_await ServerConfig::Instance->DeleteAccountV2(email)) co_return;
    DashboardUI::Instance->Run(
        DashboardToast::Instance->ShowAbovePopups(GetLocalizedString(Localize::TEXT_ACCOUNT_DELETION_REQUEST_FAILED)));
} catch (...) {
    AnalyticsSDK::LogException("DashboardUI.AccountDeletionAPICall");
}

// It goes on even if the popup closes.
static void SubmitEmailForAccountDeletion(const std::string& email) {
    if (NetworkData::IsInternetConnection()) return void(DashboardUI::Instance->Run(AccountDeletionAPICall(email)));
    OfferRetryWithoutInternet([email] { SubmitEmailForAccountDeletion(email); }, {.staysWhileOffline = true});
}

// ---- The panels ----

void AccountDeletion::ShowOnly(const Ref<SceneObject>& panel) {
    for (const Ref<SceneObject>& each : {SettingsPanel, DeleteAccountConfirmationPanel, DeleteAccountFormPanel})
        each->SetActive(each == panel);
}

void AccountDeletion::OnAccountDeletionBtnClick() {
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::ScreenName::SETTINGS,
                                                       .phylum = Words::Home::ACCOUNT_DELETION,
                                                       .analyticsClass = Constants::App::Platform::ANDROID,
                                                       .value3 = Words::BUTTON_CLICK});
    if (TakesTap()) ShowOnly(DeleteAccountConfirmationPanel);
}

void AccountDeletion::OnAccountDeletionConfirmationSureBtnClick() {
    if (!TakesTap()) return;
    LogAccountDeletionConfirmationEvent(Words::Game::YES);
    UserEmailInputField->SetValue("");
    UserEmailValidationErrorLabel->SetActive(false);
    ShowOnly(DeleteAccountFormPanel);
}

void AccountDeletion::OnAccountDeletionConfirmationCancelBtnClick() {
    if (!TakesTap()) return;
    LogAccountDeletionConfirmationEvent(Words::Game::NO);
    ShowOnly(SettingsPanel);
}

void AccountDeletion::OnAccountDeletionFormCancelBtnClick() {
    if (TakesTap()) ShowOnly(DeleteAccountConfirmationPanel);
}

void AccountDeletion::OnAccountDeletionFormSubmitBtnClick() {
    if (!TakesTap()) return;
    const std::string email = UserEmailInputField->Value();
    const bool isValid = EmailValidator::IsValid(email);
    UserEmailValidationErrorLabel->SetActive(!isValid);
    if (isValid) SubmitEmailForAccountDeletion(email);
}
