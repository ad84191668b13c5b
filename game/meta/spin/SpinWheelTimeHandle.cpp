#include "game/meta/spin/SpinWheelTimeHandle.h"

#include "engine/data/Preferences.h"
#include "game/ads/AdManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/Persist.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/Notifications.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/Reminder.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/rewards/RewardController.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(SpinWheelTimeHandle);

ENLIST(ServerConfig::OnDataRestored, [] {
    if (SpinWheelTimeHandle::Instance) SpinWheelTimeHandle::Instance->RestoreData();
});

using LocalizationData::GetLocalizedString;

static DateTime Now() { return UnbiasedTime::Instance()->Now(); }
static int FreeSpinWaitTime() { return FirebaseConfig::Instance->FirebaseStaticData->SpinRewardData->FreeSpinWaitTime; }
static bool WasNeverSpun() { return ServerDataConfig::GetFreeLostTime() == "None"; }
static DateTime LostTimes(DateTime otherwise) {
    return ServerDataConfig::ReadTimestamp(ServerDataConfig::GetFreeLostTime(), otherwise);
}
static bool IsWaitOver() { return WasNeverSpun() || SpinWheelTimeHandle::SecondsLeft() <= 0; }

int SpinWheelTimeHandle::SecondsLeft() {
    return FreeSpinWaitTime() - static_cast<int>(GameClock::Since(LostTimes(GameClock::UtcNow())).TotalSeconds());
}

std::string SpinWheelTimeHandle::Countdown() {
    return IsWaitOver() ? GetLocalizedString(Localize::FREE_TEXT)
                        : Extensions::FormatTimeSpanColon(TimeSpan::FromSeconds(SecondsLeft()));
}

void SpinWheelTimeHandle::OnCreate() {
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    UnbiasedTime::OnTimeUpdate.Add(this, &SpinWheelTimeHandle::TimeHandle);
}

void SpinWheelTimeHandle::StoreData(DateTime LostTimes) {
    const std::string stamp = std::to_string(LostTimes.ToBinary());
    ServerDataConfig::Data()->SpinData->FreeSpinLostTimes = stamp;
    Preferences::SetText("TotalFreeSpinLoseTimeStamp", stamp);
}

void SpinWheelTimeHandle::RestoreData() {
    if (!ServerDataConfig::IsGameActive()) return;
    IsFreeSpinEarn = WasNeverSpun() && ServerDataConfig::SpinIndexElement() == SpinIndex::Free;
    IsFreeTimeCompleted = false;
    RewardController::SaveSpinData({});
}

void SpinWheelTimeHandle::OnResetFreeSpinTime() {
    IsFreeSpinEarn = IsFreeTimeCompleted = false;
    ServerDataConfig::SetSpinIndex(AdManager::IsAdForSpinAvailable() ? SpinIndex::FreeWithAds : SpinIndex::Premium);
    StoreData(Now());
    Reminder{NotificationName::TIME_BASED_NOTIFICATION, "SPIN_WHEEL_SPIN_NOW_NOTIFICATION_TITLE",
             GetLocalizedString(Localize::SPIN_WHEEL_SPIN_NOW_NOTIFICATION_TITLE),
             GetLocalizedString(Localize::SPIN_WHEEL_SPIN_NOW_NOTIFICATION_MESSAGE), Constants::IconIdentifier::SPIN_WHEEL}
        .SendAt(Now().AddSeconds(FreeSpinWaitTime()));
}

void SpinWheelTimeHandle::TimeHandle() {
    if (!ServerDataConfig::IsGameActive() || !SpinWheelConfig::Instance || !SpinWheelConfig::IsSpinUnlocked()) return;
    if (!IsFreeSpinEarn) {
        // A stamp that can't be read would be "now" for ever.
        if (!WasNeverSpun() && LostTimes(DateTime::Min) == DateTime::Min) StoreData(Now());
        IsFreeTimeCompleted = IsWaitOver();
        OnFreeSpinEnable();
    }
    OnTimeUpdate(Countdown());
}

// The wheel doesn't change before the player's eyes.
void SpinWheelTimeHandle::OnFreeSpinEnable() {
    const SpinWheelConfig& wheel = *SpinWheelConfig::Instance;
    if (!wheel.IsSpinOn && !wheel.IsSpinning && !ProcessConfig::IsBusy()) CheckFreeSpinTime();
}

// A prize that is still owed belongs to the kind of spin that won it: paying it must not use up the new free one.
void SpinWheelTimeHandle::CheckFreeSpinTime() {
    if (!IsFreeTimeCompleted || IsFreeSpinEarn || RewardController::IsSpinRewardNeedToRestore()) return;
    RewardController::SaveSpinData({});
    ServerDataConfig::SetSpinIndex(SpinIndex::Free);
    IsFreeSpinEarn = true;
    OnTimeUpdate(Countdown());
    SpinWheelConfig::Instance->SetSpinSlotData();
}
