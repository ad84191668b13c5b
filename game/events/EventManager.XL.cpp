#include "game/events/EventManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/XLEventsConfigVariableValue.h"
#include "game/foundation/constants/Store.h"
#include "game/store/StoreConfig.h"

namespace Products = Constants::Store::Products;

bool EventManager::ShouldStartXLEvent(const IEvent& event) try {
    const Shared<XLEventConfigItem> config = ExperimentHelper::GetXLEventsConfigForEvent(event.Id);
    const auto room = config && config->IsXLEnabled ? event.GetRoomForXL() : std::nullopt;
    return room &&
           room->Remaining.TotalMinutes() > (room->IsXLVersionRunning ? config->TimeLeftCutoff_XL : config->TimeLeftCutoff);
} catch (...) {
    AnalyticsSDK::LogException("EventManager.ShouldStartXLEvent");
    return false;
}

bool EventManager::ShouldShowVIPStorePass() const {
    const auto pass = GetMonthlyPassEvent();
    if (!pass || StoreConfig::FindOwned(Products::MonthlyPassID)) return false;
    return !pass->MonthlyPassProgress()->HasPurchasedPass && !pass->MonthlyPassProgress()->HasEventTimerEnded();
}

bool EventManager::ShouldShowXLVIPStorePass() const {
    const auto pass = GetMonthlyPassEvent();
    if (!pass || StoreConfig::FindOwned(Products::XLMonthlyPassID)) return false;
    const auto run = pass->MonthlyPassProgress();
    const bool isUsedUp = run->HasPurchasedPass && pass->IsBonusBankFull();
    return isUsedUp && !run->HasPurchasedXLPass && ShouldStartXLEvent(*pass);
}
