#include "game/device/NotificationPermissionManager.h"

#include "engine/data/Preferences.h"
#include "engine/outside/NotificationPermission.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(NotificationPermissionManager, OnAllowNotificationClick, OnCancelNotificationClick);
ENLIST(Closing::Ways,
       {"DailyBonusNotif", Closing::WhenShown, Closing::By<&NotificationPermissionManager::OnCancelNotificationClick, true>});

using Constants::PlayerPrefsKeys::NOTIF_PERMISSION_DENIAL;
using Constants::PlayerPrefsKeys::NOTIFICATION_PERMISSION;
namespace Words = Constants::AnalyticsConstants;

static constexpr int MostRefusals = 2;  // then the device asks no more

// The answer may open a popup, which must not find that the player has opened another meanwhile.
static bool isDenying = false;
ENLIST(ProcessConfig::BusyReasons, [] { return isDenying; });

// ---- What the device allows ----

bool NotificationPermissionManager::CheckNotifPermission() { return NotificationPermission::IsGranted(); }

static int LastKnownPermission() { return Preferences::GetInt(NOTIFICATION_PERMISSION, -1); }

void NotificationPermissionManager::NoteChange(bool isGranted) {
    Preferences::SetInt(NOTIFICATION_PERMISSION, isGranted);
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::NOTIF,
                                   {.kingdom = Words::PERMISSION, .value3 = isGranted ? "True" : "False"});
}

void NotificationPermissionManager::OnCreate() { Instance = *this; }

void NotificationPermissionManager::OnStart() {
    const bool isGranted = CheckNotifPermission();
    ServerDataConfig::SetNotificationPermissionGranted(isGranted);
    if (LastKnownPermission() != -1 && LastKnownPermission() != int(isGranted)) NoteChange(isGranted);
}

void NotificationPermissionManager::OnPause(bool paused) {
    if (paused || notifPermissionPopup->IsActive()) return;
    const bool isGranted = CheckNotifPermission();
    ServerDataConfig::SetNotificationPermissionGranted(isGranted);
    if (LastKnownPermission() != int(isGranted)) {
        NoteChange(isGranted);
        if (!isGranted) Preferences::SetInt(NOTIF_PERMISSION_DENIAL, MostRefusals);
    }
    if (!answering) Answer(isGranted);
}

// ---- Our own question ----

Task<> NotificationPermissionManager::ShowPopup(std::function<void()> onSuccess, std::function<void()> onCancel,
                                                std::string description) {
    // Whoever still waits for an answer gets none from here on.
    answering.Stop();
    Answer(false);
    isAwaited_ = true;
    OnPermissionGiven = std::move(onSuccess);
    OnPermissionDenied = std::move(onCancel);
    if (!ExperimentHelper::GetNotifPermissionVariableValue() || CheckNotifPermission() || !NotificationPermission::IsOffered()) {
        answering = Run(Deny(true));
        co_await NextFrame();
        co_return;
    }

    descriptionText->SetText(description.empty() ? LocalizationData::GetLocalizedString(Localize::TEXT_DESCRIPTION_WANT_A_QUICK)
                                                 : description);
    descriptionText2->Object().SetActive(!description.empty());
    awaitsTap = true;
    Extends::OpenPopup(notifPermissionPopup, [popup = notifPermissionPopup] {
        AnalyticsSDK::LogUIViewedEvent(
            *popup,
            {.phylum = IsDaviPrompt() ? AnalyticsSDK::Text(Words::Notification::DAVI_NOTIF_PERMISSION_PROMPT) : std::nullopt});
    });
    while (notifPermissionPopup->IsActive()) co_await EndOfFrame();
}

void NotificationPermissionManager::OnAllowNotificationClick() {
    if (!std::exchange(awaitsTap, false)) return;
    Click(Words::Game::YES);
    AudioManager::Instance->OnPopupCloseSound(0.1f);
    Extends::ClosePopup(notifPermissionPopup, [self = Ref(*this)] { self->RequestNotificationPermission(); });
}

void NotificationPermissionManager::OnCancelNotificationClick(bool IsBackButtonClicked) {
    if (!std::exchange(awaitsTap, false)) return;
    if (!IsBackButtonClicked) Click(Words::Game::NO);
    AudioManager::Instance->OnPopupCloseSound(0.1f);
    Extends::ClosePopup(notifPermissionPopup);
    answering = Run(Deny(false));
}

void NotificationPermissionManager::Click(const char* button) const {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   AnalyticsSDK::AfterAttempt({.kingdom = Extensions::GetCurrentScreenName(*notifPermissionPopup),
                                                               .phylum = button,
                                                               .value3 = Words::BUTTON_CLICK}));
    AudioManager::Instance->OnButtonClick();
}

Task<> NotificationPermissionManager::Deny(bool afterThisFrame) {
    {
        const Hold busy(isDenying);
        if (afterThisFrame) co_await NextFrame();
        co_await Seconds(0.35);
    }
    Answer(false);
}

// ---- The device's question ----

void NotificationPermissionManager::RequestNotificationPermission() {
    if (CheckNotifPermission()) {
        ServerDataConfig::SetNotificationPermissionGranted(true);
        Answer(true);
    } else if (NotificationPermission::MustBeAsked() && Preferences::GetInt(NOTIF_PERMISSION_DENIAL) < MostRefusals) {
        answering = Run(AskTheDevice());
    } else {
        TakeUserToAppSettings();
    }
}

void NotificationPermissionManager::TakeUserToAppSettings() { NotificationPermission::OpenSettings(); }

Task<> NotificationPermissionManager::AskTheDevice() {
    using enum NotificationPermission::Answer;
    const int refusals = Preferences::GetInt(NOTIF_PERMISSION_DENIAL);
    const auto answer = co_await NotificationPermission::Request();
    if (answer != Granted) Preferences::SetInt(NOTIF_PERMISSION_DENIAL, answer == DeniedForGood ? MostRefusals : refusals + 1);
    ServerDataConfig::SetNotificationPermissionGranted(answer == Granted);
    Answer(answer == Granted);
}

void NotificationPermissionManager::Answer(bool isGranted) {
    const std::function<void()> callback = isGranted ? OnPermissionGiven : OnPermissionDenied;
    ResetCallbacks();  // first, as it may ask anew
    isAwaited_ = false;
    if (callback) callback();
}

void NotificationPermissionManager::ResetCallbacks() { OnPermissionGiven = OnPermissionDenied = nullptr; }
