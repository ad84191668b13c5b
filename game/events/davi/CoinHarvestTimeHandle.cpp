#include "game/events/davi/CoinHarvestTimeHandle.h"

#include <cmath>

#include "engine/data/Preferences.h"
#include "game/events/davi/CoinHarvestUI.h"
#include "game/events/shared/EventTimer.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/Persist.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/Notifications.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/Reminder.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/CoinHarvestData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

COMPONENT(CoinHarvestTimeHandle);

using LocalizationData::GetLocalizedString;

static constexpr auto HarvestLoseTimeStamp = "TotalHarvestLoseTimeStamp", Never = "None";

static DateTime Now() { return UnbiasedTime::Instance()->Now(); }
static DateTime LostTimes() { return ServerDataConfig::ReadTimestamp(ServerDataConfig::GetHarvestLostTime(), Now()); }
static double SecondsAsleep() { return GameClock::Since(LostTimes()).TotalSeconds(); }
static int HarvestTime() { return FirebaseConfig::Instance->FirebaseStaticData->CoinHarvestData->HarvestTime; }

void CoinHarvestTimeHandle::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

void CoinHarvestTimeHandle::OnEnable() {
    OnDisable();
    ServerConfig::OnRequestComplete.Add(this, &CoinHarvestTimeHandle::RestoreData);
    OnPause(false);
}

void CoinHarvestTimeHandle::OnDisable() {
    ServerConfig::OnRequestComplete.RemoveOf(this);
    OnPause(true);
}

void CoinHarvestTimeHandle::OnPause(bool paused) {
    UnbiasedTime::OnTimeUpdate.RemoveOf(this);
    if (!paused) UnbiasedTime::OnTimeUpdate.Add(this, &CoinHarvestTimeHandle::TimeHandle);
}

bool CoinHarvestTimeHandle::IsPetAvailable() { return !Instance || !Instance->IsHarvestStart || Instance->IsHarvestCompleted; }

std::string CoinHarvestTimeHandle::AvailableText() {
    return GetLocalizedString(ExperimentHelper::IsDaviDailyPuzzleEnabled() ? Localize::PETME_TEXT : Localize::FEEDME_TEXT);
}

int CoinHarvestTimeHandle::SecondsLeft() { return HarvestTime() - static_cast<int>(SecondsAsleep()); }

void CoinHarvestTimeHandle::StoreData(DateTime LostTimes) {
    const std::string stamp = std::to_string(LostTimes.ToBinary());
    ServerDataConfig::Data()->HarvestData->HarvestLostTimes = stamp;
    Preferences::SetText(HarvestLoseTimeStamp, stamp);
}

void CoinHarvestTimeHandle::RestoreData() {
    if (!EventTimer::MayTick()) return;
    IsHarvestStart = ServerDataConfig::GetHarvestLostTime() != Never;
    if (IsHarvestStart) StoreData(LostTimes());  // a stamp that can't be read would be "now" for ever
}

void CoinHarvestTimeHandle::StartHarvestCoins() {
    IsHarvestStart = true;
    StoreData(Now());
}

void CoinHarvestTimeHandle::ResetHarvestCoins() {
    IsHarvestCompleted = false;
    StartHarvestCoins();
    Reminder{NotificationName::TIME_BASED_NOTIFICATION, "COIN_HARVEST_HUNGRY_NOTIFICATION_TITLE",
             GetLocalizedString(Localize::COIN_HARVEST_HUNGRY_NOTIFICATION_TITLE),
             GetLocalizedString(Localize::COIN_HARVEST_HUNGRY_NOTIFICATION_MESSAGE), Constants::IconIdentifier::APP_ICON}
        .SendAt(DateTime::Now().AddSeconds(HarvestTime()));
}

void CoinHarvestTimeHandle::ClearHarvestTimer() {
    IsHarvestStart = false;
    IsHarvestCompleted = true;
    HarvestTimeCompleted = 0;
    ServerDataConfig::Data()->HarvestData->HarvestLostTimes = Never;
    Preferences::Delete(HarvestLoseTimeStamp);
    ServerConfig::Instance->SaveLocalData();
}

void CoinHarvestTimeHandle::TimeHandle() {
    if (!EventTimer::MayTick()) return;
    if (IsHarvestCompleted) {
        if (CoinHarvestUI::Instance) OnHarvestTimeUpdate(AvailableText());
        return;
    }
    if (!IsHarvestStart) return;
    HarvestTimeCompleted = HarvestTime() > 0 ? static_cast<int>(std::floor(SecondsAsleep() / HarvestTime())) : 1;
    if (HarvestTimeCompleted >= 1) return OnHarvestComplete();
    HarvestRemainingTime = Extensions::FormatTimeSpanColon(TimeSpan::FromSeconds(SecondsLeft()));
    OnHarvestTimeUpdate(HarvestRemainingTime);
}

void CoinHarvestTimeHandle::OnHarvestComplete() {
    IsHarvestStart = false;
    IsHarvestCompleted = true;
    if (CoinHarvestUI::Instance) CoinHarvestUI::Instance->PlayHungryAnimation();
}
